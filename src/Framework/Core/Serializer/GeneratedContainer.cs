using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Twinsight.Framework.Core;

/// <summary>Reads and writes complete streams that contain one root object.</summary>
/// <remarks>The format: version byte, header, descriptions of the root class and all classes it uses, id of the root class, its fields.</remarks>
public static class GeneratedContainer<T> where T : class, new()
{
    private const byte Version = 1;
    private const int HeaderSize = 18;
    private const int DescriptionStart = 1 + HeaderSize;

    private static readonly QuorSerializerContainerAttribute Container =
        typeof(T).GetCustomAttribute<QuorSerializerContainerAttribute>()
        ?? throw new NotSupportedException($"{typeof(T)} can't be the root of a record: it is not declared as a container.");

    private static readonly byte[] DescriptionBytes = ClassDescriptionWriter.DescribeAll(typeof(T));

    public static byte[] SerializeContainer(T? record)
    {
        GeneratedClass<T>.CheckNullLogic(ref record);
        int size = GeneratedClass<T>.GetSize(record);
        int contentStart = DescriptionStart + DescriptionBytes.Length;
        var bytes = new byte[contentStart + 1 + size];
        int offset = 0;
        QuorSerializer.Serialize(bytes, ref offset, Version);
        QuorSerializer.SerializeHeader(bytes, ref offset, new SerializationHeader(
            Container.ContainerId, Container.ContainerVersion,
            DescriptionStart, checked((ushort)DescriptionBytes.Length), (uint)contentStart, (uint)size));
        SerializeDescriptionContainer(bytes, ref offset);
        SerializeContent(bytes, ref offset, record);
        return bytes;
    }

    /// <summary>Like <see cref="SerializeContainer"/>, but logs and returns an exception instead of throwing it.</summary>
    public static bool SerializeContainerSafe(T? record, [NotNullWhen(true)] out byte[]? bytes, out Exception? exception) =>
        Try(() => SerializeContainer(record), out bytes, out exception);

    public static void SerializeDescriptionContainer(byte[] bytes, ref int offset)
    {
        DescriptionBytes.CopyTo(bytes, offset);
        offset += DescriptionBytes.Length;
    }

    public static void SerializeContent(byte[] bytes, ref int offset, T? record)
    {
        QuorSerializer.Serialize(bytes, ref offset, GeneratedClass<T>.ClassId);
        GeneratedClass<T>.SerializeClass(bytes, ref offset, record);
    }

    /// <summary>Reads a stream. Throws if the bytes are damaged; returns null if the stream does not describe the root's class.</summary>
    public static T? DeserializeContainer(byte[] bytes)
    {
        int offset = 0;
        byte version = QuorSerializer.DeserializeByte(bytes, ref offset);
        if (version != Version)
            throw new InvalidDataException($"[Serializer] Required version not equal to supported. required {version}");
        var header = QuorSerializer.DeserializeHeader(bytes, ref offset);
        var description = QuorSerializer.DeserializeDescription(bytes, ref offset, header.DescriptionLength);
        return DeserializeContent(bytes, ref offset, description);
    }

    /// <summary>Like <see cref="DeserializeContainer"/>, but logs and returns an exception instead of throwing it.</summary>
    public static bool DeserializeContainerSafe(byte[] bytes, [NotNullWhen(true)] out T? record, out Exception? exception) =>
        Try(() => DeserializeContainer(bytes), out record, out exception);

    public static T? DeserializeContent(byte[] bytes, ref int offset, SerializationDescription description)
    {
        byte marker = QuorSerializer.DeserializeByte(bytes, ref offset);
        if (marker != GeneratedClass<T>.ClassId)
            throw new InvalidDataException(
                $"{typeof(T).Name}GeneratedContainer. DeserializeContent. wrong marker. has: {marker}, wait: {GeneratedClass<T>.ClassId}");
        return GeneratedClass<T>.DeserializeClass(bytes, ref offset, description);
    }

    private static bool Try<TResult>(Func<TResult?> action, [NotNullWhen(true)] out TResult? result, out Exception? exception)
        where TResult : class
    {
        try
        {
            (result, exception) = (action(), null);
        }
        catch (Exception e)
        {
            QuorSerializer.LogException(e);
            (result, exception) = (null, e);
        }
        return result != null;
    }
}

/// <summary>Marks a class that <see cref="QuorSerializer"/> can read and write.</summary>
/// <param name="classId">An id below 200 that is unique among the classes in the same stream.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public class QuorSerializerClassAttribute(byte classId) : Attribute
{
    public byte ClassId => classId;
}

/// <summary>Marks a class that can be the root object of a stream.</summary>
public sealed class QuorSerializerContainerAttribute(ushort containerId, byte classId, ushort containerVersion)
    : QuorSerializerClassAttribute(classId)
{
    public ushort ContainerId => containerId;

    public ushort ContainerVersion => containerVersion;
}

/// <summary>Marks a field or property to serialize. The index identifies it in saved streams and must never change.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class QuorSerializerFieldAttribute(byte index) : Attribute
{
    public byte FieldIndex => index;
}
