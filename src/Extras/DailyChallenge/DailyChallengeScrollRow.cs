namespace Twinsight.DailyChallenge;

/// <summary>A list cell that shows several small elements side by side and reuses their nodes when the list scrolls.</summary>
/// <param name="itemSize">The width and height of each element; the height is also that of the row.</param>
public sealed class DailyChallengeScrollRow(Template element, DeviceSpecificFloat itemSize, DeviceSpecificFloat spacing) : ListCell
{
    private readonly List<Node> _elements = [];

    /// <param name="data">The data of the elements; null shows none.</param>
    /// <param name="show">Fills an element's node with its data.</param>
    public void SetData<T>(IReadOnlyList<T>? data, Action<Node, T> show)
    {
        WillRecycle();
        if (data == null) return;
        float size = itemSize.Value;
        var row = Node.GetOrAdd<LayoutItem>();
        row.MinHeight = row.PreferredHeight = size;
        Node.GetOrAdd<Row>().Spacing = spacing.Value;
        for (int i = 0; i < data.Count; i++)
        {
            if (i == _elements.Count) _elements.Add(element.Create(Node));
            var room = _elements[i].GetOrAdd<LayoutItem>();
            room.MinWidth = room.MinHeight = room.PreferredWidth = room.PreferredHeight = size;
            show(_elements[i], data[i]);
            _elements[i].Active = true;
        }
    }

    /// <summary>Hides all elements when the row leaves the view.</summary>
    public void WillRecycle()
    {
        foreach (var node in _elements) node.Active = false;
    }
}
