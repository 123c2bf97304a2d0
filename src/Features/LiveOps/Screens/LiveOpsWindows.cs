/*
 * Registers three popups shared by all event types, then one main screen: the map for type map,
 * the postcard screen for any other.
 */
namespace Twinsight.LiveOps;

/// <summary>Lists the windows for each type of event.</summary>
internal static class LiveOpsWindows
{
    public static UiSceneSettings CreateSettings(LiveOpsEventType type)
    {
        var windows = new UiSceneSettings().Add(EventRewardPopUpVc.Build).Add(EventFinishedPopUpVc.Build).Add(LiveOpsEventTutorialPopUpVc.Build);
        return type == LiveOpsEventType.map ? windows.Add(LiveOpsMapScreenVc.Build) : windows.Add(PostcardScreenVc.Build);
    }
}
