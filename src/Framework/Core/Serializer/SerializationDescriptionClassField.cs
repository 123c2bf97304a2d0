namespace Twinsight.Framework.Core;

/// <summary>What one field holds, or one element of a collection.</summary>
/// <param name="Index">The field's number; 0 for an element.</param>
/// <param name="Id">The type code.</param>
/// <param name="Subfields">The elements of a collection: one, or the key and the value of a dictionary.</param>
public sealed record SerializationDescriptionClassField(byte Index, byte Id, SerializationDescriptionClassField[] Subfields)
{
    public bool IsCollection => QuorSerializer.IsCollection(Id, out _);

    public bool IsDefaultTypeField => QuorSerializer.IsDefaultType(Id);
}
