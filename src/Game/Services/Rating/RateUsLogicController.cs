using System.Globalization;

namespace Twinsight.Game;

/// <summary>Decides when to ask the player for a rating: after a number of won levels, but not after losses, a crash or another request.</summary>
public sealed class RateUsLogicController(IDataProvider data, IConfigController config, IQuorUtils utils)
{
    private const string SuccessKey = "rate_showing_count", ImpressionKey = "rate_actual_impression_index", LastShowKey = "rate_last_show_Index";
    private const string FailuresKey = "rate_actual_level_fail_array", TimeKey = "rate_time", RatedKey = "rate_already_rated";

    // The number of losses in the current level, in the last won level, and in the levels before it.
    private int[] _failures = data.GetValue(FailuresKey, new FailedCounter()).Array ?? [];

    public bool AlreadyRated
    {
        get => data.GetValue(RatedKey, 0) == 1;
        set => data.SetValue(RatedKey, value ? 1 : 0);
    }

    /// <summary>The number of won levels.</summary>
    public int SuccessCounter
    {
        get => data.GetValue(SuccessKey, 1) - 1;
        private set => data.SetValue(SuccessKey, value + 1);
    }

    /// <summary>The reasons against asking the player, found in the last check.</summary>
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

    /// <summary>Returns whether to ask the player now, together with the current rules.</summary>
    public RateUsResponse NeedShowRateUs()
    {
        LastFailedReasons.Clear();
        var rules = GetConfigFromNative();
        if (!rules.IsEnabled || AlreadyRated) return new RateUsResponse(rules, false);
        Check(IsTooSoon(ToTimeSpan(utils.SecondsFromLastAnr()), rules.DaysAfterAnr), RateUsAnalytics.RateFailedReason.anr);
        Check(IsTooSoon(ToTimeSpan(utils.SecondsFromLastCrash()), rules.DaysAfterCrash), RateUsAnalytics.RateFailedReason.crash);
        Check(IsTooSoon(GetTimeSinceLastRequest(), rules.DaysAfterRate), RateUsAnalytics.RateFailedReason.days_after_rate);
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
                throw new ArgumentOutOfRangeException(nameof(eventType), eventType, "This type of event is unknown, so it is not counted.");
        }
    }

    /// <summary>Returns the current rules from the remote values.</summary>
    public RateUsConfig GetConfigFromNative()
    {
        var rules = new RateUsConfig
        {
            IsEnabled = RemoteValues.RateUsEnabled.Get(config) > 0,
            Impressions = GetArrayFromString(RemoteValues.RateUsImpression.Get(config)) ?? GetArrayFromString(RemoteValues.RateUsImpression.Default) ?? [],
            Interval = RemoteValues.RateUsInterval.Get(config),
            // With a negative value, the array would have no entry for the last won level.
            PrevLevelCounted = Math.Clamp(RemoteValues.RateUsPrevLevelCounted.Get(config), 0, 1000),
            ActualLevelError = RemoteValues.RateUsActualLevelError.Get(config),
            PrevLevelError = RemoteValues.RateUsPrevLevelError.Get(config),
            DaysAfterRate = RemoteValues.RateUsDaysAfterRate.Get(config),
            DaysAfterCrash = RemoteValues.RateUsDaysAfterCrash.Get(config),
            DaysAfterAnr = RemoteValues.RateUsDaysAfterAnr.Get(config),
            CustomUiForAndroid = RemoteValues.RateUsCustomUi.Get(config),
        };
        if (_failures.Length != rules.PrevLevelCounted + 2)
        {
            Array.Resize(ref _failures, rules.PrevLevelCounted + 2);
            SaveFailures();
        }
        return rules;
    }

    /// <summary>Parses and sorts a comma-separated list of numbers; returns null if the text is not such a list.</summary>
    private static int[]? GetArrayFromString(string text)
    {
        var numbers = new List<int>();
        foreach (string part in text.Split(','))
        {
            if (int.TryParse(part, CultureInfo.InvariantCulture, out int number)) numbers.Add(number);
            else return null;
        }
        return [.. numbers.Order()];
    }

    private static TimeSpan? ToTimeSpan(long seconds) => seconds > 0 ? TimeSpan.FromSeconds(seconds) : null;

    private static bool IsTooSoon(TimeSpan? since, int days) => days > 0 && since?.TotalDays < days;

    private bool IsPlanned(RateUsConfig rules) => ActualImpressionIndex < rules.Impressions.Count
        ? SuccessCounter >= rules.Impressions[ActualImpressionIndex]
        : SuccessCounter - LastShowSuccess >= rules.Interval;

    private TimeSpan? GetTimeSinceLastRequest() => SavedDates.Read(data.GetValue(TimeKey, "")) is { Ticks: > 0 } time ? DateHelper.Now - time : null;

    private void SaveTime() => data.SetValue(TimeKey, DateHelper.Now.ToBinary().ToString(CultureInfo.InvariantCulture));

    private void SaveFailures() => data.SetValue(FailuresKey, new FailedCounter { Array = _failures });

    /// <summary>The format in which the losses are saved.</summary>
    private sealed class FailedCounter
    {
        public int[]? Array { get; init; }
    }
}

/// <summary>The current rules, and whether to ask the player now.</summary>
public sealed record RateUsResponse(RateUsConfig Config, bool Result);

/// <summary>The events that influence when the player is asked for a rating.</summary>
public enum RateEventType
{
    Success,
    Failure,
    ShowingRateUs,
    /// <summary>Another part of the game has asked the player.</summary>
    ShowingRateUsWithoutModule,
}
