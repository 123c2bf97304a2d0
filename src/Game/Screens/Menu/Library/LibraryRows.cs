namespace Twinsight.Game;

/// <summary>A row of the library: the header of a stage, or some of its levels.</summary>
public abstract record RowData;

/// <summary>A stage with all its levels.</summary>
/// <param name="Number">From 1.</param>
/// <param name="Done">How far the player is on the ladder.</param>
/// <param name="Total">How many levels the ladder has up to the end of the stage.</param>
public sealed record RowDataStage(int Number, LevelsStageState State = LevelsStageState.Unlocked, int Done = 0, int Total = 0) : RowData
{
    /// <summary>The stage before it was done in the game that led back to the menu, so its lock is opened before the player's eyes, once.</summary>
    public bool StageCompletedJustNow { get; set; }

    /// <summary>How many levels of the ladder come before the stage.</summary>
    public int Before { get; init; }

    /// <summary>How much of the stage itself is done, 0 to 1.</summary>
    public float Share => Total > Before ? Math.Clamp((float)(Done - Before) / (Total - Before), 0, 1) : 0;

    public List<CellDataLevelPreview> Cells { get; } = [];
}

/// <summary>Levels that stand beside each other.</summary>
/// <param name="First">The place of the first one among those of its stage.</param>
public sealed record RowDataLevelPreview(RowDataStage Stage, int First, int Count) : RowData
{
    public CellDataLevelPreview this[int place] => Stage.Cells[First + place];
}

public enum LevelsStageState { Locked, Unlocked, Completed }

/// <summary>All rows of the library, for so many cells in each.</summary>
public sealed class LibraryRows
{
    private readonly List<RowData> _rows = [];

    public LibraryRows(IReadOnlyList<RowDataStage> stages, int countPerRow)
    {
        foreach (var stage in stages)
        {
            _rows.Add(stage);
            for (int i = 0; i < stage.Cells.Count; i += countPerRow) _rows.Add(new RowDataLevelPreview(stage, i, Math.Min(countPerRow, stage.Cells.Count - i)));
        }
    }

    public int Count => _rows.Count;

    public RowData this[int index] => _rows[index];

    /// <summary>The row in which a level stands; the first one when it is in none.</summary>
    public int GetRowIndex(Level? level)
    {
        for (int i = 0; level != null && i < _rows.Count; i++)
        {
            if (_rows[i] is not RowDataLevelPreview row) continue;
            for (int place = 0; place < row.Count; place++)
                if (row[place].Level.Equals(level)) return i;
        }
        return 0;
    }
}
