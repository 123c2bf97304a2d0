namespace Twinsight.LiveOps;

/// <summary>Advances the player's event manually, for testing.</summary>
public static class EventTestExtensions
{
    /// <summary>Starts an event that is still waiting for its packages or for the player.</summary>
    public static void StartEvent(this LiveOpsEvent ev)
    {
        if (ev.State == LiveOpsEventState.Idle) ev.ChangeState(LiveOpsEventState.Started);
    }

    /// <summary>Continues with the stage after the given one, even if that isn't completed.</summary>
    public static void StageFinished(this LiveOpsEvent ev, int finishedStage)
    {
        ev.Progress.EventStage = finishedStage + 1;
        ev.Save();
    }

    /// <summary>Closes the event's windows and opens the main menu.</summary>
    public static void OpenStartScreen(this LiveOpsController liveOps)
    {
        liveOps.HideAllLiveOpsUi();
        LiveOpsContext.Require<ILiveOpsUiAdapter>().OpenStartScreen();
    }
}
