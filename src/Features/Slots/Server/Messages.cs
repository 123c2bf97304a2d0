using System.Text.Json.Serialization;

namespace Twinsight.Slots;

/// <summary>What the server says about the player's tournaments. The last accepted answer is also saved under these names.</summary>
public sealed record BackendSingleResponse
{
    /// <summary>What others call the player.</summary>
    public string? username { get; init; }

    /// <summary>The tournament that is coming or running.</summary>
    public EventResponse? slot_active { get; init; }

    /// <summary>The final state of one that has ended.</summary>
    public EventResponse? slot_result { get; init; }

    /// <summary>Medals that the player has won.</summary>
    public AchievementResponse[]? achievements { get; init; }

    /// <summary>Whether the server has just said so; false for what is only remembered.</summary>
    [JsonIgnore]
    public bool IsUpdatedFromServer { get; init; }

    [JsonIgnore]
    public bool IsFinished => slot_result != null;

    /// <summary>What the player is to see first.</summary>
    [JsonIgnore]
    public EventResponse? Actual => slot_result ?? slot_active;

    /// <summary>Whether the server has given the tournament up.</summary>
    [JsonIgnore]
    public bool IsForceKill => slot_result?.status == Constants.ForceKillStatus;
}

/// <summary>One tournament.</summary>
public sealed record EventResponse
{
    public string uuid { get; init; } = "";

    public string status { get; init; } = "";

    public int games_left { get; init; }

    public int timezone { get; init; }

    public int score_group { get; init; }

    /// <summary>Comes with every new tournament, and may be left out later.</summary>
    public EventInfoResponse? info { get; init; }

    /// <summary>The leaderboard; null when it is not told this time.</summary>
    public EventLeaderboardResponse[]? scores { get; init; }

    /// <summary>The medal for this tournament, if the player has won one.</summary>
    public AchievementResponse[]? achievements { get; init; }

    [JsonIgnore]
    public bool IsValid => uuid.Length > 0 && timezone is >= -12 and <= 12 && info is not { IsValid: false }
        && (scores == null || (Array.TrueForAll(scores, row => row is { IsValid: true }) && Array.Exists(scores, row => row.p)));
}

/// <summary>What a tournament is called, when it takes place, and what can be won. Times are Unix seconds of the server's clock.</summary>
public sealed record EventInfoResponse
{
    public string name { get; init; } = "";

    public string qgas { get; init; } = "";

    /// <summary>Whether it takes place unseen.</summary>
    public bool is_silent { get; init; }

    public long start_time { get; init; }

    public long end_time { get; init; }

    public EventTrophyResponse[]? trophies { get; init; }

    [JsonIgnore]
    public bool IsValid => name.Length > 0 && start_time > 0 && start_time < end_time && TimeStampController.IsDate(end_time)
        && trophies != null && Array.TrueForAll(trophies, trophy => trophy is { max_place: > 0 } && TrophyTypeUtils.IsTrophyTypeValid(trophy.medal));
}

/// <summary>A medal that can be won.</summary>
/// <param name="qgas">What the asset server knows its picture by; may be empty.</param>
/// <param name="max_place">The last place, counting from 1, that still gets it.</param>
public sealed record EventTrophyResponse(string? qgas, string? medal, int max_place);

/// <summary>A row of the leaderboard.</summary>
/// <param name="u">What the player is called.</param>
/// <param name="p">Whether it is the player of this game.</param>
/// <param name="ts">The points.</param>
/// <param name="tt">Of equal points, the smaller number comes first.</param>
public sealed record EventLeaderboardResponse(string? u, bool p, int ts, long tt)
{
    [JsonIgnore]
    public bool IsValid => !string.IsNullOrEmpty(u) && ts >= 0 && tt >= 0;
}

/// <summary>A medal that the player has won.</summary>
/// <param name="trophy">Its id, by which the trophy cabinet knows it.</param>
/// <param name="qgas">What the asset server knows its picture by; may be empty.</param>
/// <param name="is_silent">Whether nothing is made of it.</param>
public sealed record AchievementResponse(string? trophy, string? qgas, string? medal, bool is_silent, long claimed_at)
{
    [JsonIgnore]
    public bool IsValid => !string.IsNullOrEmpty(trophy) && TimeStampController.IsDate(claimed_at) && TrophyTypeUtils.IsTrophyTypeValid(medal);
}

/// <summary>What one pull has brought, as the server is told.</summary>
/// <param name="time">When it was, in Unix seconds of the server's clock.</param>
public sealed record EventGameRequest(long time, int score)
{
    [JsonIgnore]
    public bool IsValid => time > 0 && score >= 0;
}

/// <summary>What the server is told: whatever has changed since it last answered.</summary>
internal sealed record SlotRequest
{
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? username { get; init; }

    /// <summary>How many whole hours the player's clock is ahead of UTC.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? timezone { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? score_group { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public EventGameRequest[]? games { get; init; }

    [JsonIgnore]
    public bool IsEmpty => this == new SlotRequest();
}

/// <summary>Why the server is asked; it is told the name.</summary>
public enum RequestReason
{
    /// <summary>The time has come; this name is not sent.</summary>
    empty,
    /// <summary>The player looks at the tournament.</summary>
    click,
    /// <summary>There was a pull.</summary>
    game,
    /// <summary>A session begins, or what is remembered must be refreshed.</summary>
    session,
}
