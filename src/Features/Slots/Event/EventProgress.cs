namespace Twinsight.Slots;

/// <summary>What the player has done in one tournament. It is saved under these names.</summary>
public sealed class EventProgress
{
    /// <summary>Whether the player has seen the tournament's screen.</summary>
    public bool VisitedEventScreen { get; set; }

    /// <summary>Points that the leaderboard does not show yet.</summary>
    public int PendingScore { get; set; }

    /// <summary>The player's place when the leaderboard was last looked at, counting from 0; -1 before that.</summary>
    public int SeenPlayerRank { get; set; } = -1;

    /// <summary>Whether the statistics know of the beginning.</summary>
    public bool NewEventSend { get; set; }

    /// <summary>Whether they know of the end.</summary>
    public bool FinishEventSend { get; set; }

    public List<SimpleKeyValue> CustomValues { get; set; } = [];

    public bool IsCustomValue(string key) => CustomValues.Exists(pair => pair.Key == key);

    /// <summary>Whether there is a value of that name.</summary>
    public bool GetCustomValue(string key, out string? value)
    {
        var found = CustomValues.Find(pair => pair.Key == key);
        value = found?.Value;
        return found != null;
    }

    /// <summary>False when it has that value already.</summary>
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

/// <summary>A value that is saved under a name.</summary>
public sealed class SimpleKeyValue
{
    public string Key { get; set; } = "";

    public string Value { get; set; } = "";
}
