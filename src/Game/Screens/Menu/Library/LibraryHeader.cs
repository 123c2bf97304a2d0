namespace Twinsight.Game;

/// <summary>Keeps the header of the current stage above the rows, and fades everything that scrolls under the header or the screen's bar.</summary>
internal sealed class LibraryHeader : Component
{
    public const float Softness = 16;

    private const float Frame = 8;

    // The header fades out over this distance under the bar. It is short, because a header right below the bar must be readable.
    private const float FadeDistance = 24;

    // The remaining opacity of everything else at the lower edge of the bar.
    private const float OpacityAtBar = 0.28f;

    private readonly WindowMask _window;
    private readonly Mask _mask;
    private readonly LevelsStage _stage;
    private readonly SoftEdge _underStage, _underBar;
    private readonly Group _group;
    private RowDataStage? _shown;

    private LibraryHeader(WindowMask window, Mask mask, LevelsStage stage, Group group, SoftEdge underStage, SoftEdge underBar) =>
        (_window, _mask, _stage, _group, _underStage, _underBar) = (window, mask, stage, group, underStage, underBar);

    /// <summary>How far the library is visible above its upper edge, under the bar.</summary>
    public static float UnderBar => Measures.Of(14, phone: 10);

    private static float BarSoftness => Measures.Of(44, phone: 36);

    /// <summary>The distance from the library's upper edge to the visible part of the rows.</summary>
    public float Bottom => _window.Top;

    public static LibraryHeader Put(Node library, WindowMask window, ScreenBackground background)
    {
        var underStage = SoftEdge.Put(library, new BackgroundFade(background), Softness);
        var underBar = SoftEdge.Put(library, new BackgroundFade(background) { Bend = (0.4f, 1 - OpacityAtBar) }, BarSoftness);
        var node = new Node("Head", library).Stretch().Inset(Edge.Top, 0, LevelsStage.Height);
        var mask = node.Add(new Mask());
        var stage = LevelsStage.Put(node);
        return node.Add(new LibraryHeader(window, mask, stage, node.Add(new Group()), underStage, underBar));
    }

    public void SetSideMargin(float left)
    {
        Node.Stretch(left, 0, left).Inset(Edge.Top, 0, LevelsStage.Height);
        // As wide as the cells with their frames.
        _underStage.SetSideMargin(left - Frame);
    }

    /// <param name="top">The position of the header, which may be out of view together with the banners.</param>
    /// <param name="next">The position where the rows of the stage end. They push the header out.</param>
    /// <param name="fold">How far the banners have scrolled up.</param>
    public void Show(RowDataStage? stage, float top, float next, float fold)
    {
        if (stage != null && stage != _shown) _stage.SetStage(stage);
        _shown = stage;
        float pushed = Math.Clamp(top + LevelsStage.Height - next, 0, LevelsStage.Height);
        Node.Offset = new Vector2(Node.Offset.X, -top - LevelsStage.Height * (1 - Node.Pivot.Y));
        _stage.Node.Offset = new Vector2(0, pushed);
        // The mask would also hide the tooltip above the header, so it is only used while the header is being pushed out.
        _mask.Enabled = pushed > 0;
        _window.Top = Math.Max(-UnderBar, top + LevelsStage.Height - pushed);
        _group.Alpha = Math.Clamp(1 + top / FadeDistance, 0, 1);
        _underBar.Show(-UnderBar, fold);
    }

    /// <summary>Softens the edge below the header if it would cut through a row.</summary>
    /// <param name="top">The upper edge of the row's pictures.</param>
    /// <param name="bottom">The lower edge of the row's pictures.</param>
    public void SoftenEdge(float top, float bottom) => _underStage.Show(Bottom, Math.Min(bottom, Bottom + Softness) - Math.Max(top, Bottom));
}

/// <summary>A mask that shows only what lies below a given height.</summary>
internal sealed class WindowMask : Mask
{
    private float _top;

    /// <summary>The distance from the node's upper edge; below 0 to show content above the node.</summary>
    public float Top
    {
        get => _top;
        set => Set(ref _top, value);
    }

    // A half-covered row of pixels would be visible as a line, so the edge is not antialiased.
    protected override void Clip(SKCanvas canvas, Vector2 size) => canvas.ClipRect(new SKRect(0, _top, size.X, size.Y), antialias: false);

    public override Box Window => new(Node.Rect.Min, Node.Rect.Size - new Vector2(0, _top));
}

/// <summary>Fades scrolled content into the background at an edge, instead of cutting it off.</summary>
internal sealed class SoftEdge : Component
{
    private readonly Group _group;
    private readonly float _height;

    private SoftEdge(Group group, float height) => (_group, _height) = (group, height);

    public static SoftEdge Put(Node parent, BackgroundFade fade, float height)
    {
        var node = new Node("Soft edge", parent).Stretch().Inset(Edge.Top, 0, height);
        node.Add(fade);
        return node.Add(new SoftEdge(node.Add(new Group()), height));
    }

    public void SetSideMargin(float left) => Node.Stretch(left, 0, left).Inset(Edge.Top, 0, _height);

    /// <param name="covered">The height of the content under the edge; 0 hides the fade.</param>
    public void Show(float top, float covered)
    {
        _group.Alpha = Math.Clamp(covered / _height, 0, 1);
        Node.Inset(Edge.Top, top, _height);
    }
}
