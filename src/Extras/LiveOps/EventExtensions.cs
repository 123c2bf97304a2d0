using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>Additional queries for the current event and its levels, and custom values saved with any event.</summary>
public static class EventExtensions
{
    extension(LiveOpsController liveOps)
    {
        /// <summary>The server's configuration of the current event; null if there is no event.</summary>
        public LiveOpsEventConfig? CurrentEventConfig => liveOps.CurrentEvent?.Config;

        /// <summary>Whether the current event has no theme of its own.</summary>
        public bool IsUniversalEvent => liveOps.CurrentEventConfig?.is_universal == true;

        /// <summary>The player's segment in the current event, which selects the levels; 0 if there is no event.</summary>
        public int CurrentSegment => liveOps.CurrentEvent?.SegmentId ?? 0;

        /// <summary>The current event's id in analytics; empty if there is no event.</summary>
        public string CurrentEventAnalyticsId => liveOps.CurrentEvent?.AnalyticsId ?? "";
    }

    /// <summary>Returns the saved progress of an event, even after its end; null if nothing is saved.</summary>
    public static LiveOpsEventProgress? GetProgress(this LiveOpsController liveOps, int eventId) =>
        liveOps.CurrentEventId == eventId ? liveOps.CurrentEvent?.Progress : liveOps.ProgressCollection.GetProgress<LiveOpsEventProgress>(eventId);

    /// <summary>Returns whether a custom value is saved with an event, and the value itself.</summary>
    public static bool GetCustomValue(this LiveOpsController liveOps, int eventId, string key, out string? value)
    {
        value = null;
        return liveOps.GetProgress(eventId)?.GetCustomValue(key, out value) == true;
    }

    /// <summary>Saves a custom value with an event, even one that the player hasn't seen yet. Returns whether the value has changed.</summary>
    public static bool SetCustomValue(this LiveOpsController liveOps, int eventId, string key, string? value)
    {
        var progress = liveOps.GetProgress(eventId) ?? new LiveOpsEventProgress { EventId = eventId.ToString(CultureInfo.InvariantCulture) };
        if (!progress.SetCustomValue(key, value)) return false;
        liveOps.ProgressCollection.SetProgress(eventId, progress);
        return true;
    }

    /// <summary>Returns the finished events that ended in the given state; all of them for <see cref="LiveOpsEventState.Idle"/>.</summary>
    public static IEnumerable<LiveOpsFinishedEvent> GetFinishedEvents(this LiveOpsController liveOps, LiveOpsEventState state) =>
        liveOps.GetFinishedEvents().Where(ev => state == LiveOpsEventState.Idle || ev.State == state);

    /// <summary>Returns the current event's reward for a number of completed levels; null if there is none.</summary>
    public static IReadOnlyList<LiveOpsRewardItem>? GetAvailableReward(this LiveOpsController liveOps, int completeLevels) =>
        liveOps.CurrentEvent?.Implementation.GetAvailableReward(completeLevels);

    /// <summary>Returns the language codes in the current event's package; null until they are loaded.</summary>
    public static IReadOnlyList<string>? GetLanguageCodes(this LiveOpsController liveOps) =>
        liveOps.CurrentEvent?.LocalizationSettings is { } texts ? [.. texts.Languages.Select(static language => language.LangCode)] : null;

    /// <summary>Returns the level's number in the event, from 1; -1 if the event doesn't contain the level.</summary>
    public static int GetLevelNumber(this LiveOpsController liveOps, string levelId) => liveOps.CurrentEvent?.GetLevel(levelId)?.LevelNum ?? -1;

    /// <summary>Returns the number of the event's levels; -1 until the levels are loaded.</summary>
    public static int GetTotalLevelsCount(this LiveOpsController liveOps) => liveOps.GetAllLevels()?.Count ?? -1;

    /// <inheritdoc cref="GetTotalLevelsCount"/>
    public static int GetLevelsCount(this LiveOpsController liveOps, LiveOpsLevelState state) => liveOps.GetLevels(state)?.Count() ?? -1;

    /// <summary>Returns the number of levels up to and including a stage.</summary>
    public static int GetLevelsSum(this LiveOpsController liveOps, int includeStages) =>
        liveOps.GetAllLevels()?.Count(level => level.Stage <= includeStages) ?? 0;

    /// <summary>Returns the event's levels in the given state; null until the levels are loaded.</summary>
    public static IEnumerable<LiveOpsLevel>? GetLevels(this LiveOpsController liveOps, LiveOpsLevelState state) =>
        liveOps.GetAllLevels()?.Where(level => level.State == state);

    /// <summary>Returns all levels of the stage that contains the given level; null if the event doesn't contain it.</summary>
    public static IReadOnlyList<LiveOpsLevel>? GetStageLevels(this LiveOpsController liveOps, string levelId) =>
        liveOps.CurrentEvent is { IsInitialized: true } ev && ev.GetLevel(levelId) is { } level ? ev.Implementation.GetLevels(level.Stage) : null;

    /// <summary>Returns a level's entry in the levels package as text; null if there is no event, empty if there is no such entry.</summary>
    public static string? GetLevelString(this LiveOpsController liveOps, string levelId) =>
        levelId.Length > 0 && liveOps.CurrentEvent?.Config.level_pack is { } pack
            ? liveOps.ResourceManager.LoadQvrString(levelId, pack.id, LiveOpsResourceType.LevelsPack)
            : null;

    /// <summary>Returns a level's entry in the levels package as bytes; null if there is none.</summary>
    public static byte[]? GetLevelBytes(this LiveOpsController liveOps, string levelId) =>
        levelId.Length > 0 && liveOps.CurrentEvent?.Config.level_pack is { } pack
            ? liveOps.ResourceManager.LoadQvrBytes(levelId, pack.id, LiveOpsResourceType.LevelsPack)
            : null;

    /// <summary>Deletes the saved server configuration after an update, because the older version may have interpreted it differently.</summary>
    public static void UpgradeModule(this LiveOpsController liveOps, string previousVersion)
    {
        Log.Info($"[liveops] The events module was updated from version {previousVersion}.");
        liveOps.ResourceManager.ClearSavedConfig();
    }
}
