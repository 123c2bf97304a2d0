/*
 * Passes the game's level reports on to whichever event is current when they arrive. Between
 * Subscribe and Unsubscribe, each handler reads selection.Current anew, and a report without a
 * current event has no effect. Finish and failure store the level's progress before they send
 * analytics, whereas a plain progress report only stores it.
 */
namespace Twinsight.LiveOps;

/// <summary>Updates the current event when the game reports the start, progress or end of one of its levels.</summary>
internal sealed class LevelProgressListener(ILiveOpsAppStateSender game, IJsonProvider jsonProvider, EventSelection selection)
{
    public void Subscribe()
    {
        game.LiveOpsLevelStarted += OnLiveOpsLevelStarted;
        game.LiveOpsLevelProgressChanged += OnLiveOpsLevelProgressChanged;
        game.LiveOpsLevelComplete += OnLevelFinish;
        game.LiveOpsLevelFailed += OnLevelFailed;
    }

    public void Unsubscribe()
    {
        // Delegates for the same method and object are equal, so each line removes one handler
        // that Subscribe added.
        game.LiveOpsLevelStarted -= OnLiveOpsLevelStarted;
        game.LiveOpsLevelProgressChanged -= OnLiveOpsLevelProgressChanged;
        game.LiveOpsLevelComplete -= OnLevelFinish;
        game.LiveOpsLevelFailed -= OnLevelFailed;
    }

    private void OnLiveOpsLevelStarted(string levelId, int stage)
    {
        if (selection.Current is not { } ev) return;
        ev.ReportOnBoardingStep(OnBoardingStep.GameStart);
        LiveOpsAnalytics.LiveOpsLevelStart(ev, ev.GetLevel(levelId), levelId, stage);
    }

    private void OnLiveOpsLevelProgressChanged(string levelId, float progress) => selection.Current?.SetLevelProgress(levelId, progress);

    /// <summary>
    /// Boosters {"x":2} are sent to analytics as {\"x\":2}.
    /// </summary>
    private void OnLevelFinish(string levelId, float progress, int time1S, IReadOnlyDictionary<string, int> usedBoosters, int stage)
    {
        if (selection.Current is not { } ev) return;
        ev.ReportOnBoardingStep(OnBoardingStep.GameFinish);
        // A finished level may be incomplete: 0.8 is stored as progress, while 1 or more completes
        // the level.
        if (progress < 1) ev.SetLevelProgress(levelId, progress);
        else ev.SetLevelComplete(levelId);
        // Analytics expects the JSON escaped as inside a JSON string, but without the quotes.
        string boosters = jsonProvider.ToJson(jsonProvider.ToJson(usedBoosters))[1..^1];
        LiveOpsAnalytics.LiveOpsLevelFinish(ev, ev.GetLevel(levelId), levelId, stage, time1S, boosters);
    }

    private void OnLevelFailed(string levelId, float progress, int time1S, int stage)
    {
        if (selection.Current is not { } ev) return;
        ev.SetLevelProgress(levelId, progress);
        LiveOpsAnalytics.LiveOpsLevelLose(ev, ev.GetLevel(levelId), levelId, stage, time1S);
        // Comes last, so the analytics call above runs before the event's state is updated.
        ev.UpdateState(allowFinish: false);
    }
}
