using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>Names a pack, and the file that it is kept in.</summary>
public readonly record struct PackId(LiveOpsResourceType Type, int Id)
{
    /// <summary>Below the events' folder.</summary>
    public string FileName => Type is LiveOpsResourceType.CustomReward or LiveOpsResourceType.LevelsPack ? $"{this}.qvr" : ToString();

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Type}/{Id}");
}

/// <summary>What a pack holds.</summary>
public enum LiveOpsResourceType
{
    /// <summary>Pictures, colours and numbers of an event's screens.</summary>
    ResourcePack = 0,
    CustomReward = 1,
    LevelsPack = 2,
    Localization = 3,
    /// <summary>What the menu shows of the event.</summary>
    Banner = 4,
}
