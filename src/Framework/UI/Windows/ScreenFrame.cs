namespace Twinsight.Framework.UI.Windows;

/// <summary>What every whole screen has: the ground, a bar with the way back and a title, and below it the room for its content.</summary>
/// <remarks>
/// <code>
/// var screen = ScreenFrame.Put(window, "album_title");
/// Counter.Put(screen.Right, "coin", coins);
/// var grid = screen.PutGrid(cell => LevelCell.Put(cell));
/// </code>
/// All of it follows the window's size and stays clear of what covers a phone's screen.
/// </remarks>
public sealed class ScreenFrame : Component
{
    private Node? _column;

    private ScreenFrame(Ground ground, Node bar, Node body, Node left, Node right) => (Ground, Bar, Body, Left, Right) = (ground, bar, body, left, right);

    public Ground Ground { get; }

    /// <summary>Null when the screen was made without.</summary>
    public Text? Title { get; private init; }

    /// <summary>The whole bar, for what stands in its middle.</summary>
    public Node Bar { get; }

    /// <summary>A row in the bar, which begins with the way back.</summary>
    public Node Left { get; }

    /// <summary>A row at the bar's other end.</summary>
    public Node Right { get; }

    /// <summary>Everything below the bar, from side to side.</summary>
    public Node Body { get; }

    /// <summary>The part of the body in the middle where cards and texts stand: 984 wide, or 704 and W − 32 on upright screens.</summary>
    public Node Column
    {
        get
        {
            if (_column != null) return _column;
            _column = new Node("Column", Body) { AnchorMin = new Vector2(0.5f, 0), AnchorMax = new Vector2(0.5f, 1) };
            OnResize();
            return _column;
        }
    }

    /// <param name="hasBack">Off for a menu, whose left row begins with something else.</param>
    /// <param name="hasTabs">Leaves room for a tab bar, which is put on the window.</param>
    /// <param name="light">The ground of an event in the light theme.</param>
    /// <param name="isBetween">On for what is seen between two scenes: on another ground than theirs somebody would jump.</param>
    public static ScreenFrame Put(
        Node window, Words? title = null, bool hasBack = true, bool hasTabs = false, GroundColors? light = null, bool isBetween = false)
    {
        float tabs = hasTabs ? TabBar.Height : 0;
        var ground = window.Add(isBetween
            ? Ground.Bare()
            : new Ground { Covered = tabs, Light = light, Watchers = Watchers.Reading, Column = Measures.WidestColumn });
        var safe = new Node("Safe", window).Stretch();
        safe.Add(new SafeAreaContent());
        var body = new Node("Body", safe).Stretch(top: 2 * Middle, bottom: tabs);
        var bar = new Node("Bar", safe).Stretch().Inset(Edge.Top, 0, 2 * Middle);
        Node left = Row(bar, "Left", 0), right = Row(bar, "Right", 1);
        if (hasBack) Buttons.Round(left, "back").GoesBack();
        return window.Add(new ScreenFrame(ground, bar, body, left, right)
        {
            Title = title is { } words ? TitleLine.Put(bar, words, Middle, left, right) : null,
        });
    }

    /// <summary>Fills the body with a grid of equal cells; <see cref="CellGrid"/> says more.</summary>
    public CellGrid<T> PutGrid<T>(Func<Node, T> build, float width = 184, float ratio = 1) where T : Component
    {
        var grid = CellGrid.Put(Body, build, width, ratio);
        Soften(grid.List.Area);
        return grid;
    }

    /// <summary>Lets what is scrolled in the body fade out below the bar.</summary>
    public void Soften(ScrollArea area) => ScrollVeil.Put(area, Ground);

    // From the window's upper edge to the middle of the bar.
    private static float Middle => Measures.Of(44, phone: 30);

    protected override void OnResize()
    {
        if (_column != null) _column.Width = Measures.Column(Node.Width);
    }

    private static Node Row(Node bar, string name, float side)
    {
        var place = new Vector2(side, 1);
        float edge = Measures.Of(24, phone: 12);
        var row = new Node(name,
            bar) { AnchorMin = place, AnchorMax = place, Pivot = new Vector2(side, 0.5f), Offset = new Vector2(side > 0 ? -edge : edge, -Middle) };
        return row.AsRow(gap: Measures.Of(16, phone: 10));
    }
}
