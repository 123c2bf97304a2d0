namespace Twinsight.Game;

/// <summary>Makes the art menu's cells of the levels on the ladder, and says where the player is led by the hand.</summary>
internal sealed class PaintpairCells(LevelsContent levels, DefaultProgressManager progress, PaintpairHelper keys)
{
    // Farther ahead nobody looks.
    private const int LevelsAhead = 1000;

    /// <summary>Whether the next picture is one of the first, which need no keys: a hand points at it, and there is nothing else to do.</summary>
    public bool IsFingerTutorialShowed { get; private set; }

    /// <summary>Whether the next picture is the first one that needs keys, and the player has none for it: a hand points at the way to earn some.</summary>
    public bool HasToEarnKeys { get; private set; }

    /// <param name="current">The level that comes next.</param>
    /// <param name="won">The level that was just won for the first time, if any was.</param>
    public List<CellDataLevelPreview> Build(Level current, Level? won)
    {
        var cells = new List<CellDataLevelPreview>();
        var ladder = levels.TwsLevels?.levels ?? [];
        for (int i = 0; i < ladder.Count && i <= current.Index + LevelsAhead; i++) cells.Add(CellOf(ladder[i], ladder[i].Equals(current), won));
        return cells;
    }

    private CellDataLevelPreview CellOf(Level level, bool isCurrent, Level? won)
    {
        bool isDone = progress.IsComplete(level.Id, level.Index), isNext = isCurrent && !isDone;
        var (collected, needed) = keys.GetTwsLevelKeys(level);
        // Whoever is led to a picture can't go astray among those behind it.
        bool isInteractable = !IsFingerTutorialShowed;
        bool hasFinger = isNext && level.Index < keys.PaintpairFreeLevels;
        IsFingerTutorialShowed |= hasFinger;
        HasToEarnKeys |= isNext && level.Index == keys.PaintpairFreeLevels && keys.NotDistributedKeys < needed - collected;
        return new CellDataLevelPreview
        {
            Level = level,
            State = isDone
                ? CellDataLevelPreview.CellState.Completed
                : isCurrent ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked,
            LevelCompletedJustNow = isDone && level.Equals(won),
            PrevLevelCompletedJustNow = isNext && won != null,
            IsPurchased = true,
            IsReplayable = ComboHelper.IsEnabled && !level.Equals(levels.TutorialLevel),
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
