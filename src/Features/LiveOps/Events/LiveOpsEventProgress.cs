using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>The saved progress of an event, except for its levels.</summary>
public sealed class LiveOpsEventProgress
{
    /// <summary>The keys of <see cref="CustomValues"/>.</summary>
    public const string Tutorial = "Tutorial", Finished = "Finished", GeScreen = "GeScreen", HasDoneLevels = "HasDoneLevels", LastLevel = "LastLevel",
        StartEvent = "StartEvent", BannerShown = "BannerShowed", WasInitialized = "WasInitialized";

    public string EventId { get; set; } = "";

    public LiveOpsEventState State { get; set; }

    /// <summary>The conditions for taking part in the event.</summary>
    public LiveopsEventConditionsMeta? Target { get; set; }

    /// <summary>The player's current values for the conditions in <see cref="Target"/>.</summary>
    public LiveopsEventConditionsMeta Current { get; set; } = new();

    /// <summary>The number of completed stages.</summary>
    public int EventStage { get; set; }

    public long StartTimeLong { get; set; }

    /// <summary>The end of the event for players who have not won it.</summary>
    public long FinishTimeLong { get; set; }

    /// <summary>The time at which the event ended for this player.</summary>
    public long ActualFinishTimeLong { get; set; }

    /// <summary>Named flags, most of them without a value.</summary>
    public List<LiveOpsProgressKeyValue> CustomValues { get; set; } = [];

    /// <summary>The rewards that the player has received but not seen yet; null when there are none.</summary>
    public List<LiveOpsRewardItem>? NotVisitedReward { get; set; }

    /// <summary>The player's first steps that were reported to analytics.</summary>
    public List<string> CompletedOnBoardingSteps { get; set; } = [];

    /// <summary>The player's segment, which selects one of the event's level sequences.</summary>
    public int Segment { get; set; }

    /// <summary>Whether the player has started the event, whatever its result.</summary>
    internal bool WasStarted => State is LiveOpsEventState.Started or LiveOpsEventState.Lost or LiveOpsEventState.Won;

    public static LiveOpsEventProgress GetStartProgress(LiveOpsEventConfig config) =>
        new() { EventId = config.id.ToString(CultureInfo.InvariantCulture), Target = config.GetConditionsMeta() };

    public bool IsCustomValue(string key) => CustomValues.Exists(value => value.Key == key);

    public bool GetCustomValue(string key, out string? value)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        var found = CustomValues.Find(entry => entry.Key == key);
        value = found?.Value;
        return found != null;
    }

    /// <summary>Sets a custom value; returns false if it already had this value.</summary>
    public bool SetCustomValue(string key, string? value)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        var found = CustomValues.Find(entry => entry.Key == key);
        if (found == null) CustomValues.Add(new LiveOpsProgressKeyValue { Key = key, Value = value });
        else if (found.Value == value) return false;
        else found.Value = value;
        return true;
    }

    /// <summary>Whether the progress of another device can be merged into this one.</summary>
    public bool IsNeedToMerge(LiveOpsEventProgress? syncProgress) =>
        syncProgress != null && (State < LiveOpsEventState.Started || Segment == syncProgress.Segment);

    /// <summary>Takes over all values in which another device is further ahead; returns whether anything changed.</summary>
    public bool Merge(LiveOpsEventProgress? syncProgress)
    {
        if (syncProgress == null) return false;
        bool isChanged = false;
        // An event that the player has started or won here counts, even if it was missed on the other device.
        bool isMissedOnlyThere = syncProgress.State == LiveOpsEventState.Missed && WasStarted;
        // If the other device's clock is ahead, its times must not extend the event here or bring back one that is over.
        bool isTimeKept = State >= LiveOpsEventState.Started && WrongClockRecovery.IsInFuture(syncProgress.StartTimeLong);
        if (syncProgress.State > State && !isMissedOnlyThere) (State, isChanged) = (syncProgress.State, true);
        if (syncProgress.Segment != Segment) (Segment, isChanged) = (syncProgress.Segment, true);
        foreach (var value in syncProgress.CustomValues)
        {
            if (IsCustomValue(value.Key)) continue;
            CustomValues.Add(new LiveOpsProgressKeyValue { Key = value.Key, Value = value.Value });
            isChanged = true;
        }
        if (syncProgress.StartTimeLong > StartTimeLong && !isTimeKept) (StartTimeLong, isChanged) = (syncProgress.StartTimeLong, true);
        if (syncProgress.EventStage > EventStage) (EventStage, NotVisitedReward, isChanged) = (syncProgress.EventStage, syncProgress.NotVisitedReward, true);
        if (syncProgress.FinishTimeLong > FinishTimeLong && !isTimeKept) (FinishTimeLong, isChanged) = (syncProgress.FinishTimeLong, true);
        if (syncProgress.CompletedOnBoardingSteps.Count > CompletedOnBoardingSteps.Count)
            (CompletedOnBoardingSteps, isChanged) = ([.. syncProgress.CompletedOnBoardingSteps], true);
        return isChanged;
    }
}

/// <summary>A named value in the progress of an event.</summary>
public sealed class LiveOpsProgressKeyValue
{
    public string Key { get; set; } = "";

    public string? Value { get; set; }
}

/// <summary>The state of an event for the player. The event is over in all states above <see cref="Started"/>.</summary>
public enum LiveOpsEventState
{
    Idle = 0,
    Started = 20,
    /// <summary>The time ended before all levels were completed.</summary>
    Lost = 30,
    Won = 40,
    /// <summary>The time ended before the player had completed a level.</summary>
    Missed = 50,
}

/// <summary>The player's first steps in an event, as they are named in analytics.</summary>
public static class OnBoardingStep
{
    public const string Banner = "1", GeScreen = "2", Tutorial = "3", TutorialPrefix = "3.", GameStart = "4", GameFinish = "5", GeScreenAgain = "6";

    public const int TotalSteps = 6;
}
