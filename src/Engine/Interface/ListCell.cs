namespace Twinsight.Engine;

/// <summary>The cell that shows one entry of a recycling list. Derive from it to hold the cell's parts.</summary>
public class ListCell : Component
{
    /// <summary>The index of the entry that the cell shows.</summary>
    public int Index { get; internal set; }

    internal Template? Template { get; set; }

    /// <summary>Updates the cell with the entry's current data. Called by <see cref="RecyclingList.RefreshCells"/>.</summary>
    public virtual void RefreshContent() { }
}
