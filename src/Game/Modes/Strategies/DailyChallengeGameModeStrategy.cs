/*
 * Connects the daily challenge to the common flow of a game mode, with DailyProgressManager as the
 * source of levels and progress. PlayRequest in the base class stores the result of GetActual in
 * Actual, and a win is later recorded for that stored level. Stage and LevelsToPreload ask the
 * manager instead, so they follow its current level.
 */
using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>The mode for levels of the daily challenge.</summary>
public sealed class DailyChallengeGameModeStrategy(ModeServices services, DailyProgressManager dailyProgressManager)
    : BaseGameModeStartegy(GameModeType.Daily, "dc", services)
{
    public override string OpenCounter => nameof(Counters.DcLevelOpenCount);

    public override string CompleteCounter => nameof(Counters.DcLevelCompleteCount);

    public override bool IsRegular => false;

    public override bool HasLives => DevicePrefsManager.IsDcLivesMode;

    public override int Stage => dailyProgressManager.Stage;

    public override int LevelFinishedCount => dailyProgressManager.GetLevelCompleteCount(Actual);

    public override WinWindowKind WinWindow => WinWindowKind.Daily;

    public override LevelError MissingFileError => LevelError.NoLevelOfDay;

    public override Words? WinButtonText
    {
        // Decided by the progress of the level's day: while day.Actual is not past the day's last
        // level, the button offers the next stage. Past it, "win_continue" needs the full count of
        // wins.
        get
        {
            if (Actual is not DailyLevel level) return "win_main";
            var day = dailyProgressManager.GetProgress(level.Date);
            if (day.Actual <= DailyLevelProgress.LevelsCountInDays) return "win_nextstage";
            return day.CompleteCount == DailyLevelProgress.LevelsCountInDays ? "win_continue" : "win_main";
        }
    }

    public override TodaysGoalsEvents? Goal => TodaysGoalsEvents.tg_dc_lvls;

    /// <summary>Earlier days of the calendar can still be played, so progress is kept for a year.</summary>
    public override DateTime GetProgressExpiration(DateTime now) => now.AddYears(1);

    /// <summary>Returns the name of the daily challenge, and the date with the number of the level.</summary>
    public override (string Level, string Stage) GetNames(Level level, LevelNames names) => (names.Text("daily_title"), level is DailyLevel { Date: var date }
        ? $"{names.Text($"month_{date.Month:00}_day", date.Day)} · {Stage}/{DailyLevelProgress.LevelsCountInDays}"
        : "");

    /// <summary>
    /// The comparison is strict: if the day's progress stands at 2, only places 3 and above are
    /// returned. Without a daily level, or if GetLevels returns null, the result is empty.
    /// </summary>
    public override IEnumerable<Level> LevelsToPreload =>
        dailyProgressManager.Actual is DailyLevel { Date: var date } && dailyProgressManager.GetProgress(date).Actual is var next
            ? dailyProgressManager.GetLevels(date)?.Where(level => level.Place > next) ?? []
            : [];

    public override Level? GetActual(DifficultySelectorState state) => dailyProgressManager.Actual;

    public override void OnLevelComplete()
    {
        CountWin();
        if (Actual != null) dailyProgressManager.SetLevelComplete(Actual);
    }

    public override void ShowOrigin() => ProjectContext.Require<DailyChallengeController>().OpenCalendar(ShowCalendarPlacement.win_screen);

    /// <summary>
    /// Ignores the level's own number, because SetObjToFind caps the result: 7 configured for a
    /// level with 5 gives 5.
    /// </summary>
    protected override int GetCountToFind(int imagesToFind) => DifferenceCounts.GetConfigured(RemoteValues.DailyDifferences, Services.Settings.ObjToFind);
}
