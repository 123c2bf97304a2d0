namespace Twinsight.LiveOps;

/// <summary>A bubble with the picture of a level, which points to it.</summary>
public sealed class LiveOpsLevelPreviewController : Component
{
    private const float HideSeconds = 0.2f, ShowSeconds = 0.33f;
    private const float ArrowHeight = 22, AboveLevel = 7, Corner = 36;

    // How much of a picture may rather be hidden than that the bubble moves aside by one, or below its level.
    private const float Step = 12, AsideCost = 8, BelowCost = 4000;

    private readonly Func<Box, float>? _hides;
    private readonly Group _group;
    private readonly Node _arrow;
    private readonly Image _image;
    private Node? _target;
    private Tween? _fade;
    private (Vector2 Level, Vector2 Area) _placed;

    private LiveOpsLevelPreviewController(Group group, Node arrow, Image image, SimpleButton button, Func<Box, float>? hides) =>
        (_group, _arrow, _image, Button, _hides) = (group, arrow, image, button, hides);

    /// <summary>The whole bubble.</summary>
    public SimpleButton Button { get; }

    public bool IsShown { get; private set; }

    /// <summary>How far the bubble reaches from its level's middle, upwards or downwards.</summary>
    internal static float Room => Reach + AboveLevel + ArrowHeight + Size.Y + 8;

    private static float Reach => Measures.Of(64, phone: 52);

    private static Vector2 Size => Measures.Of(new Vector2(216, 139), phone: new Vector2(160, 103));

    /// <param name="area">Above which it lies, and whose sides it keeps within.</param>
    /// <param name="hides">Tells how bad it is to hide a part of the area; without it the bubble is always above the middle of its level.</param>
    public static LiveOpsLevelPreviewController Put(Node area, Func<Box, float>? hides = null)
    {
        var node = new Node("Preview", area) { Size = Size, Pivot = new Vector2(0.5f, 0) };
        var arrow = new Node("Arrow",
            node) { Anchor = new Vector2(0.5f, 0), Pivot = new Vector2(0.5f, 1), Size = new Vector2(34, ArrowHeight), Offset = new Vector2(0, 1) };
        var plate = node.Add(new Plate { Radius = 18, Color = SKColors.White, Shadows = [new Shadow(0, 10, 24, SKColors.Black.WithAlpha(56))] });
        arrow.Add(new Tip { Color = SKColors.White, CatchesInput = false });
        var inside = new Node("Inside", node).Stretch(6, 6, 6, 6);
        inside.Add(new Mask { Radius = 12 });
        inside.Add(new LocalizedRectNode());
        var image = new Node("Picture", inside).Stretch().Add(new Image { Fit = PictureFit.Cover, CatchesInput = false });
        var button = node.Add(new SimpleButton());
        button.Button.Target = plate;
        var group = node.Add(new Group { Alpha = 0, CatchesInput = false });
        return node.Add(new LiveOpsLevelPreviewController(group, arrow, image, button, hides));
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
        var middle = area.FromWorld(level.WorldPoint(Vector2.Zero));
        if (_placed == (middle, area.Size)) return;
        _placed = (middle, area.Size);
        float reach = Math.Max(level.Rect.Top, Measures.Of(52, phone: 46)) + AboveLevel + ArrowHeight;
        (Node.LocalPosition, bool isBelow) = FindPlace(middle, reach, area.Width);
        float corner = Node.Width / 2 - Corner;
        (_arrow.Anchor, _arrow.Scale) = isBelow ? (new Vector2(0.5f, 1), new Vector2(1, -1)) : (new Vector2(0.5f, 0), Vector2.One);
        _arrow.Offset = new Vector2(Math.Clamp(middle.X - Node.LocalPosition.X, -corner, corner), isBelow ? -1 : 1);
    }

    /// <summary>Where the bubble hides least: above its level, a little aside of there, or below it.</summary>
    private (Vector2 Place, bool IsBelow) FindPlace(Vector2 level, float reach, float width)
    {
        float most = Math.Max(0, width / 2 - Node.Width / 2 - 12), x = Math.Clamp(level.X, -most, most);
        Vector2 above = new(x, level.Y + reach), below = new(x, level.Y - reach - Node.Height);
        if (_hides == null) return (above, false);
        var (best, found) = (float.MaxValue, above);
        for (float shift = Corner - Node.Width / 2; shift <= Node.Width / 2 - Corner; shift += Step)
        {
            x = Math.Clamp(level.X + shift, -most, most);
            Try(above with { X = x }, 0);
            Try(below with { X = x }, BelowCost);
        }
        return (found, found.Y < level.Y);

        void Try(Vector2 place, float cost)
        {
            cost += _hides(new Box(place - new Vector2(Node.Width / 2, 0), Node.Size)) + Math.Abs(place.X - level.X) * AsideCost;
            if (cost < best) (best, found) = (cost, place);
        }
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
