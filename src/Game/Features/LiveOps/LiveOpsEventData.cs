using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>All rewards that the player has received in live events.</summary>
public sealed class LiveOpsEventData
{
    public const string Key = "twinsight_liveops_events_data";

    /// <summary>The rewards by the id of the event.</summary>
    public Dictionary<int, List<LiveOpsRewardItemData>> EventsData { get; set; } = [];
}

/// <summary>A reward and the time at which the player received it.</summary>
/// <param name="EventTime">The result of <see cref="DateTime.ToBinary"/> as text.</param>
public sealed record LiveOpsRewardItemData(LiveOpsRewardItem Item, string EventTime);
