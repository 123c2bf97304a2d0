using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Twinsight.Framework.Core;

/// <summary>Reads and writes objects of one class, as declared by its serializer attributes.</summary>
public static class GeneratedClass<T> where T : class, new()
{
    private static readonly byte[] DescriptionBytes = ClassDescriptionWriter.Describe(typeof(T));
    private static readonly ClassField<T>[] Fields = ClassDescriptionWriter.FieldsOf(typeof(T)).Select(ClassField<T>.Create).ToArray();

    public static byte ClassId => DescriptionBytes[0];

    /// <summary>Replaces a null record with an empty one and logs the error.</summary>
    public static void CheckNullLogic([NotNull] ref T? record)
    {
        if (record != null) return;
        QuorSerializer.LogNullRef(typeof(T));
        record = new T();
    }

    public static int GetSize(T? record)
    {
        int size = 0;
        GetSize(ref size, record);
        return size;
    }

    public static void GetSize(ref int size, T? record)
    {
        CheckNullLogic(ref record);
        foreach (var field in Fields) field.AddSize(ref size, record);
    }

    public static void SerializeDescriptionClass(byte[] bytes, ref int offset)
    {
        DescriptionBytes.CopyTo(bytes, offset);
        offset += DescriptionBytes.Length;
    }

    /// <summary>Returns the bytes of the fields, without a description of the class.</summary>
    public static byte[] SerializeClass(T? record)
    {
        CheckNullLogic(ref record);
        var bytes = new byte[GetSize(record)];
        int offset = 0;
        SerializeClass(bytes, ref offset, record);
        return bytes;
    }

    public static void SerializeClass(byte[] bytes, ref int offset, T? record)
    {
        CheckNullLogic(ref record);
        foreach (var field in Fields) field.Write(bytes, ref offset, record);
    }

    /// <summary>Reads the fields that the stream describes. Returns null if the stream does not describe the class.</summary>
    public static T? DeserializeClass(byte[] bytes, ref int offset, SerializationDescription description)
    {
        if (description.GetClass(ClassId) is not { } described) return null;
        description.Enter();
        int start = offset;
        var record = new T();
        foreach (var stored in described.Fields)
        {
            var field = Array.Find(Fields, field => field.Index == stored.Index);
            if (field == null) QuorSerializer.SkipData(bytes, ref offset, stored, description);
            else field.Read(bytes, ref offset, description, record);
        }
        QuorSerializer.ThrowIfNoProgress(start, offset);
        description.Leave();
        return record;
    }

    /// <summary>Reads all fields in the current format, from bytes without a description.</summary>
    public static T? DeserializeClassUnsafe(byte[] bytes, ref int offset)
    {
        var own = ClassDescriptionWriter.DescribeAll(typeof(T));
        int start = 0;
        return DeserializeClass(bytes, ref offset, QuorSerializer.DeserializeDescription(own, ref start, own.Length));
    }
}

/// <summary>A serialized field of a class, with the codec of its type.</summary>
internal sealed record ClassField<TOwner>(
    byte Index,
    QuorSerializer.GetSizeDelegateRef<TOwner> AddSize,
    QuorSerializer.SerializeDelegate<TOwner> Write,
    ClassField<TOwner>.ReadDelegate Read)
{
    public delegate void ReadDelegate(byte[] bytes, ref int offset, SerializationDescription description, TOwner owner);

    public static ClassField<TOwner> Create(MemberInfo member)
    {
        var join = typeof(ClassField<TOwner>).GetMethod(nameof(CreateField), BindingFlags.Static | BindingFlags.NonPublic);
        return (ClassField<TOwner>)join!.MakeGenericMethod(ClassDescriptionWriter.TypeOf(member)).Invoke(null, [member])!; // declared below
    }

    private static ClassField<TOwner> CreateField<TValue>(MemberInfo member)
    {
        var codec = ValueCodecs.For<TValue>();
        // Null is allowed here: the codec writes an empty object instead.
        TValue Get(TOwner owner) => (TValue)(member is PropertyInfo property ? property.GetValue(owner) : ((FieldInfo)member).GetValue(owner))!;
        void Set(TOwner owner, TValue value)
        {
            if (member is PropertyInfo property) property.SetValue(owner, value);
            else ((FieldInfo)member).SetValue(owner, value);
        }
        return new(
            ClassDescriptionWriter.IndexOf(member),
            (ref size, owner) => codec.AddSize(ref size, Get(owner)),
            (bytes, ref offset, owner) => codec.Write(bytes, ref offset, Get(owner)),
            (bytes, ref offset, description, owner) => Set(owner, codec.Read(bytes, ref offset, description)));
    }
}
