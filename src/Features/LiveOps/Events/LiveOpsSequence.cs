namespace Twinsight.LiveOps;

/// <summary>The levels and rewards of an event, as defined in its levels pack. The properties are named as in the pack's JSON.</summary>
public sealed class LiveOpsSequence
{
    /// <summary>The levels, sorted by stage. Levels without an id and duplicates are removed, because they could never be completed.</summary>
    public List<LiveOpsSequenceLevel>? Levels
    {
        get;
        set => field = value?.FindAll(static level => level.Id.Length > 0)
            .DistinctBy(static level => level.Id).OrderBy(static level => level.S).ToList();
    }

    public List<LiveOpsSequenceReward>? Rewards { get; set => field = value?.FindAll(static reward => reward.type.Length > 0); }
}

/// <summary>A level of an event.</summary>
public sealed class LiveOpsSequenceLevel
{
    /// <summary>The stage, from 0.</summary>
    public int S { get; set; }

    /// <summary>The difficulty.</summary>
    public int D { get; set; }

    /// <summary>The id that the level's parts share: the ids of the game's levels up to the underscore.</summary>
    public string Id { get; set; } = "";
}

/// <summary>A reward, and when the player receives it.</summary>
public sealed class LiveOpsSequenceReward
{
    public const string Award = "award";

    /// <summary><see cref="Award"/> for an award with a picture, otherwise the name of a <see cref="LiveOpsRewardType"/>.</summary>
    public string type { get; set; } = "";

    /// <summary>The number of completed levels at which the player receives the reward.</summary>
    public int level { get; set; }

    /// <summary>For an award, its index in the event's list, which also gives its quality; otherwise the amount.</summary>
    public int value { get; set; }
}
