using System.Runtime.ExceptionServices;

namespace Twinsight.Framework.Core;

/// <summary>The parts of which the game's binary records are made: values at a running offset in a byte array.</summary>
/// <remarks>
/// A stream describes its classes before their values, so older and newer programs read each other's records: a
/// reader skips the fields that it does not know and leaves those that are missing at their defaults. All numbers
/// are little-endian. Whole records are written and read by <see cref="GeneratedContainer{T}"/>.
/// </remarks>
public static partial class QuorSerializer
{
    public delegate void SerializeDelegate<in T>(byte[] bytes, ref int offset, T item);

    public delegate T DeserializeDelegate<out T>(byte[] bytes, ref int offset);

    public delegate T DeserializeDelegateDesc<out T>(byte[] bytes, ref int offset, SerializationDescription description);

    public delegate void GetSizeDelegateRef<in T>(ref int size, T item);

    /// <summary>Whether a type code is a collection's, and how many kinds of element it has.</summary>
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

    /// <summary>Whether a type code is one of the format's own, not a class.</summary>
    public static bool IsDefaultType(byte id) => id >= TypeCodes.Bool;

    /// <summary>Reports an object that was missing where one has to be written.</summary>
    /// <remarks>As an exception, though none is thrown: the crash reporter takes nothing else, and only the trace tells who left the object out.</remarks>
    public static void LogNullRef(Type type) =>
        LogException(ExceptionDispatchInfo.SetCurrentStackTrace(new InvalidDataException($"[QuorSerializer] NullRef type: \"{type.Name}\"")));

    public static void LogException(Exception exception) => Log.Error(exception.Message, exception);
}
