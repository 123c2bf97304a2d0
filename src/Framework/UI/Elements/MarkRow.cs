namespace Twinsight.Framework.UI.Elements;

/// <summary>A row of equal signs, some of them lit: the stars of found differences, the lives that are left.</summary>
public sealed class MarkRow : Component
{
    private readonly List<Node> _lit = [];
    private int _count;

    private MarkRow() { }

    /// <summary>How many are lit, from the left.</summary>
    public int Count
    {
        get => _count;
        set
        {
            _count = Math.Clamp(value, 0, _lit.Count);
            for (int i = 0; i < _lit.Count; i++) _lit[i].Active = i < _count;
        }
    }

    public int Total => _lit.Count;

    /// <summary>The place of one sign, for what flies there or makes it shine.</summary>
    public Node this[int index] => Node.Children[index];

    public static MarkRow Stars(Node parent, int total, int found = 0)
    {
        float size = total > 10 ? 30 : Measures.Of(40, phone: 30);
        return Put(parent, "star-on", "star-off", total, found, size, size < 40 ? 3 : 4);
    }

    public static MarkRow Lives(Node parent, int total, int left) =>
        Put(parent, "life-full", "life-lost", total, left, Measures.Of(32, phone: 26), Measures.Of(4, phone: 3));

    private static MarkRow Put(Node parent, string lit, string unlit, int total, int count, float size, float gap)
    {
        var node = new Node("Marks", parent).AsRow(gap);
        var row = node.Add(new MarkRow());
        for (int i = 0; i < total; i++)
        {
            var place = Pictures.Icon(node, unlit, size).Node;
            row._lit.Add(Pictures.Icon(place, lit, size).Node);
        }
        row.Count = count;
        return row;
    }
}
