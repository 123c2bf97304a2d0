namespace Twinsight.Framework.Core;

/// <summary>The classes of a stream as its writer knew them.</summary>
public sealed class SerializationDescription
{
    // Real records nest a few levels deep; damaged ones can pretend any number and would exhaust the stack.
    internal const int MostLevels = 64;

    private int _level;

    public List<SerializationDescriptionClass> Classes { get; } = [];

    /// <summary>The first class with that id.</summary>
    public SerializationDescriptionClass? GetClass(byte marker)
    {
        foreach (var described in Classes)
            if (described.Id == marker) return described;
        return null;
    }

    /// <summary>Called before a value that holds further values is read.</summary>
    internal void Enter()
    {
        if (++_level > MostLevels) throw TooDeep();
    }

    internal void Leave() => _level--;

    internal static InvalidDataException TooDeep() => new($"The record is damaged: its values are nested more than {MostLevels} levels deep.");
}

/// <summary>One class of a stream: its fields in the order in which they were written.</summary>
public sealed record SerializationDescriptionClass(byte Id, SerializationDescriptionClassField[] Fields)
{
    public byte FieldCount => (byte)Fields.Length;
}

/// <summary>What one field holds, or one element of a collection.</summary>
/// <param name="Index">The field's number; 0 for an element.</param>
/// <param name="Id">The type code.</param>
/// <param name="Subfields">The elements of a collection: one, or the key and the value of a dictionary.</param>
public sealed record SerializationDescriptionClassField(byte Index, byte Id, SerializationDescriptionClassField[] Subfields)
{
    public bool IsCollection => QuorSerializer.IsCollection(Id, out _);

    public bool IsDefaultTypeField => QuorSerializer.IsDefaultType(Id);
}

/// <summary>What a stream holds and where its two sections lie.</summary>
public readonly record struct SerializationHeader(
    ushort PayloadType,
    ushort PayloadVersion,
    uint DescriptionPointer,
    ushort DescriptionLength,
    uint ContentPointer,
    uint ContentLength);

/// <summary>The bytes by which a stream says what its values are; those below <see cref="Bool"/> are class ids.</summary>
internal static class TypeCodes
{
    public const byte Bool = 200;
    public const byte Byte = 201;
    public const byte Int = 204;
    public const byte Text = 208;
    public const byte Array = 209;
    public const byte List = 210;
    public const byte Dictionary = 211;

    /// <summary>The size of a value whose code tells it; a code that is none of the format's has no bytes.</summary>
    public static int FixedSize(byte code) => code switch
    {
        Bool or Byte => 1,
        202 or 203 or 212 => 2,
        Int or 205 or 213 => 4,
        206 or 207 or 214 => 8,
        _ => 0,
    };
}
