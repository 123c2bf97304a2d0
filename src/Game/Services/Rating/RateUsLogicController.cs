using System.Globalization;

namespace Twinsight.Game;

/// <summary>Decides when the player is asked for a rating: after some won levels, but not after losses, a crash or another question.</summary>
public sealed class RateUsLogicController(IDataProvider data, IConfigController config, IQuorUtils utils, RateUsConfig defaults)
{
    // What was counted so far is stored under these names.
    private const string SuccessKey = "rate_showing_count", ImpressionKey = "rate_actual_impression_index", LastShowKey = "rate_last_show_Index";
    private const string FailuresKey = "rate_actual_level_fail_array", TimeKey = "rate_time", RatedKey = "rate_already_rated";

    // Of the level that is played, of the one won last, and of those before it.
    private int[] _failures = data.GetValue(FailuresKey, new FailedCounter()).Array ?? [];

    public bool AlreadyRated
    {
        get => data.GetValue(RatedKey, 0) == 1;
        set => data.SetValue(RatedKey, value ? 1 : 0);
    }

    /// <summary>How many levels were won.</summary>
    public int SuccessCounter
    {
        get => data.GetValue(SuccessKey, 1) - 1;
        private set => data.SetValue(SuccessKey, value + 1);
    }

    /// <summary>What spoke against the last question that was due.</summary>
    public List<RateUsAnalytics.RateFailedReason> LastFailedReasons { get; } = [];

    private int ActualImpressionIndex
    {
        get => data.GetValue(ImpressionKey, 0);
        set => data.SetValue(ImpressionKey, value);
    }

    private int LastShowSuccess
    {
        get => data.GetValue(LastShowKey, 0);
        set => data.SetValue(LastShowKey, value);
    }

    /// <summary>Whether the player is to be asked now, and by which rules.</summary>
    public RateUsResponse NeedShowRateUs()
    {
        LastFailedReasons.Clear();
        var rules = GetConfigFromNative();
        if (!rules.IsEnabled || AlreadyRated) return new RateUsResponse(rules, false);
        Check(IsQuiet(Since(utils.SecondsFromLastAnr()), rules.DaysAfterAnr), RateUsAnalytics.RateFailedReason.anr);
        Check(IsQuiet(Since(utils.SecondsFromLastCrash()), rules.DaysAfterCrash), RateUsAnalytics.RateFailedReason.crash);
        Check(IsQuiet(SinceLastQuestion(), rules.DaysAfterRate), RateUsAnalytics.RateFailedReason.days_after_rate);
        Check(rules.ActualLevelError >= 0 && _failures[1] > rules.ActualLevelError, RateUsAnalytics.RateFailedReason.level_failed);
        Check(rules.PrevLevelError >= 0 && _failures.Skip(2).Sum() > rules.PrevLevelError, RateUsAnalytics.RateFailedReason.previous_level_failed);
        return new RateUsResponse(rules, LastFailedReasons.Count == 0 && IsPlanned(rules));

        void Check(bool fails, RateUsAnalytics.RateFailedReason reason)
        {
            if (fails) LastFailedReasons.Add(reason);
        }
    }

    public void RegisterEvent(RateEventType eventType)
    {
        var rules = GetConfigFromNative();
        switch (eventType)
        {
            case RateEventType.Success:
                SuccessCounter++;
                Array.Copy(_failures, 0, _failures, 1, _failures.Length - 1);
                _failures[0] = 0;
                SaveFailures();
                break;
            case RateEventType.Failure:
                _failures[0]++;
                SaveFailures();
                break;
            case RateEventType.ShowingRateUs when IsPlanned(rules):
                if (ActualImpressionIndex < rules.Impressions.Count) ActualImpressionIndex++;
                LastShowSuccess = SuccessCounter;
                SaveTime();
                break;
            case RateEventType.ShowingRateUs:
                break;
            case RateEventType.ShowingRateUsWithoutModule:
                SaveTime();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(eventType), eventType, "Nothing is known about this event, so it is not counted.");
        }
    }

    /// <summary>The rules as the remote parameters have them now.</summary>
    public RateUsConfig GetConfigFromNative()
    {
        var rules = new RateUsConfig
        {
            IsEnabled = config.GetConfigValue("rate_us_enabled", 1) > 0,
            Impressions = GetArrayFromString(config.GetConfigValue("rate_us_impression", ""), defaults.Impressions),
            Interval = config.GetConfigValue("rate_us_interval", defaults.Interval),
            // Below 0 there would be no place left for the level that was won last.
            PrevLevelCounted = Math.Clamp(config.GetConfigValue("rate_us_prev_level_counted", defaults.PrevLevelCounted), 0, 1000),
            ActualLevelError = config.GetConfigValue("rate_us_actual_level_error", defaults.ActualLevelError),
            PrevLevelError = config.GetConfigValue("rate_us_prev_level_error", defaults.PrevLevelError),
            DaysAfterRate = config.GetConfigValue("rate_us_days_after_rate", defaults.DaysAfterRate),
            DaysAfterCrash = config.GetConfigValue("rate_us_days_after_crash", defaults.DaysAfterCrash),
            DaysAfterAnr = config.GetConfigValue("rate_us_days_after_anr", defaults.DaysAfterAnr),
            CustomUiForAndroid = config.GetConfigValue("rate_us_custom_ui", defaults.CustomUiForAndroid),
        };
        if (_failures.Length != rules.PrevLevelCounted + 2)
        {
            Array.Resize(ref _failures, rules.PrevLevelCounted + 2);
            SaveFailures();
        }
        return rules;
    }

    /// <summary>Reads numbers with commas between them, lowest first; others in place of a text that is nothing else.</summary>
    private static int[] GetArrayFromString(string text, IReadOnlyList<int> others)
    {
        var numbers = new List<int>();
        foreach (string part in text.Split(','))
        {
            if (int.TryParse(part, CultureInfo.InvariantCulture, out int number)) numbers.Add(number);
            else return [.. others.Order()];
        }
        return [.. numbers.Order()];
    }

    private static TimeSpan? Since(long seconds) => seconds > 0 ? TimeSpan.FromSeconds(seconds) : null;

    private static bool IsQuiet(TimeSpan? since, int days) => days > 0 && since?.TotalDays < days;

    private bool IsPlanned(RateUsConfig rules) => ActualImpressionIndex < rules.Impressions.Count
        ? SuccessCounter >= rules.Impressions[ActualImpressionIndex]
        : SuccessCounter - LastShowSuccess >= rules.Interval;

    private TimeSpan? SinceLastQuestion() => SavedDates.Read(data.GetValue(TimeKey, "")) is { Ticks: > 0 } time ? DateHelper.Now - time : null;

    private void SaveTime() => data.SetValue(TimeKey, DateHelper.Now.ToBinary().ToString(CultureInfo.InvariantCulture));

    private void SaveFailures() => data.SetValue(FailuresKey, new FailedCounter { Array = _failures });

    /// <summary>The form in which the losses are stored.</summary>
    private sealed class FailedCounter
    {
        public int[]? Array { get; init; }
    }
}

/// <summary>The rules of the moment, and whether by them the player is to be asked.</summary>
public sealed record RateUsResponse(RateUsConfig Config, bool Result);

/// <summary>What the rate prompt counts.</summary>
public enum RateEventType
{
    Success,
    Failure,
    ShowingRateUs,
    /// <summary>Somebody else has asked.</summary>
    ShowingRateUsWithoutModule,
}
