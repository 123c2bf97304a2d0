namespace Twinsight.LiveOps;

/// <summary>The windows of the events, one set for each type.</summary>
internal static class LiveOpsWindows
{
    public static UiSceneSettings Of(LiveOpsEventType type) => new UiSceneSettings().Add(PlainEventScreen.Build);
}

/// <summary>An event's screen with its name and the way back.</summary>
internal sealed class PlainEventScreen : LiveOpsEventScreenBase
{
    public static PlainEventScreen Build(Node window)
    {
        ScreenFrame.Put(window, nameof(LiveOpsLKeys.liveops_title));
        return new PlainEventScreen();
    }

    protected override void OnSubscribe() => _manager.OnEscape = () =>
    {
        _manager.Close<LiveOpsEventScreenBase>(withOpenPrevious: false);
        LiveOpsContext.Require<ILiveOpsUiAdapter>().OpenStartScreen();
    };
}
