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
        for (int i = 0; i < count; i++) serializeDelegate(bytes, ref offset, items![i]); // there are none when it is null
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

    // The format counts in 16 bits; a longer text or list must not be cut silently.
    private static ushort ToCount(int count) => count <= ushort.MaxValue
        ? (ushort)count
        : throw new InvalidDataException($"A text or collection of {count} is too long for a record, which holds {ushort.MaxValue} at most; nothing is written.");
}
