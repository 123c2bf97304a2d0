namespace Twinsight.Game;

/// <summary>A row of the library: the header of a stage, or some of its levels.</summary>
public abstract record RowData;

/// <summary>A stage with all its levels.</summary>
/// <param name="Number">The number of the stage, from 1.</param>
/// <param name="Done">The number of levels that the player has won on the ladder.</param>
/// <param name="Total">The number of levels on the ladder up to the end of the stage.</param>
public sealed record RowDataStage(int Number, LevelsStageState State = LevelsStageState.Unlocked, int Done = 0, int Total = 0) : RowData
{
    /// <summary>Whether the previous stage was completed in the game just before this menu. The lock of this stage is then opened once.</summary>
    public bool StageCompletedJustNow { get; set; }

    /// <summary>The number of levels on the ladder before the stage.</summary>
    public int LevelsBefore { get; init; }

    /// <summary>The completed part of the stage, from 0 to 1.</summary>
    public float CompletedShare => Total > LevelsBefore ? Math.Clamp((float)(Done - LevelsBefore) / (Total - LevelsBefore), 0, 1) : 0;

    public List<CellDataLevelPreview> Cells { get; } = [];
}

/// <summary>A row of levels.</summary>
/// <param name="First">The index of the first level within its stage.</param>
public sealed record RowDataLevelPreview(RowDataStage Stage, int First, int Count) : RowData
{
    public CellDataLevelPreview this[int place] => Stage.Cells[First + place];
}

public enum LevelsStageState { Locked, Unlocked, Completed }

/// <summary>All rows of the library, for a given number of cells per row.</summary>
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

    /// <summary>Returns the index of the row that contains a level; 0 if there is none.</summary>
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
