namespace Twinsight.LiveOps;

/// <summary>Leads the player's event on without what usually does that: for who tries one.</summary>
public static class EventSteps
{
    /// <summary>Starts an event that still waits for its packs or for the player.</summary>
    public static void StartEvent(this LiveOpsEvent ev)
    {
        if (ev.State == LiveOpsEventState.Idle) ev.ChangeState(LiveOpsEventState.Started);
    }

    /// <summary>Goes on with the stage after one, whatever is done of that.</summary>
    public static void StageFinished(this LiveOpsEvent ev, int finishedStage)
    {
        ev.Progress.EventStage = finishedStage + 1;
        ev.Save();
    }

    /// <summary>Leads the player from the event's windows to the main menu.</summary>
    public static void OpenStartScreen(this LiveOpsController events)
    {
        events.HideAllLiveOpsUi();
        LiveOpsContext.Require<ILiveOpsUiAdapter>().OpenStartScreen();
    }
}
