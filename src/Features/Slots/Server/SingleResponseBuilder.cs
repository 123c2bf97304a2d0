using System.Text.Json;

namespace Twinsight.Slots;

/// <summary>Reads the server's answers, and refuses those that make no sense after what is known.</summary>
internal sealed class SingleResponseBuilder(IJsonProvider jsonProvider)
{
    /// <param name="known">The last answer that was accepted.</param>
    /// <returns>Null for an answer that can't be used.</returns>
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
            Log.Info($"The tournament's server sent no JSON; what is known stays. {e.Message}");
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
        // Only after a result may another tournament take the place of the known one. Nothing is known of it yet, so it has to say what it is.
        bool isKnown = active.uuid == uuid;
        return active.IsValid && (isKnown || active.info != null) && (isKnown || uuid == null || response.IsFinished);
    }

    private static bool IsValidAchievements(AchievementResponse[]? achievements) =>
        achievements == null || Array.TrueForAll(achievements, medal => medal is { IsValid: true });
}
