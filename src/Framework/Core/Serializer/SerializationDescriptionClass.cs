namespace Twinsight.Framework.Core;

/// <summary>One class of a stream: its fields in the order in which they were written.</summary>
public sealed record SerializationDescriptionClass(byte Id, SerializationDescriptionClassField[] Fields)
{
    public byte FieldCount => (byte)Fields.Length;
}
