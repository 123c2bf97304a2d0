namespace Twinsight.Game;

/// <summary>The mode for the secret level in Today's Goals.</summary>
public sealed class TodaysGoalsGameModeStrategy(ModeServices services, TodaysGoalsProgressManager progressManager)
    : BaseGameModeStartegy(GameModeType.TodaysGoals, "tdg", services)
{
    public event Action<Level>? LevelStartEvent, LevelCompleteEvent;

    /// <summary>Raised when the level can't be loaded. The handler shows a message and calls the action to return to the menu.</summary>
    public event Action<WebRequestErrorType, Action>? LevelErrorEvent;

    public override bool IsRegular => false;

    public override int Stage => progressManager.Stage;

    /// <summary>The number of secret levels won today.</summary>
    public override int LevelFinishedCount => progressManager.GetLevelCompleteCount(DateHelper.Now);

    public override WinWindowKind WinWindow => WinWindowKind.TodaysGoals;

    /// <summary>Returns the same time on the next day, because the goals change every day.</summary>
    public override DateTime GetProgressExpiration(DateTime now) => now.AddDays(1);

    public override (string Level, string Stage) GetNames(Level level, LevelNames names) =>
        (names.Text("um_tg_secret_level"), names.Text("um_tg_banner_title"));

    public override Level? GetActual(DifficultySelectorState state) => progressManager.Actual;

    public override void OnLevelStart()
    {
        base.OnLevelStart();
        if (Actual != null) LevelStartEvent?.Invoke(Actual);
    }

    public override void OnLevelComplete()
    {
        progressManager.SetProgress(DateHelper.Now);
        CountWin();
        if (Actual != null) LevelCompleteEvent?.Invoke(Actual);
    }

    public override bool TryShowError(WebRequestErrorType type, Action leave)
    {
        LevelErrorEvent?.Invoke(type, leave);
        return LevelErrorEvent != null;
    }
}
