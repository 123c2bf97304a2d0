namespace Twinsight.Engine;

/// <summary>What a recycling list shows.</summary>
public interface IListSource
{
    int Count { get; }

    /// <summary>The height of an entry, or its width in a horizontal list.</summary>
    float SizeOf(int index);

    /// <summary>Fills a cell that <see cref="RecyclingList.Take"/> gives with the entry's data, and returns it.</summary>
    ListCell CellFor(int index, RecyclingList list);

    /// <summary>A cell has left the view and will be taken for another entry.</summary>
    void WillRecycle(ListCell cell) { }
}
