using Quorvane.Extensions;

namespace Twinsight.Slots;

/// <summary>The medals of a tournament.</summary>
public enum TrophyType { None, Gold, Silver, Bronze, Copper }

/// <summary>A medal that the player has won.</summary>
/// <param name="id">By which the trophy cabinet knows it.</param>
/// <param name="qgas_id">What the asset server knows its picture by; empty for the usual one.</param>
/// <param name="claimed_date">In the player's own time.</param>
public sealed record AchievementInfo(string id, string qgas_id, TrophyType medal, DateTime claimed_date)
{
    /// <summary>What the asset server knows its picture by; null for a medal that has none.</summary>
    public string? ResourceId => TrophyTypeUtils.GetMedalResourceId(qgas_id, medal);

    internal static AchievementInfo Create(AchievementResponse response) => new(response.trophy ?? "", response.qgas ?? "",
        TrophyTypeUtils.ParseTrophyType(response.medal), DateTimeOffset.FromUnixTimeSeconds(response.claimed_at).LocalDateTime);
}

/// <summary>Reads medals from the server's words, and makes awards of them.</summary>
public static class TrophyTypeUtils
{
    public static TrophyType ParseTrophyType(string? medal) => medal switch
    {
        "gold" => TrophyType.Gold,
        "silver" => TrophyType.Silver,
        "bronze" => TrophyType.Bronze,
        "copper" => TrophyType.Copper,
        _ => TrophyType.None,
    };

    public static bool IsTrophyTypeValid(string? medal) => ParseTrophyType(medal) != TrophyType.None;

    /// <summary>What the asset server knows a medal's picture by: its own, or the usual one of its metal.</summary>
    public static string? GetMedalResourceId(string? qgasId, TrophyType medal) => !string.IsNullOrEmpty(qgasId) ? qgasId
        : medal == TrophyType.None ? null
        : "slots_default_" + medal.ToString().ToLowerInvariant();

    internal static AwardEvent CreateAward(AchievementInfo achievement, string resourceId) => new()
    {
        award_type = AwardType.Event,
        id = achievement.id,
        localization_key = Constants.Title,
        received_timestamp = achievement.claimed_date.ToSecondsPrecision(),
        state = AwardState.Accepted,
        EventState = AwardEventState.Collected,
        EventType = AwardEventType.Tournaments,
        resource_id = resourceId,
    };
}
