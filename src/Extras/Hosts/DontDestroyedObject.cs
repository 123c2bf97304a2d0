namespace Twinsight.Framework.Core;

/// <summary>Keeps its node alive when the scene changes.</summary>
public sealed class DontDestroyedObject : Component
{
    protected override void OnCreate() => Node.KeepBetweenScenes();
}
