namespace Twinsight.Slots;

/// <summary>The player's saved progress in a tournament. The property names are part of the file format.</summary>
public sealed class EventProgress
{
    /// <summary>Whether the player has seen the tournament's screen.</summary>
    public bool VisitedEventScreen { get; set; }

    /// <summary>The points that are not on the leaderboard yet.</summary>
    public int PendingScore { get; set; }

    /// <summary>The player's place when the leaderboard was last opened, from 0; -1 if it never was.</summary>
    public int SeenPlayerRank { get; set; } = -1;

    /// <summary>Whether the start of the tournament was reported to analytics.</summary>
    public bool NewEventSend { get; set; }

    /// <summary>Whether the end of the tournament was reported to analytics.</summary>
    public bool FinishEventSend { get; set; }

    public List<SimpleKeyValue> CustomValues { get; set; } = [];

    public bool IsCustomValue(string key) => CustomValues.Exists(pair => pair.Key == key);

    /// <summary>Reads a custom value; returns false when there is none.</summary>
    public bool GetCustomValue(string key, out string? value)
    {
        var found = CustomValues.Find(pair => pair.Key == key);
        value = found?.Value;
        return found != null;
    }

    /// <summary>Sets a custom value; returns false if it already had this value.</summary>
    public bool SetCustomValue(string key, string value)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        if (CustomValues.Find(pair => pair.Key == key) is not { } known)
        {
            CustomValues.Add(new SimpleKeyValue { Key = key, Value = value });
            return true;
        }
        if (known.Value == value) return false;
        known.Value = value;
        return true;
    }
}

/// <summary>A saved value with its name.</summary>
public sealed class SimpleKeyValue
{
    public string Key { get; set; } = "";

    public string Value { get; set; } = "";
}
