/*
 * Turns the bytes of a stream back into values, and moves past values that the reader has no use
 * for. Each read ends in Take, which checks the remaining length and advances the caller's offset,
 * so calls must come in the order in which the values were written. DeserializeDescription has to
 * run before the content is read: the collection readers hand its result to their item delegates,
 * and SkipData works out from it how many bytes a value occupies, because values carry no total
 * size of their own.
 */
using System.Buffers.Binary;
using System.Text;

namespace Twinsight.Framework.Core;

/// <remarks>
/// Damaged bytes must lead to an exception, not to a crash or endless loop. So lists grow only with the
/// items that were really read, each item must have at least one byte, and the nesting depth is limited.
/// </remarks>
public static partial class QuorSerializer
{
    /// <summary>
    /// Only fills the description parameter for the Unsafe readers; WithDescription drops it before
    /// the item delegate runs.
    /// </summary>
    private static readonly SerializationDescription NoDescription = new();

    /// <summary>
    /// Any byte other than 1 reads as false, not as an error.
    /// </summary>
    public static bool DeserializeBool(byte[] bytes, ref int offset) => DeserializeByte(bytes, ref offset) == 1;

    public static byte DeserializeByte(byte[] bytes, ref int offset) => Take(bytes, ref offset, 1)[0];

    public static short DeserializeShort(byte[] bytes, ref int offset) =>
        BinaryPrimitives.ReadInt16LittleEndian(Take(bytes, ref offset, sizeof(short)));

    public static ushort DeserializeUShort(byte[] bytes, ref int offset) =>
        BinaryPrimitives.ReadUInt16LittleEndian(Take(bytes, ref offset, sizeof(ushort)));

    public static int DeserializeInt(byte[] bytes, ref int offset) =>
        BinaryPrimitives.ReadInt32LittleEndian(Take(bytes, ref offset, sizeof(int)));

    public static uint DeserializeUInt(byte[] bytes, ref int offset) =>
        BinaryPrimitives.ReadUInt32LittleEndian(Take(bytes, ref offset, sizeof(uint)));

    /// <summary>
    /// The prefix counts UTF-8 bytes, not characters: "é" is stored as 2, 0, 0xC3, 0xA9. Invalid
    /// UTF-8 doesn't throw but yields replacement characters. A null text was written with count 0,
    /// so it comes back as "".
    /// </summary>
    public static string DeserializeString(byte[] bytes, ref int offset)
    {
        int count = DeserializeUShort(bytes, ref offset);
        return Encoding.UTF8.GetString(Take(bytes, ref offset, count));
    }

    /// <summary>
    /// C# evaluates arguments from left to right, so their order here is the byte order and must
    /// match SerializeHeader: 2 + 2 + 4 + 2 + 4 + 4 = 18 bytes.
    /// </summary>
    public static SerializationHeader DeserializeHeader(byte[] bytes, ref int offset) => new(
        DeserializeUShort(bytes, ref offset),
        DeserializeUShort(bytes, ref offset),
        DeserializeUInt(bytes, ref offset),
        DeserializeUShort(bytes, ref offset),
        DeserializeUInt(bytes, ref offset),
        DeserializeUInt(bytes, ref offset));

    /// <summary>Reads class descriptions from the next <paramref name="length"/> bytes.</summary>
    public static SerializationDescription DeserializeDescription(byte[] bytes, ref int offset, int length)
    {
        var description = new SerializationDescription();
        int end = offset + length;
        while (offset < end)
        {
            // The bytes 5, 1, 3, 210, 204 describe class 5 with one field: index 3, a list (210)
            // of ints (204).
            byte id = DeserializeByte(bytes, ref offset);
            var fields = new SerializationDescriptionClassField[DeserializeByte(bytes, ref offset)];
            // The index argument is evaluated before DeserializeType starts, so the index byte is
            // consumed first and the type code after it.
            for (int i = 0; i < fields.Length; i++)
                fields[i] = DeserializeType(bytes, ref offset, index: DeserializeByte(bytes, ref offset), level: 0);
            description.Classes.Add(new SerializationDescriptionClass(id, fields));
        }
        return description;
    }

    /// <summary>
    /// Goes through a list because the stored count may be false; the array is allocated only once
    /// all items have been read.
    /// </summary>
    public static T[] DeserializeArray<T>(
        byte[] bytes, ref int offset, SerializationDescription description, DeserializeDelegateDesc<T> deserializeDelegate) =>
        DeserializeList(bytes, ref offset, description, deserializeDelegate).ToArray();

    public static List<T> DeserializeList<T>(
        byte[] bytes, ref int offset, SerializationDescription description, DeserializeDelegateDesc<T> deserializeDelegate)
    {
        int count = DeserializeUShort(bytes, ref offset);
        var list = new List<T>();
        for (int i = 0; i < count; i++)
        {
            int start = offset;
            list.Add(deserializeDelegate(bytes, ref offset, description));
            // Without this check, a false count could add up to 65,535 items that no bytes stand
            // for.
            ThrowIfNoProgress(start, offset);
        }
        return list;
    }

    public static Dictionary<TKey, TValue> DeserializeDictionary<TKey, TValue>(
        byte[] bytes, ref int offset, SerializationDescription description,
        DeserializeDelegateDesc<TKey> deserializeDelegateKey, DeserializeDelegateDesc<TValue> deserializeDelegateValue)
        where TKey : notnull
    {
        int count = DeserializeUShort(bytes, ref offset);
        var dictionary = new Dictionary<TKey, TValue>();
        for (int i = 0; i < count; i++)
        {
            int start = offset;
            var key = deserializeDelegateKey(bytes, ref offset, description);
            // Add throws on a repeated key, so a duplicate ends the read instead of replacing the
            // earlier value.
            dictionary.Add(key, deserializeDelegateValue(bytes, ref offset, description));
            // Key and value are checked as a pair: one of them may be empty as long as the other
            // has bytes.
            ThrowIfNoProgress(start, offset);
        }
        return dictionary;
    }

    /// <summary>Reads an array whose items need no class description.</summary>
    public static T[] DeserializeArrayUnsafe<T>(byte[] bytes, ref int offset, DeserializeDelegate<T> deserializeDelegate) =>
        DeserializeArray(bytes, ref offset, NoDescription, WithDescription(deserializeDelegate));

    /// <summary>Reads a list whose items need no class description.</summary>
    public static List<T> DeserializeListUnsafe<T>(byte[] bytes, ref int offset, DeserializeDelegate<T> deserializeDelegate) =>
        DeserializeList(bytes, ref offset, NoDescription, WithDescription(deserializeDelegate));

    /// <summary>Reads a dictionary whose keys and values need no class description.</summary>
    public static Dictionary<TKey, TValue> DeserializeDictionaryUnsafe<TKey, TValue>(
        byte[] bytes, ref int offset, DeserializeDelegate<TKey> deserializeDelegateKey, DeserializeDelegate<TValue> deserializeDelegateValue)
        where TKey : notnull =>
        DeserializeDictionary(
            bytes, ref offset, NoDescription, WithDescription(deserializeDelegateKey), WithDescription(deserializeDelegateValue));

    private static DeserializeDelegateDesc<T> WithDescription<T>(DeserializeDelegate<T> read) =>
        (bytes, ref offset, _) => read(bytes, ref offset);

    private static SerializationDescriptionClassField DeserializeType(byte[] bytes, ref int offset, byte index, int level)
    {
        // Each collection code leads to another call, so a long run of list codes would otherwise
        // overflow the stack, which can't be caught. Levels 0 to 64 pass; level 65 throws before
        // its code is read.
        if (level > SerializationDescription.MaxLevels) throw SerializationDescription.CreateTooDeepException();
        byte id = DeserializeByte(bytes, ref offset);
        IsCollection(id, out int elements);
        var subfields = elements == 0 ? [] : new SerializationDescriptionClassField[elements];
        // Elements are told apart by position, not by index: 211, 208, 204 gives a dictionary with
        // the text key at 0 and the int value at 1.
        for (int i = 0; i < elements; i++) subfields[i] = DeserializeType(bytes, ref offset, index: 0, level + 1);
        return new SerializationDescriptionClassField(index, id, subfields);
    }

    /// <summary>
    /// Throws before moving the offset if too few bytes are left. The result is a view into the
    /// array, not a copy.
    /// </summary>
    private static ReadOnlySpan<byte> Take(byte[] bytes, ref int offset, int count)
    {
        // Comparing with the remainder avoids the overflow that offset + count could cause.
        if (count > bytes.Length - offset)
            throw new InvalidDataException($"The record is damaged: {count} bytes are needed at byte {offset}, but {bytes.Length - offset} are left.");
        offset += count;
        return bytes.AsSpan(offset - count, count);
    }

    internal static void ThrowIfNoProgress(int start, int offset)
    {
        if (offset == start) throw new InvalidDataException($"The record is damaged: the item at byte {start} has no bytes.");
    }
}

public static partial class QuorSerializer
{
    /// <summary>Skips the value of a field that this version of the program doesn't know.</summary>
    public static void SkipData(byte[] bytes, ref int offset, SerializationDescriptionClassField field, SerializationDescription description)
    {
        // The level is counted in the description because a class may contain itself. If class 5
        // starts with a field of class 5, skipping it recurses without consuming a byte until the
        // 65th nested Enter throws.
        description.Enter();
        // Collections must be tested first: their codes also count as default types, and FixedSize
        // would give 0 for them. The same 0 is why text has its own branch.
        if (field.IsCollection) SkipCollection(bytes, ref offset, field, description);
        else if (!field.IsDefaultTypeField) SkipCustomTypeItem(bytes, ref offset, field.Id, description);
        else if (field.Id == TypeCodes.Text) Take(bytes, ref offset, DeserializeUShort(bytes, ref offset));
        else Take(bytes, ref offset, TypeCodes.FixedSize(field.Id));
        description.Leave();
    }

    /// <summary>Skips the values of all fields from <paramref name="startIndex"/> on.</summary>
    public static void SkipData(
        byte[] bytes, ref int offset, SerializationDescriptionClassField[] fields, int startIndex, SerializationDescription description)
    {
        // The start is a position in the array, not a field's Index. Nothing is skipped if it is
        // at or past the end.
        for (int i = startIndex; i < fields.Length; i++) SkipData(bytes, ref offset, fields[i], description);
    }

    private static void SkipCollection(byte[] bytes, ref int offset, SerializationDescriptionClassField field, SerializationDescription description)
    {
        int count = DeserializeUShort(bytes, ref offset);
        // Each item is one byte, so the count is also the length: 3, 0 and three bytes move the
        // offset by 5.
        if (field.Id == TypeCodes.Array && field.Subfields[0].Id == TypeCodes.Byte)
        {
            Take(bytes, ref offset, count);
            return;
        }
        for (int i = 0; i < count; i++)
        {
            int start = offset;
            // The subfields serve lists and dictionaries alike: an entry "ab" → 7 skips a text key
            // of 2 + 2 bytes, then an int value of 4.
            SkipData(bytes, ref offset, field.Subfields, 0, description);
            // Items with an unknown type code have no bytes, so there is nothing to skip for the other items either.
            if (offset == start) return;
        }
    }

    private static void SkipCustomTypeItem(byte[] bytes, ref int offset, byte id, SerializationDescription description)
    {
        // Without a description the value's length can't be known, so no later value could be
        // found either.
        var described = description.GetClass(id) ?? throw new InvalidDataException(
            $"{nameof(QuorSerializer)}.{nameof(SkipCustomTypeItem)} Try skip unknown type with id: '{id}'");
        int start = offset;
        SkipData(bytes, ref offset, described.Fields, 0, description);
        ThrowIfNoProgress(start, offset);
    }
}
