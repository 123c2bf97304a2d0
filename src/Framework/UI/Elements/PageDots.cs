namespace Twinsight.Framework.UI.Elements;

/// <summary>A dot for each page, the current one wider. Of many pages only those around it have dots, smaller towards where more follow.</summary>
public sealed class PageDots : Component
{
    private const int Most = 7, Around = 3;

    private readonly float _size, _currentWidth;
    private readonly Action<Plate, bool> _paint;

    private PageDots(float size, float currentWidth, Action<Plate, bool> paint) => (_size, _currentWidth, _paint) = (size, currentWidth, paint);

    /// <summary>The page that is looked at, counting from 0.</summary>
    public int Current { get; private set; }

    /// <param name="paint">Gives a dot its colour; it is told whether the dot is the current one.</param>
    public static PageDots Put(Node parent, float size, float currentWidth, float gap, Action<Plate, bool> paint)
    {
        var node = new Node("Dots", parent);
        node.Add(new Row { Spacing = gap, Align = new(0.5f), ControlWidth = false, ControlHeight = false });
        return node.Add(new PageDots(size, currentWidth, paint));
    }

    /// <summary>A single page needs no dot.</summary>
    public void Show(int count, int current)
    {
        Current = current;
        Node.Active = count > 1;
        while (Node.Children.Count < count) new Node("Dot", Node).Add(new Plate { Radius = Plate.Pill });
        // On the first and the last page the dots stay where they are.
        int middle = count > Most ? Math.Clamp(current, 1, count - 2) : current;
        for (int i = 0; i < Node.Children.Count; i++)
        {
            var dot = Node.Children[i];
            int way = count > Most ? Math.Abs(i - middle) : 0;
            dot.Active = i < count && way <= Around;
            float size = _size * Math.Min(1, 1.3f - 0.3f * way);
            dot.Size = new Vector2(i == current ? _currentWidth : size, size);
            if (dot.Get<Plate>() is { } plate) _paint(plate, i == current);
        }
    }
}
