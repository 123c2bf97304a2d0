using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>Answers what one may want to know of the current event and its levels, and keeps marks with any event.</summary>
public static class EventAnswers
{
    extension(LiveOpsController events)
    {
        /// <summary>What the server offers of the current event; null without one.</summary>
        public LiveOpsEventConfig? CurrentEventConfig => events.CurrentEvent?.Config;

        /// <summary>Whether the current event has no theme of its own.</summary>
        public bool IsUniversalEvent => events.CurrentEventConfig?.is_universal == true;

        /// <summary>Which of the current event's rows of levels the player has; 0 also without an event.</summary>
        public int CurrentSegment => events.CurrentEvent?.SegmentId ?? 0;

        /// <summary>How the statistics name the current event; empty without one.</summary>
        public string CurrentEventAnalyticsId => events.CurrentEvent?.AnalyticsId ?? "";
    }

    /// <summary>What is saved about an event, also when it is over; null when that is nothing.</summary>
    public static LiveOpsEventProgress? GetProgress(this LiveOpsController events, int eventId) =>
        events.CurrentEventId == eventId ? events.CurrentEvent?.Progress : events.ProgressCollection.GetProgress<LiveOpsEventProgress>(eventId);

    /// <summary>Whether an event has a mark of that name.</summary>
    public static bool GetCustomValue(this LiveOpsController events, int eventId, string key, out string? value)
    {
        value = null;
        return events.GetProgress(eventId)?.GetCustomValue(key, out value) == true;
    }

    /// <summary>Gives an event a mark, also one that the player has not met yet; whether that changes anything.</summary>
    public static bool SetCustomValue(this LiveOpsController events, int eventId, string key, string? value)
    {
        var progress = events.GetProgress(eventId) ?? new LiveOpsEventProgress { EventId = eventId.ToString(CultureInfo.InvariantCulture) };
        if (!progress.SetCustomValue(key, value)) return false;
        events.ProgressCollection.SetProgress(eventId, progress);
        return true;
    }

    /// <summary>The events that the player is done with and that ended so; all of them for <see cref="LiveOpsEventState.Idle"/>.</summary>
    public static IEnumerable<LiveOpsFinishedEvent> GetFinishedEvents(this LiveOpsController events, LiveOpsEventState state) =>
        events.GetFinishedEvents().Where(ev => state == LiveOpsEventState.Idle || ev.State == state);

    /// <summary>What the player gets in the current event when so many levels are done; null when that is nothing.</summary>
    public static IReadOnlyList<LiveOpsRewardItem>? GetAvailableReward(this LiveOpsController events, int completeLevels) =>
        events.CurrentEvent?.Implementation.GetAvailableReward(completeLevels);

    /// <summary>The languages that the current event speaks, as its pack names them; null as long as they are not known.</summary>
    public static IReadOnlyList<string>? GetLanguageCodes(this LiveOpsController events) =>
        events.CurrentEvent?.LocalizationSettings is { } texts ? [.. texts.Languages.Select(static language => language.LangCode)] : null;

    /// <summary>The level's place in the event, from 1; -1 when the event has no such level.</summary>
    public static int GetLevelNumber(this LiveOpsController events, string levelId) => events.CurrentEvent?.GetLevel(levelId)?.LevelNum ?? -1;

    /// <summary>-1 as long as the levels are not known.</summary>
    public static int GetTotalLevelsCount(this LiveOpsController events) => events.GetAllLevels()?.Count ?? -1;

    /// <inheritdoc cref="GetTotalLevelsCount"/>
    public static int GetLevelsCount(this LiveOpsController events, LiveOpsLevelState state) => events.GetLevels(state)?.Count() ?? -1;

    /// <summary>How many levels there are up to a stage, with that stage.</summary>
    public static int GetLevelsSum(this LiveOpsController events, int includeStages) =>
        events.GetAllLevels()?.Count(level => level.Stage <= includeStages) ?? 0;

    /// <summary>Null as long as the levels are not known.</summary>
    public static IEnumerable<LiveOpsLevel>? GetLevels(this LiveOpsController events, LiveOpsLevelState state) =>
        events.GetAllLevels()?.Where(level => level.State == state);

    /// <summary>All levels of the stage that a level belongs to; null when the event has no such level.</summary>
    public static IReadOnlyList<LiveOpsLevel>? GetStageLevels(this LiveOpsController events, string levelId) =>
        events.CurrentEvent is { IsInitialized: true } ev && ev.GetLevel(levelId) is { } level ? ev.Implementation.GetLevels(level.Stage) : null;

    /// <summary>The entry of a level's name in the levels pack, as text; null without an event, and empty when the pack has no such entry.</summary>
    public static string? GetLevelString(this LiveOpsController events, string levelId) =>
        levelId.Length > 0 && events.CurrentEvent?.Config.level_pack is { } pack
            ? events.ResourceManager.LoadQvrString(levelId, pack.id, LiveOpsResourceType.LevelsPack)
            : null;

    /// <summary>The same as it stands; null when there is none.</summary>
    public static byte[]? GetLevelBytes(this LiveOpsController events, string levelId) =>
        levelId.Length > 0 && events.CurrentEvent?.Config.level_pack is { } pack
            ? events.ResourceManager.LoadQvrBytes(levelId, pack.id, LiveOpsResourceType.LevelsPack)
            : null;

    /// <summary>Forgets what the server offered to an older version, which may have read it otherwise.</summary>
    public static void UpgradeModule(this LiveOpsController events, string previousVersion)
    {
        Log.Info($"[liveops] The events follow those of version {previousVersion}.");
        events.ResourceManager.ClearSavedConfig();
    }
}
