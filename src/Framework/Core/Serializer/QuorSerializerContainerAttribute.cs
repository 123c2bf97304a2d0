namespace Twinsight.Framework.Core;

/// <summary>Marks a class that is the root of a stream.</summary>
public sealed class QuorSerializerContainerAttribute(ushort containerId, byte classId, ushort containerVersion)
    : QuorSerializerClassAttribute(classId)
{
    public ushort ContainerId => containerId;

    public ushort ContainerVersion => containerVersion;
}
