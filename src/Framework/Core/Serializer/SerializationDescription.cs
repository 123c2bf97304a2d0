namespace Twinsight.Framework.Core;

/// <summary>The descriptions of all classes in a stream, as written by the program that saved it.</summary>
public sealed class SerializationDescription
{
    // Real records have only a few levels. A damaged record can claim any number and would cause a stack overflow.
    internal const int MaxLevels = 64;

    private int _level;

    public List<SerializationDescriptionClass> Classes { get; } = [];

    /// <summary>Returns the first class with this id, or null.</summary>
    public SerializationDescriptionClass? GetClass(byte marker)
    {
        foreach (var described in Classes)
            if (described.Id == marker) return described;
        return null;
    }

    /// <summary>Call this before reading a value that contains other values, and <see cref="Leave"/> after it.</summary>
    internal void Enter()
    {
        if (++_level > MaxLevels) throw CreateTooDeepException();
    }

    internal void Leave() => _level--;

    internal static InvalidDataException CreateTooDeepException() => new($"The record is damaged: its values are nested more than {MaxLevels} levels deep.");
}

/// <summary>The description of one class in a stream: its fields, in the order in which they are stored.</summary>
public sealed record SerializationDescriptionClass(byte Id, SerializationDescriptionClassField[] Fields)
{
    public byte FieldCount => (byte)Fields.Length;
}

/// <summary>The type of a field, or of the elements of a collection.</summary>
/// <param name="Index">The field's index; 0 for the elements of a collection.</param>
/// <param name="Id">The type code.</param>
/// <param name="Subfields">The element types of a collection: one for lists and arrays, key and value for dictionaries.</param>
public sealed record SerializationDescriptionClassField(byte Index, byte Id, SerializationDescriptionClassField[] Subfields)
{
    public bool IsCollection => QuorSerializer.IsCollection(Id, out _);

    public bool IsDefaultTypeField => QuorSerializer.IsDefaultType(Id);
}

/// <summary>The header of a stream: the type of its content, and the positions of the description and the content.</summary>
public readonly record struct SerializationHeader(
    ushort PayloadType,
    ushort PayloadVersion,
    uint DescriptionPointer,
    ushort DescriptionLength,
    uint ContentPointer,
    uint ContentLength);

/// <summary>The codes for value types in a stream. Codes below <see cref="Bool"/> are class ids.</summary>
internal static class TypeCodes
{
    public const byte Bool = 200;
    public const byte Byte = 201;
    public const byte Int = 204;
    public const byte Text = 208;
    public const byte Array = 209;
    public const byte List = 210;
    public const byte Dictionary = 211;

    /// <summary>Returns the size in bytes of a value with this type code; 0 if the code is unknown or the size varies.</summary>
    public static int FixedSize(byte code) => code switch
    {
        Bool or Byte => 1,
        202 or 203 or 212 => 2,
        Int or 205 or 213 => 4,
        206 or 207 or 214 => 8,
        _ => 0,
    };
}
