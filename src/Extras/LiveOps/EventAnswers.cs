namespace Twinsight.LiveOps;

/// <summary>Answers what one may want to know of the current event's levels, and reads what its levels pack has for each.</summary>
public static class EventLevelAnswers
{
    /// <summary>The level's place in the event, from 1; -1 when the event has no such level.</summary>
    public static int GetLevelNumber(this LiveOpsController events, string levelId) => events.CurrentEvent?.GetLevel(levelId)?.LevelNum ?? -1;

    /// <summary>-1 as long as the levels are not known.</summary>
    public static int GetTotalLevelsCount(this LiveOpsController events) => events.GetAllLevels()?.Count ?? -1;

    /// <inheritdoc cref="GetTotalLevelsCount"/>
    public static int GetLevelsCount(this LiveOpsController events, LiveOpsLevelState state) => events.GetLevels(state)?.Count() ?? -1;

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
}
