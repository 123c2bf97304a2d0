namespace Twinsight.DailyChallenge;

/// <summary>The game, as the daily challenge needs it: it plays the levels and tells how they go.</summary>
public interface IDailyChallengeAppStateSender
{
    /// <summary>A level of a day begins; with the day's progress and where the player chose it.</summary>
    event Action<DateTime, float, PlayClickSource>? LevelStarted;

    /// <summary>A day is further than before, without a win.</summary>
    event Action<DateTime, float>? LevelProgressChanged;

    /// <summary>A level of a day was won.</summary>
    event Action<DateTime, float>? LevelComplete;

    /// <summary>The windows of the daily challenge are to close.</summary>
    event Action? CloseDailyUI;

    /// <summary>Begins the day's next level, or says why that is impossible; the windows stay open then.</summary>
    void RequestLevelStart(DateTime date, PlayClickSource source);

    /// <summary>A tab was pressed below the calendar.</summary>
    void OnTabBarClick(TabBarButtonType type);

    /// <summary>The player leaves the calendar.</summary>
    void OnBackEscape();

    /// <summary>All days of a month are done; its cup is handed over when the calendar opens.</summary>
    /// <param name="monthDate">Any day of the month.</param>
    void OnCompletedMonth(DateTime monthDate) { }

    /// <param name="monthDate">Any day of the month.</param>
    void OnMonthProgressChanged(DateTime monthDate, int completedDays);

    /// <summary>Closes the game's own windows, because the calendar covers them.</summary>
    void CloseProjectUI();
}
