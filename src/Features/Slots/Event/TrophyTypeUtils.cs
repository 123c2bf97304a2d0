using Quorvane.Extensions;

namespace Twinsight.Slots;

/// <summary>The medals of a tournament.</summary>
public enum TrophyType { None, Gold, Silver, Bronze, Copper }

/// <summary>A medal that the player has won.</summary>
/// <param name="id">The id of the medal in the trophy cabinet.</param>
/// <param name="qgas_id">The id of the medal's picture on the asset server; empty for the default picture.</param>
/// <param name="claimed_date">When the player received the medal, in local time.</param>
public sealed record AchievementInfo(string id, string qgas_id, TrophyType medal, DateTime claimed_date)
{
    /// <summary>The id of the medal's picture on the asset server; null when there is none.</summary>
    public string? ResourceId => TrophyTypeUtils.GetMedalResourceId(qgas_id, medal);

    internal static AchievementInfo Create(AchievementResponse response) => new(response.trophy ?? "", response.qgas ?? "",
        TrophyTypeUtils.ParseTrophyType(response.medal), DateTimeOffset.FromUnixTimeSeconds(response.claimed_at).LocalDateTime);
}

/// <summary>Parses the server's names of medals, and converts medals to awards.</summary>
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

    /// <summary>Returns the id of a medal's picture on the asset server: its own, or the default one for its metal.</summary>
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
