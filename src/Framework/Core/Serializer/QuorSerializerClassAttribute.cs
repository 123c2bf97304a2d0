namespace Twinsight.Framework.Core;

/// <summary>Marks a class whose objects <see cref="QuorSerializer"/> can write.</summary>
/// <param name="classId">Below 200, and no other class in the same stream may have it.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public class QuorSerializerClassAttribute(byte classId) : Attribute
{
    public byte ClassId => classId;
}
