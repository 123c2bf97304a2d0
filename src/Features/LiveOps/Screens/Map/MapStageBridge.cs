namespace Twinsight.LiveOps;

/// <summary>The bridge between two stages. It is locked and partly covered by clouds until the first of them is completed.</summary>
public sealed class MapStageBridge : Component
{
    // The position of the sign on the bridge, relative to its length from the top.
    private const float SignPlace = 0.32f;

    private readonly LockerController _locker;
    private readonly CloudsController _clouds;

    private MapStageBridge(LockerController locker, CloudsController clouds, float top, float bottom) =>
        (_locker, _clouds, Top, Bottom) = (locker, clouds, top, bottom);

    public bool IsUnlocked { get; private set; }

    /// <summary>The upper and lower end of the bridge, measured from the top of the map.</summary>
    public float Top { get; }

    /// <inheritdoc cref="Top"/>
    public float Bottom { get; }

    /// <summary>The upper and lower end of the sign with the number of the next stage.</summary>
    public (float Top, float Bottom) Sign
    {
        get
        {
            float middle = float.Lerp(Top, Bottom, SignPlace), half = LockerController.Size.Y / 2;
            return (middle - half, middle + half);
        }
    }

    /// <summary>Adds the planks to the land, and the lock and the clouds above everything else.</summary>
    /// <param name="number">The number of the stage behind the bridge, from 1.</param>
    internal static MapStageBridge Put(Node land, Node sky, MapVisualSettings look, int number, int stages, float top, float bottom)
    {
        var bridge = new Node($"Bridge {number}", land).At(0, top, Measures.Of(104, phone: 80), bottom - top);
        (bridge.Anchor, bridge.Pivot, bridge.Offset) = (new Vector2(0.5f, 1), new Vector2(0.5f, 1), new Vector2(0, -top));
        bridge.Add(new MapPlanks(look.BridgeTopColor));
        var above = new Node($"Sky {number}", sky) { Anchor = new Vector2(0.5f, 1), Offset = new Vector2(0, -float.Lerp(top, bottom, SignPlace)) };
        var clouds = CloudsController.Put(above, look);
        return bridge.Add(new MapStageBridge(LockerController.Put(above, Words.Format("game_stage", $"{number}/{stages}"), look.GradientTop), clouds, top, bottom));
    }

    /// <param name="onUnlocked">Called when the lock has opened, before it fades out.</param>
    public void Unlock(bool isAnimated, Action? onUnlocked = null)
    {
        IsUnlocked = _clouds.IsUnlocked = true;
        _locker.Unlock(isAnimated, onUnlocked);
    }

    /// <summary>Moves the clouds according to the visible part of the map.</summary>
    /// <param name="canScroll">Whether the map can be scrolled. If not, the clouds of an unlocked bridge are always open.</param>
    public void UpdateClouds(float scrolled, float view, bool canScroll, bool animated) =>
        _clouds.SetPercent(canScroll ? (Top - scrolled) / view : 1, animated);
}

/// <summary>The lock on a bridge, with the number of the stage behind it.</summary>
public sealed class LockerController(Group pill, Node arc) : Component
{
    private const float ArcUp = 7, ArcAside = 8, UpSeconds = 0.25f, AsideSeconds = 0.25f, FadeSeconds = 0.35f;

    private Sequence? _opening;

    internal static Vector2 Size => Measures.Of(new Vector2(148, 62), phone: new Vector2(120, 50));

    internal static LockerController Put(Node parent, Words stage, SKColor color)
    {
        var plate = Cards.Put(parent, Tone.Surface).Themed(p => (p.Lip, p.Shadows) = (new Line(5, Tones.Lip), Elevation.Middle));
        var node = plate.Node;
        node.Name = "Lock";
        node.Add(new LayoutItem { MinWidth = Size.X, MinHeight = Size.Y, PreferredHeight = Size.Y });
        node.Add(new Row { Spacing = 12, Padding = new Padding(22, 0), Align = new Vector2(0.5f) });
        node.FitContent();
        var place = new Node("Padlock", node) { Size = new Vector2(22, 28) };
        place.Add(new LayoutItem { PreferredWidth = 22, PreferredHeight = 28, KeepsPreferredSize = true });
        var arc = new Node("Arc", place) { Size = new Vector2(16, 18), Offset = new Vector2(0, 4) };
        arc.Add(new Shackle()).Themed(Paint);
        new Node("Body", place) { Size = new Vector2(22, 17), Offset = new Vector2(0, -5) }.Add(new Plate { Radius = 5 }).Themed(Paint);
        new Node("Hole", place) { Size = new Vector2(4, 7), Offset = new Vector2(0, -5) }.Add(new Plate { Radius = 2 }).In(Tone.Surface);
        Labels.Line(node, TypeStyle.H2, stage);
        return node.Add(new LockerController(node.GetOrAdd<Group>(), arc));

        // On a dark background, the event's colour must be lighter.
        void Paint(Graphic part) => part.Color = Tones.IsDark ? color.Mix(SKColors.White, 0.6f) : color;
    }

    public void Unlock(bool isAnimated, Action? onUnlocked)
    {
        if (_opening is { IsActive: true }) return;
        if (!isAnimated || !Node.Active)
        {
            Node.Active = false;
            onUnlocked?.Invoke();
            return;
        }
        _opening = new Sequence(this);
        _opening.Append(arc.OffsetBy(new Vector2(0, ArcUp), UpSeconds).Ease(Easing.InOutQuad));
        _opening.Append(arc.OffsetBy(new Vector2(ArcAside, 0), AsideSeconds).Ease(Easing.InOutQuad));
        _opening.Call(() => onUnlocked?.Invoke());
        _opening.Append(pill.AlphaTo(0, FadeSeconds).Ease(Easing.InOutQuad));
        _opening.InRealTime().OnEnd(() => Node.Active = false);
    }

    /// <summary>The shackle of the padlock.</summary>
    private sealed class Shackle : Drawing
    {
        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = GetShownColor(), IsStroke = true, StrokeWidth = 4, StrokeCap = SKStrokeCap.Round };
            float radius = (size.X - 4) / 2;
            using var path = new SKPathBuilder();
            path.MoveTo(2, size.Y - 2);
            path.LineTo(2, 2 + radius);
            path.ArcTo(new SKRect(2, 2, 2 + 2 * radius, 2 + 2 * radius), 180, 180, false);
            path.LineTo(size.X - 2, size.Y - 2);
            using var arc = path.Detach();
            canvas.DrawPath(arc, paint);
        }
    }
}

/// <summary>Planks between two rails.</summary>
/// <param name="top">The colour on top of the planks, such as snow; transparent for none.</param>
internal sealed class MapPlanks(SKColor top) : Drawing
{
    private static readonly SKColor Rail = new(0x8A, 0x5A, 0x3C), Light = new(0xDF, 0xA0, 0x70), Dark = new(0xC9, 0x8B, 0x56);

    protected override bool ShouldCachePixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        float rail = size.X * 0.115f, step = size.X / 4;
        using var paint = new SKPaint { IsAntialias = true, Color = Rail };
        canvas.DrawRoundRect(0, 0, rail, size.Y, rail / 2, rail / 2, paint);
        canvas.DrawRoundRect(size.X - rail, 0, rail, size.Y, rail / 2, rail / 2, paint);
        int count = (int)((size.Y - 24) / step);
        float first = (size.Y - count * step) / 2;
        for (int i = 0; i < count; i++)
        {
            float y = first + i * step, height = step * 0.8f;
            paint.Color = i % 2 == 0 ? Light : Dark;
            canvas.DrawRoundRect(rail * 0.4f, y, size.X - rail * 0.8f, height, 5, 5, paint);
            if (top.Alpha == 0) continue;
            paint.Color = top;
            canvas.DrawRoundRect(rail * 0.4f, y - 2, size.X - rail * 0.8f, height * 0.5f, 5, 5, paint);
        }
    }
}
