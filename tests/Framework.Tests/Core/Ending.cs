namespace Twinsight.Framework.Tests.Core;

/// <summary>Calls when its node ends.</summary>
internal sealed class Ending(Action end) : Component
{
    protected override void OnDestroy() => end();
}
