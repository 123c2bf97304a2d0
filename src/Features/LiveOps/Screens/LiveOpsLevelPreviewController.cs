namespace Twinsight.LiveOps;

/// <summary>A bubble with the picture of a level, which points to it.</summary>
public sealed class LiveOpsLevelPreviewController : Component
{
    private const float HideSeconds = 0.2f, ShowSeconds = 0.33f;
    private const float ArrowHeight = 22, AboveLevel = 7;

    private readonly Group _group;
    private readonly Node _arrow;
    private readonly Image _image;
    private Node? _target;
    private Tween? _fade;

    private LiveOpsLevelPreviewController(Group group, Node arrow, Image image, SimpleButton button) => (_group, _arrow, _image, Button) = (group, arrow, image, button);

    /// <summary>The whole bubble.</summary>
    public SimpleButton Button { get; }

    public bool IsShown { get; private set; }

    /// <param name="area">Above which it lies, and whose sides it keeps within.</param>
    public static LiveOpsLevelPreviewController Put(Node area)
    {
        var node = new Node("Preview", area) { Size = Measures.Of(new Vector2(216, 139), phone: new Vector2(160, 103)), Pivot = new Vector2(0.5f, 0) };
        var arrow = new Node("Arrow", node) { Anchor = new Vector2(0.5f, 0), Pivot = new Vector2(0.5f, 1), Size = new Vector2(34, ArrowHeight), Offset = new Vector2(0, 1) };
        var plate = node.Add(new Plate { Radius = 18, Color = SKColors.White, Shadows = [new Shadow(0, 10, 24, SKColors.Black.WithAlpha(56))] });
        arrow.Add(new Tip { Color = SKColors.White, CatchesInput = false });
        var inside = new Node("Inside", node).Stretch(6, 6, 6, 6);
        inside.Add(new Mask { Radius = 12 });
        inside.Add(new LocalizedRectNode());
        var image = new Node("Picture", inside).Stretch().Add(new Image { Fit = PictureFit.Cover, CatchesInput = false });
        var button = node.Add(new SimpleButton());
        button.Button.Target = plate;
        var group = node.Add(new Group { Alpha = 0, CatchesInput = false });
        return node.Add(new LiveOpsLevelPreviewController(group, arrow, image, button));
    }

    /// <summary>Chooses the level. What is shown already changes at once.</summary>
    public void Point(Node level, Picture picture)
    {
        (_target, _image.Picture) = (level, picture);
        Place();
    }

    public void Show(bool isAnimated) => Fade(true, isAnimated ? ShowSeconds : 0);

    public void Hide(bool isAnimated) => Fade(false, isAnimated ? HideSeconds : 0);

    /// <summary>Layouts settle late, and levels move.</summary>
    protected override void OnLateUpdate()
    {
        if (IsShown) Place();
    }

    private void Place()
    {
        if (_target is not { IsDead: false } level || Node.Parent is not { } area) return;
        var top = area.FromWorld(level.WorldPoint(new Vector2(0, Math.Max(level.Rect.Top, Measures.Of(52, phone: 46)))));
        float most = Math.Max(0, area.Width / 2 - Node.Width / 2 - 12), x = Math.Clamp(top.X, -most, most);
        Node.LocalPosition = new Vector2(x, top.Y + ArrowHeight + AboveLevel);
        float corner = Node.Width / 2 - 36;
        _arrow.Offset = _arrow.Offset with { X = Math.Clamp(top.X - x, -corner, corner) };
    }

    private void Fade(bool isShown, float seconds)
    {
        _fade?.Stop();
        (IsShown, _group.CatchesInput) = (isShown, isShown);
        float alpha = isShown ? 1 : 0;
        if (seconds > 0) _fade = _group.AlphaTo(alpha, seconds).InRealTime();
        else _group.Alpha = alpha;
    }

    /// <summary>The bubble's pointed end.</summary>
    private sealed class Tip : Drawing
    {
        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            using var path = new SKPathBuilder();
            path.MoveTo(0, 0);
            path.LineTo(size.X, 0);
            path.LineTo(size.X / 2, size.Y);
            path.Close();
            using var tip = path.Detach();
            using var paint = new SKPaint { IsAntialias = true, Color = Shown() };
            canvas.DrawPath(tip, paint);
        }
    }
}
