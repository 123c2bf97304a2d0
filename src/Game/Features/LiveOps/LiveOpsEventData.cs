using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Everything that the player ever got in events.</summary>
public sealed class LiveOpsEventData
{
    public const string Key = "twinsight_liveops_events_data";

    /// <summary>By the events' numbers.</summary>
    public Dictionary<int, List<LiveOpsRewardItemData>> EventsData { get; set; } = [];
}

/// <summary>One reward, and when it was given.</summary>
/// <param name="EventTime">The number of <see cref="DateTime.ToBinary"/> as text.</param>
public sealed record LiveOpsRewardItemData(LiveOpsRewardItem Item, string EventTime);
