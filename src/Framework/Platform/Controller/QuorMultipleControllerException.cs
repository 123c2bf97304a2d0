namespace Twinsight.Framework.Platform;

/// <summary>Says that a second app controller was made.</summary>
public sealed class QuorMultipleControllerException(Type instanceType) : Exception(instanceType.Name)
{
    public Type InstanceType { get; } = instanceType;
}
