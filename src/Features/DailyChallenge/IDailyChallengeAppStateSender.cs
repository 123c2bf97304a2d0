namespace Twinsight.DailyChallenge;

/// <summary>Implemented by the game, which plays the levels of the daily challenge and reports their progress.</summary>
public interface IDailyChallengeAppStateSender
{
    /// <summary>Raised when a level starts, with its day, the day's progress, and the place where the player started it.</summary>
    event Action<DateTime, float, PlayClickSource>? LevelStarted;

    /// <summary>Raised with a day and its progress when the progress has changed without a win.</summary>
    event Action<DateTime, float>? LevelProgressChanged;

    /// <summary>Raised with a day and its progress when a level has been won.</summary>
    event Action<DateTime, float>? LevelComplete;

    /// <summary>Raised to close all windows of the daily challenge.</summary>
    event Action? CloseDailyUI;

    /// <summary>Starts the next level of a day. If that is impossible, tells the player why and leaves the windows open.</summary>
    void RequestLevelStart(DateTime date, PlayClickSource source);

    /// <summary>Called when the player presses a tab below the calendar.</summary>
    void OnTabBarClick(TabBarButtonType type);

    /// <summary>Called when the player leaves the calendar with Escape.</summary>
    void OnBackEscape();

    /// <summary>Called when all days of a month are completed. The player receives the cup the next time the calendar opens.</summary>
    /// <param name="monthDate">Any day of the month.</param>
    void OnCompletedMonth(DateTime monthDate) { }

    /// <param name="monthDate">Any day of the month.</param>
    void OnMonthProgressChanged(DateTime monthDate, int completedDays);

    /// <summary>Closes the game's own windows, because the calendar covers them.</summary>
    void CloseProjectUI();
}
