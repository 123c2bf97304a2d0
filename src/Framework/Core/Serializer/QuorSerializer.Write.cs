using System.Buffers.Binary;
using System.Text;

namespace Twinsight.Framework.Core;

public static partial class QuorSerializer
{
    public static void Serialize(byte[] bytes, ref int offset, bool value) => bytes[offset++] = value ? (byte)1 : (byte)0;

    public static void Serialize(byte[] bytes, ref int offset, byte value) => bytes[offset++] = value;

    public static void Serialize(byte[] bytes, ref int offset, ushort value)
    {
        BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(offset), value);
        offset += sizeof(ushort);
    }

    public static void Serialize(byte[] bytes, ref int offset, int value)
    {
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(offset), value);
        offset += sizeof(int);
    }

    public static void Serialize(byte[] bytes, ref int offset, uint value)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(bytes.AsSpan(offset), value);
        offset += sizeof(uint);
    }

    public static void Serialize(byte[] bytes, ref int offset, string? text)
    {
        text ??= "";
        Serialize(bytes, ref offset, ToCount(Encoding.UTF8.GetByteCount(text)));
        offset += Encoding.UTF8.GetBytes(text, bytes.AsSpan(offset));
    }

    /// <summary>Writes an array or a list.</summary>
    public static void Serialize<T>(byte[] bytes, ref int offset, IReadOnlyList<T>? items, SerializeDelegate<T> serializeDelegate)
    {
        int count = items?.Count ?? 0;
        Serialize(bytes, ref offset, ToCount(count));
        for (int i = 0; i < count; i++) serializeDelegate(bytes, ref offset, items![i]); // count is 0 when items is null
    }

    public static void Serialize<TKey, TValue>(
        byte[] bytes, ref int offset, Dictionary<TKey, TValue>? dictionary,
        SerializeDelegate<TKey> serializeDelegateKey, SerializeDelegate<TValue> serializeDelegateValue)
        where TKey : notnull
    {
        dictionary ??= [];
        Serialize(bytes, ref offset, ToCount(dictionary.Count));
        foreach (var (key, value) in dictionary)
        {
            serializeDelegateKey(bytes, ref offset, key);
            serializeDelegateValue(bytes, ref offset, value);
        }
    }

    public static void SerializeHeader(byte[] bytes, ref int offset, SerializationHeader header)
    {
        Serialize(bytes, ref offset, header.PayloadType);
        Serialize(bytes, ref offset, header.PayloadVersion);
        Serialize(bytes, ref offset, header.DescriptionPointer);
        Serialize(bytes, ref offset, header.DescriptionLength);
        Serialize(bytes, ref offset, header.ContentPointer);
        Serialize(bytes, ref offset, header.ContentLength);
    }

    // The format stores lengths as 16-bit numbers. Throw instead of silently cutting off longer texts or lists.
    private static ushort ToCount(int count) => count <= ushort.MaxValue
        ? (ushort)count
        : throw new InvalidDataException(
            $"A text or collection of {count} is too long for a record: the limit is {ushort.MaxValue}. Nothing is written.");
}

/// <remarks>The total size is computed before writing, so that one array of the exact size can be allocated.</remarks>
public static partial class QuorSerializer
{
    private const int CountSize = sizeof(ushort);

    public static void GetSize(ref int size, string? text) => size += CountSize + Encoding.UTF8.GetByteCount(text ?? "");

    /// <summary>Adds the size of an array whose items all have the same size.</summary>
    public static void GetSize<T>(ref int size, T[]? array, int itemSize) => size += CountSize + itemSize * (array?.Length ?? 0);

    /// <summary>Adds the size of an array or list whose items differ in size.</summary>
    public static void GetSize<T>(ref int size, IReadOnlyList<T>? items, GetSizeDelegateRef<T> sizeDelegate)
    {
        size += CountSize;
        for (int i = 0; i < items?.Count; i++) sizeDelegate(ref size, items[i]);
    }

    /// <summary>Adds the size of a dictionary whose keys all have the same size.</summary>
    public static void GetSize<TKey, TValue>(
        ref int size, Dictionary<TKey, TValue>? dictionary, int sizeKey, GetSizeDelegateRef<TValue> sizeDelegateValue)
        where TKey : notnull
    {
        size += CountSize;
        if (dictionary == null) return;
        size += sizeKey * dictionary.Count;
        foreach (var value in dictionary.Values) sizeDelegateValue(ref size, value);
    }
}
