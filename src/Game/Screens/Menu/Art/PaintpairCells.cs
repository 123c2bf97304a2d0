namespace Twinsight.Game;

/// <summary>Creates the art menu's cells for the levels of the ladder, and decides where a hand points.</summary>
internal sealed class PaintpairCells(LevelsContent levelsContent, DefaultProgressManager progress, PaintpairHelper paintpair)
{
    // No player scrolls further ahead than this.
    private const int LevelsAhead = 1000;

    /// <summary>Whether the next picture is one of the first, which need no keys. A hand points at it, and the pictures after it can't be pressed.</summary>
    public bool IsFingerTutorialShowed { get; private set; }

    /// <summary>Whether the next picture is the first one that needs keys, and the player has too few. A hand points at the button to earn some.</summary>
    public bool HasToEarnKeys { get; private set; }

    /// <param name="current">The next level.</param>
    /// <param name="won">The level that was just won for the first time; null for none.</param>
    public List<CellDataLevelPreview> Build(Level current, Level? won)
    {
        var cells = new List<CellDataLevelPreview>();
        var ladder = levelsContent.TwsLevels?.levels ?? [];
        for (int i = 0; i < ladder.Count && i <= current.Index + LevelsAhead; i++) cells.Add(CellOf(ladder[i], ladder[i].Equals(current), won));
        return cells;
    }

    private CellDataLevelPreview CellOf(Level level, bool isCurrent, Level? won)
    {
        bool isDone = progress.IsComplete(level.Id, level.Index), isNext = isCurrent && !isDone;
        var (collected, needed) = paintpair.GetTwsLevelKeys(level);
        // While a hand points at a picture, the pictures after it can't be pressed.
        bool isInteractable = !IsFingerTutorialShowed;
        bool hasFinger = isNext && level.Index < paintpair.PaintpairFreeLevels;
        IsFingerTutorialShowed |= hasFinger;
        HasToEarnKeys |= isNext && level.Index == paintpair.PaintpairFreeLevels && paintpair.NotDistributedKeys < needed - collected;
        return new CellDataLevelPreview
        {
            Level = level,
            State = isDone
                ? CellDataLevelPreview.CellState.Completed
                : isCurrent ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked,
            LevelCompletedJustNow = isDone && level.Equals(won),
            PrevLevelCompletedJustNow = isNext && won != null,
            IsPurchased = true,
            IsReplayable = ComboHelper.IsEnabled && !level.Equals(levelsContent.TutorialLevel),
            IsPaintpairMode = true,
            KeysCurrent = collected,
            KeysTotal = needed,
            IsActiveLevel = isCurrent,
            IsInteractable = isInteractable,
            ShowTutorialFinger = hasFinger,
            Token = CellDataLevelPreview.TokenOf(level, isDone),
            OldToken = CellDataLevelPreview.OldTokenOf(level, isDone),
        };
    }
}
