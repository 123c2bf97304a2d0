using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.DailyChallenge;

/// <summary>Converts the progress that earlier versions saved, once. The old data is not changed.</summary>
public static class DailyChallengeMigration
{
    private const string StateKey = "DailyChallenge_MigrationState", LaterKey = "dc_progress", OldestKey = "DAILY_PROGRESS",
        OldestReadKey = "DcOldUserRestoreProgress", DamageKey = "DcOldUserRestoreProgressKey";

    // An earlier version lost the progress of its older players on these days.
    private static readonly DateTime FirstLostDay = new(2019, 9, 1), LastLostDay = new(2021, 10, 31);

    /// <summary>Converts the progress of an earlier version, if there is any. Call this before the saved data is read.</summary>
    public static void Migrate(DailyChallengeSettings settings, IDataProvider store)
    {
        if (!store.HasKey<int>(StateKey))
        {
            // If this key exists, the oldest data has already been converted to the later format.
            var oldest = store.HasKey<int>(OldestReadKey) ? null : ReadOldest(store);
            if ((oldest ?? ReadLater(store)) is { } old) store.SetValue(DailyChallengeDataController.Key, ConvertProgress(old, settings));
            store.SetValue(StateKey, 1);
        }
        if (store.HasKey<string>(DamageKey) && store.HasKey<string>(OldestKey)) FixMissingProgress(settings, store);
    }

    /// <summary>Whether data of an earlier version exists, so that the player may have started long ago.</summary>
    internal static bool HasEarlierVersion(IDataProvider store) => store.HasKey<string>(LaterKey) || store.HasKey<string>(OldestKey);

    private static Progress? ReadLater(IDataProvider store) => Read(store, LaterKey, static text =>
    {
        var later = JsonSerializer.Deserialize<LaterStore>(text, JsonFormat.Standard) ?? throw new JsonException("the record is empty");
        return new Progress(later.InstallDate, later.IsTutorialShown,
            [.. (later.Levels ?? []).Where(static day => day.Value != null).Select(static day => (day.Key.DateTime, day.Value!.Progress))]);
    });

    private static Progress? ReadOldest(IDataProvider store) => Read(store, OldestKey, static text =>
    {
        var oldest = JsonSerializer.Deserialize<OldestStore>(text, JsonFormat.Standard) ?? throw new JsonException("the record is empty");
        // A day without a value was completed before progress was recorded.
        return new Progress(oldest.InstallDate, oldest.IsTutorialShown,
            [.. (oldest.Days ?? []).Select(static day => (day.Key.DateTime, day.Value is null or { IsComplete: true } ? 1f : 0))]);
    });

    private static Progress? Read(IDataProvider store, string key, Func<string, Progress> read)
    {
        string text = store.GetValue(key, "");
        if (text.Length == 0) return null;
        try
        {
            return read(text);
        }
        catch (JsonException e)
        {
            Log.Error($"The daily challenge of an earlier version, saved as '{key}', can't be read. It is kept, but the calendar starts without its progress.", e);
            return null;
        }
    }

    private static DailyChallengeCommonData ConvertProgress(Progress old, DailyChallengeSettings settings)
    {
        var record = new DailyChallengeCommonData(old.InstallDate, settings) { IsTutorialShown = old.IsTutorialShown };
        foreach (var (day, progress) in old.Days) record.GetOrAddMonth(day)[day.Day] = Math.Clamp(progress, 0, 1);
        // In earlier versions players could complete days before their install date; keep those months visible.
        if (settings.FirstMonth == null)
            record.SetDates(old.InstallDate, record.GetFirstMonthWithProgress(
                new DateTime(DailyChallengeConstants.EarliestValidYear, 1, 1), settings.FirstMonthFor(old.InstallDate)));
        MarkCompletedMonths(record);
        return record;
    }

    private static void FixMissingProgress(DailyChallengeSettings settings, IDataProvider store)
    {
        var record = DailyChallengeDataController.Load(settings, store);
        for (var day = FirstLostDay; day <= LastLostDay; day = day.AddDays(1)) record.GetOrAddMonth(day)[day.Day] = 1;
        MarkCompletedMonths(record);
        store.SetValue(DailyChallengeDataController.Key, record);
        store.Delete<string>(DamageKey);
    }

    /// <summary>Marks completed months and their cups as received, because the player has already seen them.</summary>
    private static void MarkCompletedMonths(DailyChallengeCommonData record)
    {
        foreach (var month in record.Months.Values) month.IsCompletedMonth = month.IsAwardReceived = month.CheckCompletedMonth();
    }

    private sealed record Progress(DateTime InstallDate, bool IsTutorialShown, IReadOnlyList<(DateTime Day, float Progress)> Days);

    // DateTimeOffset keeps the saved date even if the player is in another time zone now.
    private sealed record LaterStore(
        [property: JsonPropertyName("_installDate")] DateTime InstallDate,
        [property: JsonPropertyName("isTutorialShown")] bool IsTutorialShown,
        [property: JsonPropertyName("_assignedLevels")] Dictionary<DateTimeOffset, LaterDay?>? Levels);

    private sealed record LaterDay([property: JsonPropertyName("_progress")] float Progress);

    private sealed record OldestStore(
        [property: JsonPropertyName("_installDate")] DateTime InstallDate,
        [property: JsonPropertyName("isTutorialShown")] bool IsTutorialShown,
        [property: JsonPropertyName("_openedLevels")] Dictionary<DateTimeOffset, OldestDay?>? Days);

    private sealed record OldestDay(bool IsComplete);
}
