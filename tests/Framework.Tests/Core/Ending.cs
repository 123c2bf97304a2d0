namespace Twinsight.Framework.Tests.Core;

/// <summary>Calls an action when its node is destroyed.</summary>
internal sealed class Ending(Action end) : Component
{
    protected override void OnDestroy() => end();
}
