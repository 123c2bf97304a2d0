/*
 * Walks the ladder in order, makes a cell for each level and groups the cells into stages.
 * GetLibraryData first sets the fields that the other methods read, then passes each new cell to
 * Add, which appends it to the last stage or starts another. A cell is made before Add replaces
 * _last, so PremiumCellOf still sees the ladder level before it. Building is not a pure read: it
 * also unlocks premium levels that have been reached.
 */
namespace Twinsight.Game;

/// <summary>Builds the library's stages from the levels of the ladder and the premium levels between them.</summary>
internal sealed class LibraryBuilder(
    LevelsContent levelsContent,
    DefaultProgressManager progress,
    PremiumProgressManager premiumProgress,
    GameplaySettingsProvider gameplaySettings,
    ILevelProgressService levelProgress)
{
    // No player scrolls further ahead than this.
    private const int LevelsAhead = 1000;

    /// <summary>
    /// The returned list is this one, so the next call of GetLibraryData empties and refills what
    /// an earlier caller still holds.
    /// </summary>
    private readonly List<RowDataStage> _stages = [];
    private Level? _current, _won;
    private CellDataLevelPreview? _last;

    /// <param name="current">The next level of the ladder.</param>
    /// <param name="won">The level that was just won for the first time; null for none.</param>
    public List<RowDataStage> GetLibraryData(Level current, Level? won)
    {
        (_current, _won, _last) = (current, won, null);
        _stages.Clear();
        bool hasPremium = RemoteValues.PremiumLevelsEnabled.IsOn;
        var ladder = levelsContent.TwsLevels?.levels ?? [];
        // With the current level at index 50, the last level included is the one at index 1050, or
        // the end of a shorter ladder.
        for (int i = 0; i < ladder.Count && i <= current.Index + LevelsAhead; i++)
        {
            Add(ladder[i], CellOf(ladder[i]));
            if (hasPremium && levelsContent.HasPremiumLevelWithIndex(i + 1))
                Add(levelsContent.GetPremiumLevelWithIndex(i + 1), PremiumCellOf(levelsContent.GetPremiumLevelWithIndex(i + 1)));
        }
        return _stages;
    }

    private int StageOf(Level level) => Math.Max(1, gameplaySettings.GetStage(level.Index));

    /// <summary>
    /// Compares only with the last stage, so it relies on levels arriving in stage order.
    /// </summary>
    private void Add(Level level, CellDataLevelPreview cell)
    {
        int number = StageOf(level);
        if (_stages.Count == 0 || _stages[^1].Number != number)
        {
            // Only a ladder level that was just won opens the stage after it; a premium win
            // directly before the boundary does not.
            bool isOpened = _last is { LevelCompletedJustNow: true, Level.IsPremium: false };
            // The last stage may reach beyond the ladder: with 60 unlocked levels but a ladder of
            // 55, the total is 55.
            int total = Math.Min(gameplaySettings.GetUnlockedLevels(number), levelsContent.LadderLength);
            // The current level's index serves as the number of levels won: index 23, with 20
            // levels before the stage and a total of 30, fills 0.3 of the bar.
            _stages.Add(new RowDataStage(number, GetStageState(number), _current!.Index, total) // set in GetLibraryData
            {
                StageCompletedJustNow = isOpened, LevelsBefore = gameplaySettings.GetUnlockedLevels(number - 1),
            });
        }
        _stages[^1].Cells.Add(cell);
        _last = cell;
    }

    /// <summary>
    /// Once the ladder has nothing left to play, every stage counts as completed, whatever its
    /// number.
    /// </summary>
    private LevelsStageState GetStageState(int stage)
    {
        int current = StageOf(_current!); // set in GetLibraryData
        return stage < current || !progress.IsDefaultAvailable
            ? LevelsStageState.Completed
            : stage == current ? LevelsStageState.Unlocked : LevelsStageState.Locked;
    }

    private CellDataLevelPreview CellOf(Level level)
    {
        // Being won takes precedence over being current, so a current level that is already won
        // gets no progress and no opening animation.
        bool isCurrent = level.Equals(_current), isDone = progress.IsComplete(level.Id, level.Index), isNext = isCurrent && !isDone;
        bool isOpened = isNext && _won is { IsPremium: false };
        return new CellDataLevelPreview
        {
            Level = level,
            State = isDone
                ? CellDataLevelPreview.CellState.Completed
                : isCurrent ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked,
            LevelCompletedJustNow = isDone && level.Equals(_won),
            PrevLevelCompletedJustNow = isOpened,
            PrevStageCompletedJustNow = isOpened && level.Index > 0 && gameplaySettings.GetStage(level.Index - 1) != gameplaySettings.GetStage(level.Index),
            IsPurchased = true,
            // When all levels are won, there is nothing else to play.
            IsReplayable = (ComboHelper.IsEnabled || !progress.IsDefaultAvailable) && !level.Equals(levelsContent.TutorialLevel),
            LevelProgress = isNext ? levelProgress.LevelProgress(level) : 0,
            Token = CellDataLevelPreview.TokenOf(level, isDone),
            OldToken = CellDataLevelPreview.OldTokenOf(level, isDone),
        };
    }

    private CellDataLevelPreview PremiumCellOf(Level level)
    {
        bool isDone = premiumProgress.IsCompleted(level), isOpen = premiumProgress.IsPurchased(level);
        // A premium level is unlocked when the level before it is won.
        bool isReached = !isDone && !isOpen && _last?.State == CellDataLevelPreview.CellState.Completed;
        // The condition stays true until the level is bought or won, so this can run again for the
        // same level on later builds.
        if (isReached) premiumProgress.UnlockLevel(level);
        // A level that is reached but not paid for is Current with IsPurchased false, which keeps
        // its picture uncoloured.
        return new CellDataLevelPreview
        {
            Level = level,
            State = isDone
                ? CellDataLevelPreview.CellState.Completed
                : isOpen || isReached ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked,
            LevelCompletedJustNow = isDone && level.Equals(_won),
            PrevLevelCompletedJustNow = isReached && _last?.LevelCompletedJustNow == true,
            IsPurchased = isDone || isOpen,
            Price = DevicePrefsManager.IsCoinsMode ? RemoteValues.PremiumLevelPrice.Value : 0,
            IsReplayable = ComboHelper.IsEnabled,
            LevelProgress = isOpen && !isDone ? levelProgress.LevelProgress(level) : 0,
            Token = CellDataLevelPreview.TokenOf(level, isDone),
            OldToken = CellDataLevelPreview.OldTokenOf(level, isDone),
        };
    }
}
