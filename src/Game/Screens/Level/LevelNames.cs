using System.Globalization;

namespace Twinsight.Game;

/// <summary>Says in every mode what is played: in a large line, and in a small one over it.</summary>
internal sealed class LevelNames(ILocalizationController texts, EventsCounter counter, GameplaySettingsProvider gameplay, DailyProgressManager daily)
{
    public (string Level, string Stage) Of(GameModeType mode, Level level) => mode switch
    {
        GameModeType.Random => (Text("main_button_random"), ""),
        GameModeType.Daily => (Text("daily_title"), DayOf(level)),
        GameModeType.LiveOps => OfEvent(),
        GameModeType.TodaysGoals => (Text("um_tg_secret_level"), Text("um_tg_banner_title")),
        GameModeType.Premium => (Text("unique_level_ribbon"), StageOf(level.Index)),
        GameModeType.Replay => (level.IsPremium ? Text("unique_level_ribbon") : Text("content_level", level.Index + 1), StageOf(level.Index)),
        GameModeType.Default => OfLadder(counter.GetSingle(Counters.MainProgress)),
        _ => OfLadder(0),
    };

    private (string, string) OfLadder(int index)
    {
        bool counts = DevicePrefsManager.IsLibraryMode && !ComboHelper.IsEnabled;
        return (counts ? $"{index + 1}/{gameplay.GetUnlockedLevels(gameplay.GetStage(index))}" : Text("content_level", index + 1), StageOf(index));
    }

    private string StageOf(int index) => Text("game_stage", gameplay.GetStage(index));

    /// <summary>The day in the calendar, and which of its levels it is.</summary>
    private string DayOf(Level level) => level is DailyLevel { Date: var date }
        ? $"{Text($"month_{date.Month:00}_day", date.Day)} · {daily.Stage}/{DailyLevelProgress.LevelsCountInDays}"
        : "";

    private (string, string) OfEvent()
    {
        string title = Text("event_gamescrn_title");
        return ProjectContext.GetInstance<ILevelEvent>() is { LocalPrefix.Length: > 0 } running ? (title, Text("game_screen_events_" + running.LocalPrefix).ReplaceLineEndings(" ")) : (title, "");
    }

    private string Text([TextKeys] string key, params object[] values) => string.Format(CultureInfo.InvariantCulture, texts.GetValueByKey(key), values);
}

/// <summary>The live event whose levels are played.</summary>
public interface ILevelEvent
{
    /// <summary>The part of its texts' keys that is its own; empty while there is no event.</summary>
    string LocalPrefix { get; }
}
