using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Everything that the player was ever given in live events, as it is saved.</summary>
public sealed class LiveOpsEventData
{
    public const string Key = "twinsight_liveops_events_data";

    /// <summary>By the events' numbers.</summary>
    public Dictionary<int, List<LiveOpsRewardItemData>> EventsData { get; set; } = [];
}

/// <summary>Something that the player was given in a live event.</summary>
public sealed class LiveOpsRewardItemData
{
    public LiveOpsRewardItem Item { get; set; } = new();

    /// <summary>When that was: <see cref="DateTime.ToBinary"/> as a text.</summary>
    public string EventTime { get; set; } = "";
}
