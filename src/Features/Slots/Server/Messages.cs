using System.Text.Json.Serialization;

namespace Twinsight.Slots;

/// <summary>The server's answer about the player's tournaments. The last accepted answer is also saved in this format.</summary>
public sealed record BackendSingleResponse
{
    /// <summary>The player's name, as others see it.</summary>
    public string? username { get; init; }

    /// <summary>The upcoming or running tournament.</summary>
    public EventResponse? slot_active { get; init; }

    /// <summary>The final state of a tournament that has ended.</summary>
    public EventResponse? slot_result { get; init; }

    /// <summary>The medals that the player has won.</summary>
    public AchievementResponse[]? achievements { get; init; }

    /// <summary>Whether the answer has just been received; false for saved data.</summary>
    [JsonIgnore]
    public bool IsUpdatedFromServer { get; init; }

    [JsonIgnore]
    public bool IsFinished => slot_result != null;

    /// <summary>The tournament to show first: the one that has ended, otherwise the active one.</summary>
    [JsonIgnore]
    public EventResponse? Actual => slot_result ?? slot_active;

    /// <summary>Whether the server has cancelled the tournament.</summary>
    [JsonIgnore]
    public bool IsForceKill => slot_result?.status == Constants.ForceKillStatus;
}

/// <summary>A tournament.</summary>
public sealed record EventResponse
{
    public string uuid { get; init; } = "";

    public string status { get; init; } = "";

    public int games_left { get; init; }

    public int timezone { get; init; }

    public int score_group { get; init; }

    /// <summary>Sent with each new tournament. May be missing in later answers.</summary>
    public EventInfoResponse? info { get; init; }

    /// <summary>The leaderboard; null if the answer doesn't contain it.</summary>
    public EventLeaderboardResponse[]? scores { get; init; }

    /// <summary>The medal for this tournament, if the player has won one.</summary>
    public AchievementResponse[]? achievements { get; init; }

    [JsonIgnore]
    public bool IsValid => uuid.Length > 0 && timezone is >= -12 and <= 12 && info is not { IsValid: false }
        && (scores == null || (Array.TrueForAll(scores, row => row is { IsValid: true }) && Array.Exists(scores, row => row.p)));
}

/// <summary>The name of a tournament, its time and its medals. Times are in Unix seconds, by the server's clock.</summary>
public sealed record EventInfoResponse
{
    public string name { get; init; } = "";

    public string qgas { get; init; } = "";

    /// <summary>Whether the tournament is hidden from players.</summary>
    public bool is_silent { get; init; }

    public long start_time { get; init; }

    public long end_time { get; init; }

    public EventTrophyResponse[]? trophies { get; init; }

    [JsonIgnore]
    public bool IsValid => name.Length > 0 && start_time > 0 && start_time < end_time && TimeStampController.IsValidDate(end_time)
        && trophies != null && Array.TrueForAll(trophies, trophy => trophy is { max_place: > 0 } && TrophyTypeUtils.IsTrophyTypeValid(trophy.medal));
}

/// <summary>A medal that can be won.</summary>
/// <param name="qgas">The id of the medal's picture on the asset server; may be empty.</param>
/// <param name="max_place">The last place that wins the medal, from 1.</param>
public sealed record EventTrophyResponse(string? qgas, string? medal, int max_place);

/// <summary>A row of the leaderboard.</summary>
/// <param name="u">The player's name.</param>
/// <param name="p">Whether this is the player of this game.</param>
/// <param name="ts">The points.</param>
/// <param name="tt">The order of players with equal points: the smaller number comes first.</param>
public sealed record EventLeaderboardResponse(string? u, bool p, int ts, long tt)
{
    [JsonIgnore]
    public bool IsValid => !string.IsNullOrEmpty(u) && ts >= 0 && tt >= 0;
}

/// <summary>A medal that the player has won.</summary>
/// <param name="trophy">The id of the medal in the trophy cabinet.</param>
/// <param name="qgas">The id of the medal's picture on the asset server; may be empty.</param>
/// <param name="is_silent">Whether the game ignores the medal.</param>
public sealed record AchievementResponse(string? trophy, string? qgas, string? medal, bool is_silent, long claimed_at)
{
    [JsonIgnore]
    public bool IsValid => !string.IsNullOrEmpty(trophy) && TimeStampController.IsValidDate(claimed_at) && TrophyTypeUtils.IsTrophyTypeValid(medal);
}

/// <summary>The result of a spin, as sent to the server.</summary>
/// <param name="time">The time of the spin in Unix seconds, by the server's clock.</param>
public sealed record EventGameRequest(long time, int score)
{
    [JsonIgnore]
    public bool IsValid => time > 0 && score >= 0;
}

/// <summary>The content of a request: everything that has changed since the server's last answer.</summary>
internal sealed record SlotRequest
{
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? username { get; init; }

    /// <summary>By how many whole hours the local time is ahead of UTC.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? timezone { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? score_group { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public EventGameRequest[]? games { get; init; }

    [JsonIgnore]
    public bool IsEmpty => this == new SlotRequest();
}

/// <summary>The reason for a request. The name is sent to the server.</summary>
public enum RequestReason
{
    /// <summary>The scheduled time has come. This name is not sent.</summary>
    empty,
    /// <summary>The player has opened the tournament.</summary>
    click,
    /// <summary>The player has spun the reels.</summary>
    game,
    /// <summary>A session has started, or saved data must be refreshed.</summary>
    session,
}
