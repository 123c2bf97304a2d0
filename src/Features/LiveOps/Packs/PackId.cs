using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>Identifies a pack and its file.</summary>
public readonly record struct PackId(LiveOpsResourceType Type, int Id)
{
    /// <summary>The path relative to the events' folder.</summary>
    public string FileName => Type is LiveOpsResourceType.CustomReward or LiveOpsResourceType.LevelsPack ? $"{this}.qvr" : ToString();

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Type}/{Id}");
}

/// <summary>The types of packs.</summary>
public enum LiveOpsResourceType
{
    /// <summary>The look of an event's screens.</summary>
    ResourcePack = 0,
    CustomReward = 1,
    LevelsPack = 2,
    Localization = 3,
    /// <summary>The content of the event's banner in the menu.</summary>
    Banner = 4,
}
