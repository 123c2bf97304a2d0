namespace Twinsight.Game;

/// <summary>Keeps the header of the stage in view above the rows, which vanish below it, and lets fade what goes up under the screen's bar.</summary>
internal sealed class LibraryHead : Component
{
    public const float Softness = 16;

    private const float Frame = 8;

    // On its way up under the bar the header itself has faded after so much: it may rest right below it, and is to be read there.
    private const float FadeWay = 24;

    // How much of what else goes up is left on its way through the bar's lower edge.
    private const float BarLeft = 0.28f;

    private readonly WindowMask _window;
    private readonly Mask _mask;
    private readonly LevelsStage _stage;
    private readonly SoftEdge _underStage, _underBar;
    private readonly Group _group;
    private RowDataStage? _shown;

    private LibraryHead(WindowMask window, Mask mask, LevelsStage stage, Group group, SoftEdge underStage, SoftEdge underBar) =>
        (_window, _mask, _stage, _group, _underStage, _underBar) = (window, mask, stage, group, underStage, underBar);

    /// <summary>How far the library is seen beyond its upper edge, under the bar.</summary>
    public static float UnderBar => Measures.Of(14, phone: 10);

    private static float BarSoftness => Measures.Of(44, phone: 36);

    /// <summary>Where the rows begin to be seen, from the upper edge of the library.</summary>
    public float Bottom => _window.Top;

    public static LibraryHead Put(Node library, WindowMask window, Ground ground)
    {
        var underStage = SoftEdge.Put(library, new GroundVeil(ground), Softness);
        var underBar = SoftEdge.Put(library, new GroundVeil(ground) { Bend = (0.4f, 1 - BarLeft) }, BarSoftness);
        var node = new Node("Head", library).Stretch().Inset(Edge.Top, 0, LevelsStage.Height);
        var mask = node.Add(new Mask());
        var stage = LevelsStage.Put(node);
        return node.Add(new LibraryHead(window, mask, stage, node.Add(new Group()), underStage, underBar));
    }

    public void SetSides(float left)
    {
        Node.Stretch(left, 0, left).Inset(Edge.Top, 0, LevelsStage.Height);
        // As wide as the cells with their frames.
        _underStage.SetSides(left - Frame);
    }

    /// <param name="top">Where the header is; with the banners it may go out of sight.</param>
    /// <param name="next">Where the rows of the stage end, which take the header along.</param>
    /// <param name="fold">How far the banners have gone up.</param>
    public void Show(RowDataStage? stage, float top, float next, float fold)
    {
        if (stage != null && stage != _shown) _stage.SetStage(stage);
        _shown = stage;
        float pushed = Math.Clamp(top + LevelsStage.Height - next, 0, LevelsStage.Height);
        Node.Offset = new Vector2(Node.Offset.X, -top - LevelsStage.Height * (1 - Node.Pivot.Y));
        _stage.Node.Offset = new Vector2(0, pushed);
        // As long as nothing pushes it out, the tip above it is seen as well.
        _mask.Enabled = pushed > 0;
        _window.Top = Math.Max(-UnderBar, top + LevelsStage.Height - pushed);
        _group.Alpha = Math.Clamp(1 + top / FadeWay, 0, 1);
        _underBar.Show(-UnderBar, fold);
    }

    /// <summary>Softens the edge below the header, as far as one of the rows would else be cut there.</summary>
    /// <param name="top">Where its pictures begin.</param>
    /// <param name="bottom">Where they end.</param>
    public void Soften(float top, float bottom) => _underStage.Show(Bottom, Math.Min(bottom, Bottom + Softness) - Math.Max(top, Bottom));
}

/// <summary>Shows only what is below a height.</summary>
internal sealed class WindowMask : Mask
{
    private float _top;

    /// <summary>From the upper edge; below 0 for what is above that.</summary>
    public float Top
    {
        get => _top;
        set => Set(ref _top, value);
    }

    // Between whole pixels the edge would be seen as a line: what fades there would cover half of it.
    protected override void Clip(SKCanvas canvas, Vector2 size) => canvas.ClipRect(new SKRect(0, _top, size.X, size.Y), antialias: false);

    public override Box Window => new(Node.Rect.Min, Node.Rect.Size - new Vector2(0, _top));
}

/// <summary>Lets what is scrolled fade into the ground at an edge instead of being cut off there.</summary>
internal sealed class SoftEdge : Component
{
    private readonly Group _group;
    private readonly float _height;

    private SoftEdge(Group group, float height) => (_group, _height) = (group, height);

    public static SoftEdge Put(Node parent, GroundVeil veil, float height)
    {
        var node = new Node("Soft edge", parent).Stretch().Inset(Edge.Top, 0, height);
        node.Add(veil);
        return node.Add(new SoftEdge(node.Add(new Group()), height));
    }

    public void SetSides(float left) => Node.Stretch(left, 0, left).Inset(Edge.Top, 0, _height);

    /// <param name="covered">It is only seen as far as something is below it.</param>
    public void Show(float top, float covered)
    {
        _group.Alpha = Math.Clamp(covered / _height, 0, 1);
        Node.Inset(Edge.Top, top, _height);
    }
}
