using System.Runtime.ExceptionServices;

namespace Twinsight.Framework.Core;

/// <summary>Reads and writes the game's binary records: values at a moving offset in a byte array.</summary>
/// <remarks>
/// A stream starts with a description of its classes, so that older and newer versions of the program can
/// read each other's records: unknown fields are skipped, and missing fields keep their default values. All
/// numbers are little-endian. Use <see cref="GeneratedContainer{T}"/> to read and write complete records.
/// </remarks>
public static partial class QuorSerializer
{
    public delegate void SerializeDelegate<in T>(byte[] bytes, ref int offset, T item);

    public delegate T DeserializeDelegate<out T>(byte[] bytes, ref int offset);

    public delegate T DeserializeDelegateDesc<out T>(byte[] bytes, ref int offset, SerializationDescription description);

    public delegate void GetSizeDelegateRef<in T>(ref int size, T item);

    /// <summary>Whether the type code stands for a collection; also returns its number of element types.</summary>
    public static bool IsCollection(byte id, out int fieldsCount)
    {
        fieldsCount = id switch
        {
            TypeCodes.Array or TypeCodes.List => 1,
            TypeCodes.Dictionary => 2,
            _ => 0,
        };
        return fieldsCount > 0;
    }

    /// <summary>Whether the type code stands for a built-in type and not for a class.</summary>
    public static bool IsDefaultType(byte id) => id >= TypeCodes.Bool;

    /// <summary>Logs that an object to be written was null.</summary>
    /// <remarks>Logged as an exception, because the crash reporter accepts nothing else and the stack trace shows which caller passed null.</remarks>
    public static void LogNullRef(Type type) =>
        LogException(ExceptionDispatchInfo.SetCurrentStackTrace(new InvalidDataException($"[QuorSerializer] NullRef type: \"{type.Name}\"")));

    public static void LogException(Exception exception) => Log.Error(exception.Message, exception);
}
