namespace Twinsight.LiveOps;

public sealed partial class LiveOpsController
{
    /// <summary>Where a level is found on its event's screen: its number on a path, column and row on a postcard, all from 1.</summary>
    public static (int X, int Y) GetLevelLocation(LiveOpsEvent? ev, LiveOpsLevel? level)
    {
        if (ev == null || level == null) return (0, 0);
        if (ev.EventType == LiveOpsEventType.map) return (1, level.LevelNum);
        var card = ev.Implementation.GetLevels(level.Stage) ?? [];
        int index = card.TakeWhile(other => other != level).Count(), side = (int)Math.Round(Math.Sqrt(card.Count));
        return side == 0 ? (index + 1, 1) : (index % side + 1, index / side + 1);
    }

    /// <summary>What is saved about an event; null when that is nothing.</summary>
    public LiveOpsEventProgress? GetProgress(int eventId) => ProgressCollection.GetProgress<LiveOpsEventProgress>(eventId);

    /// <summary>All levels of the current event; null as long as they are not known.</summary>
    public IReadOnlyList<LiveOpsLevel>? GetAllLevels() => _currentEvent?.GetAllLevels();

    /// <summary>How many levels the player can still finish; -1 when there is no event to play.</summary>
    public int GetCountOfLevelsToPlay() => _currentEvent is { State: LiveOpsEventState.Started } ev ? ev.Implementation.IncompleteLevels : -1;

    private void OnLiveOpsLevelStarted(string levelId, int stage)
    {
        if (_currentEvent is not { } ev) return;
        ev.ReportFirstStep(OnBoardingStep.GameStart);
        LiveOpsAnalytics.LiveOpsLevelStart(ev, ev.GetLevel(levelId), levelId, stage);
    }

    private void OnLiveOpsLevelProgressChanged(string levelId, float progress) => _currentEvent?.SetLevelProgress(levelId, progress);

    private void OnLevelFinish(string levelId, float progress, int time1S, IReadOnlyDictionary<string, int> usedBoosters, int stage)
    {
        if (_currentEvent is not { } ev) return;
        ev.ReportFirstStep(OnBoardingStep.GameFinish);
        if (progress < 1) ev.SetLevelProgress(levelId, progress);
        else ev.SetLevelComplete(levelId);
        // Its readers expect a text with JSON in it, and that text as it stands between quotes.
        string boosters = Json.ToJson(Json.ToJson(usedBoosters))[1..^1];
        LiveOpsAnalytics.LiveOpsLevelFinish(ev, ev.GetLevel(levelId), levelId, stage, time1S, boosters);
    }

    private void OnLevelFailed(string levelId, float progress, int time1S, int stage)
    {
        if (_currentEvent is not { } ev) return;
        ev.SetLevelProgress(levelId, progress);
        LiveOpsAnalytics.LiveOpsLevelLose(ev, ev.GetLevel(levelId), levelId, stage, time1S);
        ev.UpdateState(allowFinish: false);
    }
}
