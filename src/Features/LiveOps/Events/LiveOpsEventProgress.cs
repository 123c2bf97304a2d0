using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>What is saved about one event, beside its levels.</summary>
public sealed class LiveOpsEventProgress
{
    /// <summary>Keys of <see cref="CustomValues"/>.</summary>
    public const string Tutorial = "Tutorial", Finished = "Finished", GeScreen = "GeScreen", HasDoneLevels = "HasDoneLevels", LastLevel = "LastLevel",
        StartEvent = "StartEvent", BannerShown = "BannerShowed", WasInitialized = "WasInitialized";

    public string EventId { get; set; } = "";

    public LiveOpsEventState State { get; set; }

    /// <summary>What the event asks of a player.</summary>
    public LiveopsEventConditionsMeta? Target { get; set; }

    /// <summary>How far the player is with that.</summary>
    public LiveopsEventConditionsMeta Current { get; set; } = new();

    /// <summary>How many stages are finished.</summary>
    public int EventStage { get; set; }

    public long StartTimeLong { get; set; }

    /// <summary>When it is over for those who have not won it.</summary>
    public long FinishTimeLong { get; set; }

    /// <summary>When it was over for this player.</summary>
    public long ActualFinishTimeLong { get; set; }

    /// <summary>Named marks, most of them without a value.</summary>
    public List<LiveOpsProgressKeyValue> CustomValues { get; set; } = [];

    /// <summary>Rewards that the player was given and has not seen yet; null when there are none.</summary>
    public List<LiveOpsRewardItem>? NotVisitedReward { get; set; }

    /// <summary>The first steps in the event that were reported.</summary>
    public List<string> CompletedOnBoardingSteps { get; set; } = [];

    /// <summary>Which of the event's rows of levels the player has.</summary>
    public int Segment { get; set; }

    /// <summary>Whether the player has begun it, whatever came of that.</summary>
    internal bool WasBegun => State is LiveOpsEventState.Started or LiveOpsEventState.Lost or LiveOpsEventState.Won;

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

    /// <summary>Whether that changes anything.</summary>
    public bool SetCustomValue(string key, string? value)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        var found = CustomValues.Find(entry => entry.Key == key);
        if (found == null) CustomValues.Add(new LiveOpsProgressKeyValue { Key = key, Value = value });
        else if (found.Value == value) return false;
        else found.Value = value;
        return true;
    }

    /// <summary>Whether the progress of another device can be joined with this one.</summary>
    public bool IsNeedToMerge(LiveOpsEventProgress? syncProgress) =>
        syncProgress != null && (State < LiveOpsEventState.Started || Segment == syncProgress.Segment);

    /// <summary>Takes over where another device is further; whether anything changed.</summary>
    public bool Merge(LiveOpsEventProgress? syncProgress)
    {
        if (syncProgress == null) return false;
        bool isChanged = false;
        // Whoever has begun the event here, or even won it, has not missed it because he did nothing on the other device.
        bool isMissedOnlyThere = syncProgress.State == LiveOpsEventState.Missed && WasBegun;
        // A clock that is ahead there does not make it last for days longer here, nor give back one that is over.
        bool isTimeKept = State >= LiveOpsEventState.Started && WrongClock.IsStillToCome(syncProgress.StartTimeLong);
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

/// <summary>A named mark in an event's progress.</summary>
public sealed class LiveOpsProgressKeyValue
{
    public string Key { get; set; } = "";

    public string? Value { get; set; }
}

/// <summary>Where the player is with an event. What is above <see cref="Started"/> is over.</summary>
public enum LiveOpsEventState
{
    Idle = 0,
    Started = 20,
    /// <summary>The time was over before all levels were done.</summary>
    Lost = 30,
    Won = 40,
    /// <summary>The time was over before the player had done anything.</summary>
    Missed = 50,
}

/// <summary>The first steps of a player in an event, as the statistics name them.</summary>
public static class OnBoardingStep
{
    public const string Banner = "1", GeScreen = "2", Tutorial = "3", TutorialPrefix = "3.", GameStart = "4", GameFinish = "5", GeScreenAgain = "6";

    public const int TotalSteps = 6;
}
