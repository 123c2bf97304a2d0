/*
 * Sorts the levels that are not won yet into three lists by difficulty and offers the first one of
 * the chosen list. OnUpdateLevelContent fills the lists from the catalogue; until it has run,
 * there is nothing to offer. A win or a skip goes through SetProgress, which takes the level off
 * its list, so that the next one moves to the front.
 */
namespace Twinsight.Game;

/// <summary>The main ladder split into easy, medium and hard levels. The player chooses the difficulty of the next level.</summary>
public sealed class DifficultySelectorProgressManager(IDataService dataService, EventsCounter eventsCounter, LevelsProgressManager levelsProgressManager)
    : ProgressManager(eventsCounter)
{
    private readonly List<Level> _easyLevelAvailable = [], _mediumLevelAvailable = [], _hardLevelAvailable = [];
    /// <summary>
    /// The whole catalogue in its own order, including levels that are won or belong to none of the
    /// three lists.
    /// </summary>
    private List<Level> _all = [];

    public override bool IsDefaultAvailable => _easyLevelAvailable.Count + _mediumLevelAvailable.Count + _hardLevelAvailable.Count > 0;

    public override void SetProgress(Level? level)
    {
        if (level == null) return;
        // A level of any other difficulty has no list or counter and is only marked as complete.
        if (LadderOf(level) is var (levels, counter))
        {
            levels.Remove(level);
            Counter.IncrementSingle(counter, 1);
        }
        levelsProgressManager.SetComplete(level);
    }

    /// <summary>
    /// A skipped level counts as won, also in the counter of its difficulty.
    /// </summary>
    public override void SkipLevel(Level level) => SetProgress(level);

    public override void OnUpdateLevelContent(LevelsContent levelsContent)
    {
        _all = levelsContent.TwsLevels?.levels ?? [];
        // Emptied first, because a repeated update would otherwise add the same levels twice.
        _easyLevelAvailable.Clear();
        _mediumLevelAvailable.Clear();
        _hardLevelAvailable.Clear();
        foreach (var level in _all)
            if (!levelsProgressManager.IsComplete(level)) LadderOf(level)?.Levels.Add(level);
    }

    /// <summary>Returns the level that was offered last for this difficulty until it is won, then the next one.</summary>
    public override Level? FindActualLevel(DifficultySelectorState state)
    {
        string saved = dataService.GetString(SaveKeyOf(state));
        // If A was saved and is won by now, the search rejects it, and B, now first on the list,
        // is returned and saved instead.
        var level = _all.Find(l => l.Id == saved && !levelsProgressManager.IsComplete(l)) ?? GetNextAvailableLevel(state);
        if (level != null) dataService.SetString(SaveKeyOf(state), level.Id);
        return level;
    }

    /// <summary>
    /// Skips the given level because it stays on its list until SetProgress removes it. Without a
    /// level, the search uses the easy list.
    /// </summary>
    public override Level? GetNextActual(Level? actual) =>
        (LadderOf(actual)?.Levels ?? _easyLevelAvailable).Find(l => !l.Equals(actual));

    /// <summary>
    /// Null when the list is empty. For None this is the first level of the catalogue, even if it
    /// is won.
    /// </summary>
    public override Level? GetNextAvailableLevel(DifficultySelectorState state) => GetActualList(state) is [var next, ..] ? next : null;

    public override bool IsComplete(string levelUrl, int index) => levelsProgressManager.IsComplete(levelUrl, index);

    /// <summary>Returns the levels of a difficulty that are not won yet; all levels for <see cref="DifficultySelectorState.None"/>.</summary>
    public IReadOnlyList<Level> GetActualList(DifficultySelectorState state) => state switch
    {
        DifficultySelectorState.Easy => _easyLevelAvailable,
        DifficultySelectorState.Medium => _mediumLevelAvailable,
        DifficultySelectorState.Hard => _hardLevelAvailable,
        _ => _all,
    };

    private static string SaveKeyOf(DifficultySelectorState state) => state switch
    {
        DifficultySelectorState.Easy => "DifficultProgressManager_save_actual_easy",
        DifficultySelectorState.Medium => "DifficultProgressManager_save_actual_medium",
        DifficultySelectorState.Hard => "DifficultProgressManager_save_actual_hard",
        _ => "",
    };

    /// <summary>
    /// Pairs each list with its counter, so that filling, removing and counting use the same split.
    /// </summary>
    private (List<Level> Levels, Counters Counter)? LadderOf(Level? level) => level?.Difficulty switch
    {
        DifficultySelectorState.Easy => (_easyLevelAvailable, Counters.EasyCompleteLevels),
        DifficultySelectorState.Medium => (_mediumLevelAvailable, Counters.MediumCompleteLevels),
        DifficultySelectorState.Hard => (_hardLevelAvailable, Counters.HardCompleteLevels),
        _ => null,
    };
}
