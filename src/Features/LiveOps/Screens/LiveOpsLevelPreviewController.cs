namespace Twinsight.LiveOps;

/// <summary>A bubble with the preview of a level, which points to the level.</summary>
public sealed class LiveOpsLevelPreviewController : Component
{
    private const float HideSeconds = 0.2f, ShowSeconds = 0.33f;
    private const float ArrowHeight = 22, AboveLevel = 7, Corner = 36, Margin = 4;

    // The distance between tried positions, and their costs in the units of _getCoverCost: per unit to the side, and for a bubble below or beside its level.
    private const float Step = 12, AsideCost = 8, BelowCost = 4000, BesideCost = 3000;

    private readonly Func<Box, float>? _getCoverCost;
    private readonly Group _group;
    private readonly Node _arrow;
    private readonly Image _image;
    private Node? _target;
    private Tween? _fade;
    private (Vector2 Level, Vector2 Area) _lastLayout;

    private LiveOpsLevelPreviewController(Group group, Node arrow, Image image, SimpleButton button, Func<Box, float>? hides) =>
        (_group, _arrow, _image, Button, _getCoverCost) = (group, arrow, image, button, hides);

    /// <summary>The button that covers the whole bubble.</summary>
    public SimpleButton Button { get; }

    public bool IsShown { get; private set; }

    /// <summary>The distance from the centre of the level to the far edge of a bubble above or below it.</summary>
    internal static float FarEdgeDistance => LevelRadius + AboveLevel + ArrowHeight + Size.Y + 8;

    private static float LevelRadius => Measures.Of(64, phone: 52);

    private static Vector2 Size => Measures.Of(new Vector2(216, 139), phone: new Vector2(160, 103));

    /// <param name="area">The node that contains the bubble. The bubble stays within its left and right edges.</param>
    /// <param name="hides">Returns the cost of covering a part of the area. If null, the bubble is always centred above its level.</param>
    public static LiveOpsLevelPreviewController Put(Node area, Func<Box, float>? hides = null)
    {
        var node = new Node("Preview", area) { Size = Size, Pivot = new Vector2(0.5f, 0) };
        var arrow = new Node("Arrow",
            node) { Anchor = new Vector2(0.5f, 0), Pivot = new Vector2(0.5f, 1), Size = new Vector2(34, ArrowHeight), Offset = new Vector2(0, 1) };
        var plate = node.Add(new Plate { Radius = 18, Color = SKColors.White, Shadows = [new Shadow(0, 10, 24, SKColors.Black.WithAlpha(56))] });
        arrow.Add(new BubbleArrow { Color = SKColors.White, CatchesInput = false });
        var inside = new Node("Inside", node).Stretch(6, 6, 6, 6);
        inside.Add(new Mask { Radius = 12 });
        inside.Add(new LocalizedRectNode());
        var image = new Node("Picture", inside).Stretch().Add(new Image { Fit = PictureFit.Cover, CatchesInput = false });
        var button = node.Add(new SimpleButton());
        button.Button.Target = plate;
        var group = node.Add(new Group { Alpha = 0, CatchesInput = false });
        return node.Add(new LiveOpsLevelPreviewController(group, arrow, image, button, hides));
    }

    /// <summary>Sets the level and its picture. If the bubble is visible, it changes immediately.</summary>
    public void SetData(Node level, Picture picture)
    {
        (_target, _image.Picture) = (level, picture);
        UpdatePosition();
    }

    public void ShowAnimation(bool isAnimated) => Fade(true, isAnimated ? ShowSeconds : 0);

    public void HideAnimation(bool isAnimated) => Fade(false, isAnimated ? HideSeconds : 0);

    /// <summary>Follows the level, which moves when the layout changes or the map is scrolled.</summary>
    protected override void OnLateUpdate()
    {
        if (IsShown) UpdatePosition();
    }

    private void UpdatePosition()
    {
        if (_target is not { IsDestroyed: false } level || Node.Parent is not { } area) return;
        var middle = area.FromWorld(level.WorldPoint(Vector2.Zero));
        if (_lastLayout == (middle, area.Size)) return;
        _lastLayout = (middle, area.Size);
        float reach = Math.Max(level.Rect.Top, Measures.Of(52, phone: 46)) + AboveLevel + ArrowHeight;
        var (place, side) = FindPlace(middle, reach, area.Width);
        Node.LocalPosition = place - new Vector2(0, Node.Height / 2);
        // The arrow is on the edge that faces the level, as close to the level's centre as the bubble's corners allow.
        var most = Vector2.Max(Vector2.Zero, Node.Size / 2 - new Vector2(Corner)) * (Vector2.One - Vector2.Abs(side));
        _arrow.Anchor = new Vector2(0.5f) - side / 2;
        _arrow.Offset = Vector2.Clamp(middle - place, -most, most) + side;
        _arrow.Rotation = side.Y > 0 ? 0 : side.Y < 0 ? 180 : side.X * -90;
    }

    /// <summary>Finds the position with the lowest cost: above the level, possibly shifted to the side, below it, or beside it.</summary>
    /// <returns>The centre of the bubble, and the side of the level on which it is.</returns>
    private (Vector2 Place, Vector2 Side) FindPlace(Vector2 level, float reach, float width)
    {
        Vector2 half = Node.Size / 2, away = half + new Vector2(reach);
        float most = Math.Max(0, width / 2 - half.X - 3 * Margin);
        var (best, found) = (float.MaxValue, (Place: Within(level + new Vector2(0, away.Y)), Side: Vector2.UnitY));
        if (_getCoverCost == null) return found;
        for (float shift = Corner - half.X; shift <= half.X - Corner; shift += Step)
        {
            Try(Within(level + new Vector2(shift, away.Y)), Vector2.UnitY, 0);
            Try(Within(level + new Vector2(shift, -away.Y)), -Vector2.UnitY, BelowCost);
            if (Math.Abs(shift) > half.Y - Corner) continue;
            Try(level + new Vector2(away.X, shift), Vector2.UnitX, BesideCost);
            Try(level + new Vector2(-away.X, shift), -Vector2.UnitX, BesideCost);
        }
        return found;

        Vector2 Within(Vector2 place) => place with { X = Math.Clamp(place.X, -most, most) };

        void Try(Vector2 place, Vector2 side, float cost)
        {
            // There is often no room beside a level.
            if (Math.Abs(place.X) > width / 2 - half.X - Margin) return;
            var aside = (place - level) * (Vector2.One - Vector2.Abs(side));
            cost += _getCoverCost(new Box(place - half, Node.Size)) + (Math.Abs(aside.X) + Math.Abs(aside.Y)) * AsideCost;
            if (cost < best) (best, found) = (cost, (place, side));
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

    /// <summary>The arrow of the bubble.</summary>
    private sealed class BubbleArrow : Drawing
    {
        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            using var path = new SKPathBuilder();
            path.MoveTo(0, 0);
            path.LineTo(size.X, 0);
            path.LineTo(size.X / 2, size.Y);
            path.Close();
            using var tip = path.Detach();
            using var paint = new SKPaint { IsAntialias = true, Color = GetShownColor() };
            canvas.DrawPath(tip, paint);
        }
    }
}
