namespace Twinsight.Framework.Core;

/// <summary>Marks a field or property that belongs to the stream, under a number that must never change.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class QuorSerializerFieldAttribute(byte index) : Attribute
{
    public byte FieldIndex => index;
}
