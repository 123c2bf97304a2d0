namespace Twinsight.Engine;

/// <summary>Provides the entries of a recycling list.</summary>
public interface IListSource
{
    int Count { get; }

    /// <summary>Returns the height of an entry, or its width in a horizontal list.</summary>
    float SizeOf(int index);

    /// <summary>Gets a cell from <see cref="RecyclingList.Take"/>, fills it with the entry's data and returns it.</summary>
    ListCell CellFor(int index, RecyclingList list);

    /// <summary>Called when a cell no longer shows its entry and may be reused for another.</summary>
    void WillRecycle(ListCell cell) { }
}
