namespace Twinsight.Game;

/// <summary>A row of levels in the library. It creates cells when needed and reuses them.</summary>
public sealed class ScrollRowLevelPreview(ILevelPreviews previews, Action<ScrollItemLevelPreview> onClick) : ListCell
{
    private const float FadeHeight = 24;

    private readonly List<ScrollItemLevelPreview> _items = [];

    public IReadOnlyList<ScrollItemLevelPreview> Items => _items;

    /// <summary>The height of the row's pictures that is visible below the header. The row fades out with the last part.</summary>
    public float VisibleHeight
    {
        set => Node.GetOrAdd<Group>().Alpha = Math.Clamp(value / FadeHeight, 0, 1);
    }

    /// <param name="left">The position of the first cell.</param>
    /// <param name="size">The width and height of a cell.</param>
    public void SetData(RowDataLevelPreview row, float left, float size, float gap)
    {
        for (int i = 0; i < Math.Max(row.Count, _items.Count); i++)
        {
            if (i == _items.Count) _items.Add(ScrollItemLevelPreview.Put(Node, previews, onClick));
            var item = _items[i];
            item.Node.Active = i < row.Count;
            if (i >= row.Count) continue;
            item.Node.At(left + i * (size + gap), 0, size, size);
            item.SetData(row[i]);
        }
    }

    /// <summary>Releases the pictures, because the row has left the view.</summary>
    public void WillRecycle()
    {
        foreach (var item in _items) item.Reset();
    }
}
