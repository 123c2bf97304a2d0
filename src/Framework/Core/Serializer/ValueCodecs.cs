/*
 * Turns a type known at compile time into three delegates that size, write and read its values.
 * For tests the type and either takes a simple codec directly or goes through CreateCodec, which
 * calls a generic maker by reflection. The makers for arrays, lists and dictionaries call For
 * again for their elements, so nested types are resolved from the outside in: Dictionary<string,
 * List<int>> leads to Text and ListOf<int>, and that to Int. Nothing is cached here, so each call
 * builds the whole chain anew.
 */
using System.Reflection;

namespace Twinsight.Framework.Core;

/// <summary>Creates the codecs for all types that a stream can contain.</summary>
internal static class ValueCodecs
{
    public static ValueCodec<T> For<T>()
    {
        var type = typeof(T);
        object codec;
        // The order matters: string must be caught before the last branch, because it has no
        // parameterless constructor and ClassOf would reject it.
        if (type == typeof(bool)) codec = Bool();
        else if (type == typeof(byte)) codec = Byte();
        else if (type == typeof(int)) codec = Int();
        else if (type == typeof(string)) codec = Text();
        else if (type.IsArray) codec = CreateCodec(nameof(ArrayOf), type.GetElementType()!); // an array type always has an element type
        else if (type.IsGenericType) codec = CreateCodec(
            type.GetGenericArguments().Length == 1 ? nameof(ListOf) : nameof(DictionaryOf), type.GetGenericArguments());
        else codec = CreateCodec(nameof(ClassOf), type);
        // The cast also checks the choice above. Generic types are told apart only by their number
        // of arguments, so another type with one argument, such as HashSet<int>, gets a List<int>
        // codec and fails here with an InvalidCastException.
        return (ValueCodec<T>)codec;
    }

    /// <summary>
    /// Needed because the element types are known only at run time. A maker must stay private,
    /// static and without overloads, or the lookup by name fails. Exceptions thrown inside a maker
    /// arrive wrapped in a TargetInvocationException.
    /// </summary>
    private static object CreateCodec(string method, params Type[] types)
    {
        var maker = typeof(ValueCodecs).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic);
        return maker!.MakeGenericMethod(types).Invoke(null, null)!; // all method names passed to CreateCodec exist in this class
    }

    private static ValueCodec<bool> Bool() => new(
        (ref size, _) => size++, QuorSerializer.Serialize, (bytes, ref offset, _) => QuorSerializer.DeserializeBool(bytes, ref offset));

    private static ValueCodec<byte> Byte() => new(
        (ref size, _) => size++, QuorSerializer.Serialize, (bytes, ref offset, _) => QuorSerializer.DeserializeByte(bytes, ref offset));

    private static ValueCodec<int> Int() => new(
        (ref size, _) => size += sizeof(int), QuorSerializer.Serialize, (bytes, ref offset, _) => QuorSerializer.DeserializeInt(bytes, ref offset));

    private static ValueCodec<string> Text() => new(
        QuorSerializer.GetSize, QuorSerializer.Serialize, (bytes, ref offset, _) => QuorSerializer.DeserializeString(bytes, ref offset));

    private static ValueCodec<T[]> ArrayOf<T>()
    {
        // Resolved once and captured by all three delegates, so an unsupported element type fails
        // when the codec is created, not when a value is written.
        var item = For<T>();
        return new(
            (ref size, array) => QuorSerializer.GetSize(ref size, array, item.AddSize),
            (bytes, ref offset, array) => QuorSerializer.Serialize(bytes, ref offset, array, item.Write),
            (bytes, ref offset, description) => QuorSerializer.DeserializeArray(bytes, ref offset, description, item.Read));
    }

    private static ValueCodec<List<T>> ListOf<T>()
    {
        var item = For<T>();
        return new(
            (ref size, list) => QuorSerializer.GetSize(ref size, list, item.AddSize),
            (bytes, ref offset, list) => QuorSerializer.Serialize(bytes, ref offset, list, item.Write),
            (bytes, ref offset, description) => QuorSerializer.DeserializeList(bytes, ref offset, description, item.Read));
    }

    private static ValueCodec<Dictionary<TKey, TValue>> DictionaryOf<TKey, TValue>() where TKey : notnull
    {
        var key = For<TKey>();
        var value = For<TValue>();
        return new(
            (ref size, dictionary) =>
            {
                // Keys such as strings differ in length, so no single key size fits. Zero is
                // passed here and the loop adds each key's own size; a null dictionary adds no
                // keys.
                QuorSerializer.GetSize(ref size, dictionary, sizeKey: 0, value.AddSize);
                foreach (var one in dictionary?.Keys ?? Enumerable.Empty<TKey>()) key.AddSize(ref size, one);
            },
            (bytes, ref offset, dictionary) => QuorSerializer.Serialize(bytes, ref offset, dictionary, key.Write, value.Write),
            (bytes, ref offset, description) => QuorSerializer.DeserializeDictionary(bytes, ref offset, description, key.Read, value.Read));
    }

    /// <summary>
    /// The constraints are checked only at run time: for a struct without its own branch, such as
    /// long, MakeGenericMethod throws an ArgumentException.
    /// </summary>
    private static ValueCodec<T> ClassOf<T>() where T : class, new() => new(
        GeneratedClass<T>.GetSize,
        GeneratedClass<T>.SerializeClass,
        // DeserializeClass returns null if the stream does not describe the class. The field is null then.
        (bytes, ref offset, description) => GeneratedClass<T>.DeserializeClass(bytes, ref offset, description)!);
}

/// <summary>Computes the size of values of one type, and writes and reads them.</summary>
internal sealed record ValueCodec<T>(
    QuorSerializer.GetSizeDelegateRef<T> AddSize,
    QuorSerializer.SerializeDelegate<T> Write,
    QuorSerializer.DeserializeDelegateDesc<T> Read);
