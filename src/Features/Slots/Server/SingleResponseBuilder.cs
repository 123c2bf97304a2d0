using System.Text.Json;

namespace Twinsight.Slots;

/// <summary>Parses the server's answers, and rejects those that contradict the known data.</summary>
internal sealed class SingleResponseBuilder(IJsonProvider jsonProvider)
{
    /// <param name="known">The last accepted answer.</param>
    /// <returns>Null if the answer can't be used.</returns>
    public BackendSingleResponse? BuildResponseData(string text, BackendSingleResponse? known)
    {
        if (text.Length == 0) return null;
        try
        {
            return jsonProvider.FromJson<BackendSingleResponse>(text) is { } response
                && (known == null ? IsValidFirstResponse(response) : IsValidResponse(response, known)) ? response : null;
        }
        catch (JsonException e)
        {
            Log.Info($"The tournament server's answer isn't valid JSON; it is ignored. {e.Message}");
            return null;
        }
    }

    internal static bool IsValidFirstResponse(BackendSingleResponse response) =>
        !string.IsNullOrEmpty(response.username) && IsValidAchievements(response.achievements)
        && response.slot_active is null or { IsValid: true, info: not null } && response.slot_result is null or { IsValid: true, info: not null };

    internal static bool IsValidResponse(BackendSingleResponse response, BackendSingleResponse known)
    {
        string? uuid = known.slot_active?.uuid;
        if (!IsValidAchievements(response.achievements)) return false;
        if (response.slot_result is { } result && !response.IsForceKill && !(result.IsValid && result.uuid == uuid)) return false;
        if (response.slot_active is not { } active) return true;
        // Another tournament may replace the known one only after a result. It must come with its details, because nothing is known about it.
        bool isKnown = active.uuid == uuid;
        return active.IsValid && (isKnown || active.info != null) && (isKnown || uuid == null || response.IsFinished);
    }

    private static bool IsValidAchievements(AchievementResponse[]? achievements) =>
        achievements == null || Array.TrueForAll(achievements, medal => medal is { IsValid: true });
}
