namespace Twinsight.LiveOps;

/// <summary>The order of an event's levels and its rewards, as the levels pack has them. The records are named as in its JSON.</summary>
public sealed class LiveOpsSequence
{
    /// <summary>Stage after stage. A level without an id, or with that of another one, could not be won.</summary>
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
    /// <summary>Its stage, from 0.</summary>
    public int S { get; set; }

    /// <summary>Its difficulty.</summary>
    public int D { get; set; }

    /// <summary>What the game's levels have before their underscore that belong to it.</summary>
    public string Id { get; set; } = "";
}

/// <summary>A reward, and when it is given.</summary>
public sealed class LiveOpsSequenceReward
{
    public const string Award = "award";

    /// <summary><see cref="Award"/> for something to look at, else the name of a <see cref="LiveOpsRewardType"/>.</summary>
    public string type { get; set; } = "";

    /// <summary>The number of finished levels at which it is given.</summary>
    public int level { get; set; }

    /// <summary>The award's place in the event's list, which is its grade too; of anything else, how much of it.</summary>
    public int value { get; set; }
}
