namespace Twinsight.DailyChallenge;

/// <summary>A cell of a list that shows several small things side by side. What it needs no more it keeps for the next time.</summary>
/// <param name="itemSize">The width and height of each, and so the height of the row.</param>
public sealed class DailyChallengeScrollRow(Template element, DeviceSpecificFloat itemSize, DeviceSpecificFloat spacing) : ListCell
{
    private readonly List<Node> _elements = [];

    /// <param name="data">What to show; null for nothing.</param>
    /// <param name="show">Lets an element show its part of it.</param>
    public void SetData<T>(IReadOnlyList<T>? data, Action<Node, T> show)
    {
        WillRecycle();
        if (data == null) return;
        float size = itemSize.Value;
        var row = Node.Need<LayoutItem>();
        row.MinHeight = row.PreferredHeight = size;
        Node.Need<Row>().Spacing = spacing.Value;
        for (int i = 0; i < data.Count; i++)
        {
            if (i == _elements.Count) _elements.Add(element.Create(Node));
            var room = _elements[i].Need<LayoutItem>();
            room.MinWidth = room.MinHeight = room.PreferredWidth = room.PreferredHeight = size;
            show(_elements[i], data[i]);
            _elements[i].Active = true;
        }
    }

    /// <summary>The row has left the view.</summary>
    public void WillRecycle()
    {
        foreach (var node in _elements) node.Active = false;
    }
}
