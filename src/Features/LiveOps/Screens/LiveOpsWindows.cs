namespace Twinsight.LiveOps;

/// <summary>The windows of the events, one set for each type.</summary>
internal static class LiveOpsWindows
{
    public static UiSceneSettings Of(LiveOpsEventType type)
    {
        var windows = new UiSceneSettings().Add(EventRewardPopUpVc.Build).Add(EventFinishedPopUpVc.Build).Add(LiveOpsEventTutorialPopUpVc.Build);
        return type == LiveOpsEventType.map ? windows.Add(LiveOpsMapScreenVc.Build) : windows.Add(PostcardScreenVc.Build);
    }
}
