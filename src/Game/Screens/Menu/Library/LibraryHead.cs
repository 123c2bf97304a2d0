namespace Twinsight.Game;

/// <summary>Keeps the header of the stage in view above the rows, which vanish below it.</summary>
internal sealed class LibraryHead : Component
{
    private const float Frame = 8;

    private readonly WindowMask _window;
    private readonly LevelsStage _stage;
    private readonly SoftEdge _underStage, _underBar;
    private RowDataStage? _shown;

    private LibraryHead(WindowMask window, LevelsStage stage, SoftEdge underStage, SoftEdge underBar) =>
        (_window, _stage, _underStage, _underBar) = (window, stage, underStage, underBar);

    /// <summary>Where the rows begin to be seen, from the upper edge of the library.</summary>
    public float Bottom => _window.Top;

    public static LibraryHead Put(Node library, WindowMask window, Ground ground)
    {
        var underStage = SoftEdge.Put(library, ground);
        var node = new Node("Head", library).Stretch().Inset(Edge.Top, 0, LevelsStage.Height);
        node.Add(new Mask());
        return node.Add(new LibraryHead(window, LevelsStage.Put(node), underStage, SoftEdge.Put(library, ground)));
    }

    public void SetSides(float left)
    {
        Node.Stretch(left, 0, left).Inset(Edge.Top, 0, LevelsStage.Height);
        // As wide as the cells with their frames.
        _underStage.SetSides(left - Frame);
    }

    /// <param name="top">Where the header is; with the banners it may go out of sight.</param>
    /// <param name="next">Where the header of the next stage is, which pushes this one away.</param>
    /// <param name="fold">How far the banners have gone up.</param>
    public void Show(RowDataStage? stage, float top, float next, float fold)
    {
        if (stage != null && stage != _shown) _stage.SetStage(stage);
        _shown = stage;
        float pushed = Math.Clamp(top + LevelsStage.Height - next, 0, LevelsStage.Height);
        Node.Offset = new Vector2(Node.Offset.X, -top - LevelsStage.Height * (1 - Node.Pivot.Y));
        _stage.Node.Offset = new Vector2(0, pushed);
        _window.Top = Math.Max(0, top + LevelsStage.Height - pushed);
        _underBar.Show(0, Math.Min(fold, top + LevelsStage.Height));
    }

    /// <param name="covered">How much of the soft edge has something below it that would else be cut.</param>
    public void Soften(float covered) => _underStage.Show(_window.Top, covered);
}

/// <summary>Shows only what is below a height.</summary>
internal sealed class WindowMask : Mask
{
    private float _top;

    /// <summary>From the upper edge.</summary>
    public float Top
    {
        get => _top;
        set => Set(ref _top, value);
    }

    protected override void Clip(SKCanvas canvas, Vector2 size) => canvas.ClipRect(new SKRect(0, _top, size.X, size.Y), antialias: true);

    public override bool Contains(Vector2 point) => base.Contains(point) && point.Y <= Node.Rect.Top - _top;
}

/// <summary>Lets what is scrolled fade into the ground at an edge instead of being cut off there.</summary>
internal sealed class SoftEdge : Component
{
    public const float Height = 16;

    private readonly Group _group;

    private SoftEdge(Group group) => _group = group;

    public static SoftEdge Put(Node parent, Ground ground)
    {
        var node = new Node("Soft edge", parent).Stretch().Inset(Edge.Top, 0, Height);
        node.Add(new GroundVeil(ground));
        return node.Add(new SoftEdge(node.Add(new Group())));
    }

    public void SetSides(float left) => Node.Stretch(left, 0, left).Inset(Edge.Top, 0, Height);

    /// <param name="covered">It is only seen as far as something is below it.</param>
    public void Show(float top, float covered)
    {
        _group.Alpha = Math.Clamp(covered / Height, 0, 1);
        Node.Inset(Edge.Top, top, Height);
    }
}
