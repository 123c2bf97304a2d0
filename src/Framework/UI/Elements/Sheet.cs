namespace Twinsight.Framework.UI.Elements;

/// <summary>A large card with a title and a "Done" button, for settings, awards and the like. On phones it fills the screen.</summary>
public sealed class Sheet : Component
{
    /// <summary>The height of the title bar.</summary>
    public const float Head = 76;

    // Large enough that white text is readable on the coral of normal buttons.
    private static readonly ButtonSize DoneSize = new(46, 19, 20);

    private readonly float _edge = Measures.Of(20, phone: 16);
    private Node? _column;

    private Sheet(SimpleButton done, SimpleButton? back) => (Done, Back) = (done, back);

    /// <summary>Raised when the height of the column has changed.</summary>
    internal event Action? Grown;

    public SimpleButton Done { get; }

    /// <summary>The button that leads back to the previous sheet; null if there is none.</summary>
    public SimpleButton? Back { get; }

    /// <summary>The column for the content below the title. It scrolls if the content is too high.</summary>
    public Node Column
    {
        get
        {
            if (_column != null) return _column;
            var area = new Node("Rows", Node).Stretch(top: Head).Add(new ScrollArea { Enabled = false });
            _column = area.Content;
            _column.Add(new Column { Spacing = 14, ExpandWidth = true, Padding = new Padding(_edge, 0, _edge, _edge) });
            _column.Add(new Fitter { Height = Fit.Preferred });
            _column.Add(new SizeListener(() =>
            {
                Grown?.Invoke();
                area.EnableIfNeeded();
            }));
            area.Node.Add(new SizeListener(area.EnableIfNeeded));
            FadeTopEdge(area);
            return _column;
        }
    }

    /// <summary>Fades out the content of a scroll area on the sheet at the area's upper edge.</summary>
    /// <param name="ground">The colour of the sheet; null for the default.</param>
    public static void FadeTopEdge(ScrollArea area, ThemeColor? ground = null) => ScrollEdgeFade.Put(area, () => Tones.Of(ground ?? Tone.Surface));

    /// <summary>The height at which the whole content is visible without scrolling.</summary>
    internal float FullHeight => Head + (_column?.Height ?? 0);

    public static Sheet Put(Node parent, Words title, Words done, float width, float height, bool hasBack = false)
    {
        var node = Cards.Popup(parent, Measures.Of(32, phone: 0)).Node;
        node.Name = "Sheet";
        if (Measures.IsPhone) node.Stretch();
        else node.Size = new Vector2(width, height);
        var button = Buttons.Primary(node, done, size: DoneSize).AtRight(Measures.Of(20, phone: 16), 13);
        var back = hasBack ? Buttons.Round(node, "back").At(Measures.Of(20, phone: 16), Measures.Of(12, phone: 16)) : null;
        TitleLine.Put(node, title, Head / 2 - 2, back?.Node, button.Node);
        return node.Add(new Sheet(button, back));
    }
}
