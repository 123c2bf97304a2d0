using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>One condition for taking part in an event.</summary>
public sealed class LiveOpsCondition
{
    public LiveOpsCondition(string key, string? value)
    {
        if (!Enum.TryParse(key, out LiveOpsConditionType type) || type.ToString() != key)
        {
            Log.Error($"Can't parse condition: {key}");
            return;
        }
        (ConditionType, Value) = (type, value);
        IsReal = type != LiveOpsConditionType.None && value is not (null or "" or "0") && !value.Equals("false", StringComparison.OrdinalIgnoreCase);
    }

    public LiveOpsConditionType ConditionType { get; }

    public string? Value { get; }

    /// <summary>Whether the condition has an effect; false for values such as 0 levels.</summary>
    public bool IsReal { get; }

    /// <summary>Writes the condition to <paramref name="meta"/>; returns false when its value is invalid.</summary>
    internal bool TryWriteTo(LiveopsEventConditionsMeta meta)
    {
        if (ConditionType == LiveOpsConditionType.start_date) meta.start_date = Value;
        if (ConditionType is LiveOpsConditionType.None or LiveOpsConditionType.start_date) return true;
        if (ConditionType == LiveOpsConditionType.after_completing_tutorial)
        {
            bool isFlag = bool.TryParse(Value, out bool flag);
            meta.after_completing_tutorial = flag;
            return isFlag;
        }
        bool isNumber = int.TryParse(Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number);
        switch (ConditionType)
        {
            case LiveOpsConditionType.max_days_after_install: meta.max_days_after_install = number; break;
            case LiveOpsConditionType.max_sessions_after_install: meta.max_sessions_after_install = number; break;
            case LiveOpsConditionType.days_since_install: meta.days_since_install = number; break;
            case LiveOpsConditionType.sessions_since_install: meta.sessions_since_install = number; break;
            case LiveOpsConditionType.levels_need: meta.levels_need = number; break;
        }
        return isNumber;
    }
}

/// <summary>The types of conditions, named as on the server. The event with the highest condition type comes first.</summary>
public enum LiveOpsConditionType
{
    /// <summary>A type that this version of the program doesn't know.</summary>
    None = 0,
    max_days_after_install = 1,
    max_sessions_after_install = 2,
    start_date = 20,
    days_since_install = 30,
    sessions_since_install = 40,
    levels_need = 50,
    after_completing_tutorial = 60,
}

/// <summary>The conditions of an event. In saved progress, the player's current values for them.</summary>
public sealed class LiveopsEventConditionsMeta
{
    // Dates close to the limits of DateTime are mistakes, and calculations with them would fail.
    private static readonly DateTime LastDate = DateTime.MaxValue.AddYears(-200);

    public string? start_date { get; set; }

    public int days_since_install { get; set; }

    public int max_days_after_install { get; set; }

    public int sessions_since_install { get; set; }

    public int max_sessions_after_install { get; set; }

    public int levels_need { get; set; }

    public bool after_completing_tutorial { get; set; }

    /// <summary>Reads the start date; returns false when it is missing or invalid.</summary>
    /// <param name="date">The start date in local time.</param>
    public bool GetStartDate(out DateTime date)
    {
        date = default;
        if (string.IsNullOrEmpty(start_date)) return false;
        if (TryParseDate(start_date, out date)) return true;
        Log.Error($"[liveops] Can't parse start_date: {start_date}");
        return false;
    }

    internal static bool TryParseDate(string? text, out DateTime date)
    {
        if (LiveOpsUtils.TryParseVersion(text, out date))
        {
            date = date.ToLocalTime();
            return IsPossible(date);
        }
        return DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.None, out date) && IsPossible(date);
    }

    private static bool IsPossible(DateTime date) => date > DateTime.UnixEpoch && date < LastDate;
}
