namespace Twinsight.Framework.UI.Windows;

/// <summary>The common parts of a full screen: the background, a bar with a back button and a title, and the area for the content.</summary>
/// <remarks>
/// <code>
/// var screen = ScreenFrame.Put(window, "album_title");
/// Counter.Put(screen.Right, "coin", coins);
/// var grid = screen.PutGrid(cell => LevelCell.Put(cell));
/// </code>
/// All parts adapt to the window's size and stay within the safe area.
/// </remarks>
public sealed class ScreenFrame : Component
{
    private Node? _column;

    private ScreenFrame(ScreenBackground background, Node bar, Node body, Node left, Node right) =>
        (Background, Bar, Body, Left, Right) = (background, bar, body, left, right);

    public ScreenBackground Background { get; }

    /// <summary>The title; null if the screen was created without one.</summary>
    public Text? Title { get; private init; }

    /// <summary>The whole bar, for elements in its middle.</summary>
    public Node Bar { get; }

    /// <summary>The row at the left end of the bar. It starts with the back button.</summary>
    public Node Left { get; }

    /// <summary>The row at the right end of the bar.</summary>
    public Node Right { get; }

    /// <summary>The area below the bar, in the full width of the screen.</summary>
    public Node Body { get; }

    /// <summary>The middle column of the body, for cards and texts. Its width depends on the screen; see <see cref="Measures.GetColumnWidth"/>.</summary>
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

    /// <param name="hasBack">Whether to add a back button. Menus have other elements there.</param>
    /// <param name="hasTabs">Whether to leave room for a tab bar, which has to be added to the window.</param>
    /// <param name="light">Background colours for the light theme, for events; null for the default.</param>
    /// <param name="isBetween">Whether the screen is shown between two scenes. It then has
    /// the same background as these scenes, so that the animals in it don't jump.</param>
    public static ScreenFrame Put(
        Node window, Words? title = null, bool hasBack = true, bool hasTabs = false, BackgroundColors? light = null, bool isBetween = false)
    {
        float tabs = hasTabs ? TabBar.Height : 0;
        var background = window.Add(isBetween
            ? ScreenBackground.CreateForTransition()
            : new ScreenBackground { CoveredHeight = tabs, Light = light, Animals = LandscapeAnimals.Reading, ContentWidth = Measures.MaxColumnWidth });
        var safe = new Node("Safe", window).Stretch();
        safe.Add(new SafeAreaContent());
        var body = new Node("Body", safe).Stretch(top: 2 * Middle, bottom: tabs);
        var bar = new Node("Bar", safe).Stretch().Inset(Edge.Top, 0, 2 * Middle);
        Node left = AddRow(bar, "Left", 0), right = AddRow(bar, "Right", 1);
        if (hasBack) Buttons.Round(left, "back").GoesBack();
        return window.Add(new ScreenFrame(background, bar, body, left, right)
        {
            Title = title is { } words ? TitleLine.Put(bar, words, Middle, left, right) : null,
        });
    }

    /// <summary>Fills the body with a grid of equal cells; see <see cref="CellGrid"/>.</summary>
    public CellGrid<T> PutGrid<T>(Func<Node, T> build, float width = 184, float ratio = 1) where T : Component
    {
        var grid = CellGrid.Put(Body, build, width, ratio);
        FadeTopEdge(grid.List.Area);
        return grid;
    }

    /// <summary>Fades out the content of a scroll area below the bar.</summary>
    public void FadeTopEdge(ScrollArea area) => ScrollEdgeFade.Put(area, Background);

    // The distance from the upper edge of the window to the middle of the bar.
    private static float Middle => Measures.Of(44, phone: 30);

    protected override void OnResize()
    {
        if (_column != null) _column.Width = Measures.GetColumnWidth(Node.Width);
    }

    private static Node AddRow(Node bar, string name, float side)
    {
        var place = new Vector2(side, 1);
        float edge = Measures.Of(24, phone: 12);
        var row = new Node(name,
            bar) { AnchorMin = place, AnchorMax = place, Pivot = new Vector2(side, 0.5f), Offset = new Vector2(side > 0 ? -edge : edge, -Middle) };
        return row.AsRow(gap: Measures.Of(16, phone: 10));
    }
}
