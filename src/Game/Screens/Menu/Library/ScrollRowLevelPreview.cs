namespace Twinsight.Game;

/// <summary>A row of levels in the library, with as many cells as it ever had to show.</summary>
public sealed class ScrollRowLevelPreview(ILevelPreviews previews, Action<ScrollItemLevelPreview> onClick) : ListCell
{
    private const float FadeHeight = 24;

    private readonly List<ScrollItemLevelPreview> _items = [];

    public IReadOnlyList<ScrollItemLevelPreview> Items => _items;

    /// <summary>How much of the pictures' height is left below the edge under which they vanish. Their frames and shadows go with the last of it.</summary>
    public float Visible
    {
        set => Node.Need<Group>().Alpha = Math.Clamp(value / FadeHeight, 0, 1);
    }

    /// <param name="left">Where the first cell begins.</param>
    /// <param name="size">Of a cell.</param>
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

    /// <summary>The row has left the view.</summary>
    public void WillRecycle()
    {
        foreach (var item in _items) item.Reset();
    }
}
