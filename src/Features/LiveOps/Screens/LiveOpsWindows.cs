namespace Twinsight.LiveOps;

/// <summary>The windows of the events, one set for each type.</summary>
internal static class LiveOpsWindows
{
    public static UiSceneSettings Of(LiveOpsEventType type) => new();
}
