namespace Twinsight.Framework.Core;

/// <summary>Lets the node that it is put on survive scene changes.</summary>
public sealed class DontDestroyedObject : Component
{
    protected override void OnCreate() => Node.KeepForever();
}
