namespace Twinsight.LiveOps;

/// <summary>A cloud with a flat lower edge.</summary>
internal sealed class MapCloud : ThemedDrawing
{
    public MapCloud() => CatchesInput = false;

    protected override bool ShouldCachePixels => true;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        var (w, h) = (size.X, size.Y);
        using var path = new SKPathBuilder();
        path.AddRoundRect(new SKRoundRect(new SKRect(0, 0.5f * h, w, h), 0.25f * h));
        path.AddCircle(0.17f * w, 0.67f * h, 0.32f * h);
        path.AddCircle(0.4f * w, 0.5f * h, 0.5f * h);
        path.AddCircle(0.69f * w, 0.6f * h, 0.4f * h);
        path.AddCircle(0.86f * w, 0.74f * h, 0.26f * h);
        using var cloud = path.Detach();
        // Light from the upper left, and a bluish lower side.
        var light = NightFilter.On(GetShownColor());
        var shade = light.Mix(new SKColor(0x8C, 0x8C, 0xD0, light.Alpha), 0.34f);
        using var form = SKShader.CreateLinearGradient(new SKPoint(0.3f * w, 0.25f * h), new SKPoint(0.45f * w, h), [light, shade], null,
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = form };
        canvas.DrawPath(cloud, paint);
    }
}

/// <summary>The clouds beside a bridge. When the bridge is unlocked, they move apart as the player scrolls towards it.</summary>
public sealed class CloudsController : Component
{
    private const float Speed = 9;

    private readonly Node _left, _right;
    private float _open, _target;

    private CloudsController(Node left, Node right) => (_left, _right) = (left, right);

    /// <summary>Whether the bridge is unlocked. Otherwise the clouds don't move.</summary>
    public bool IsUnlocked { get; set; }

    // The position of the bridge in the view, relative to its height, at which the clouds are closed. At the lower edge they are open.
    private static float ClosedAt => Measures.Of(0.04f, phone: 0.06f);

    private static float OpenDistance => Measures.Of(163, phone: 72.5f);

    internal static CloudsController Put(Node parent, MapVisualSettings look)
    {
        var node = new Node("Clouds", parent);
        Node left = new("Left", node), right = new("Right", node);
        if (!Measures.IsPhone)
        {
            PutCloud(left, -511, 76, 244, 126, look.CloudsTransparentColor);
            PutCloud(right, 532, 85, 238, 122, look.CloudsTransparentColor);
        }
        PutCloud(left, Measures.Of(-292, phone: -128), Measures.Of(12, phone: 6), Measures.Of(270, phone: 133), Measures.Of(140, phone: 70),
            look.CloudsSolidColor);
        PutCloud(right, Measures.Of(292, phone: 136), Measures.Of(20, phone: 12), Measures.Of(283, phone: 150), Measures.Of(147, phone: 75),
            look.CloudsSolidColor);
        return node.Add(new CloudsController(left, right));
    }

    /// <param name="place">The position of the bridge in the view: 0 at the upper edge, 1 at the lower edge.</param>
    public void SetPercent(float place, bool animated)
    {
        if (!IsUnlocked) return;
        _target = Math.Clamp((place - ClosedAt) / (1 - ClosedAt), 0, 1);
        if (!animated) Show(_target);
    }

    protected override void OnUpdate()
    {
        if (_open == _target) return;
        float next = float.Lerp(_open, _target, 1 - MathF.Exp(-Speed * App.Current.Clock.RealDelta));
        Show(Math.Abs(next - _target) < 0.001f ? _target : next);
    }

    private void Show(float open)
    {
        _open = open;
        (_left.Offset, _right.Offset) = (new Vector2(-open * OpenDistance, 0), new Vector2(open * OpenDistance, 0));
    }

    private static void PutCloud(Node side, float x, float y, float width, float height, SKColor color) =>
        new Node("Cloud", side) { Offset = new Vector2(x, y), Size = new Vector2(width, height) }.Add(new MapCloud { Color = color });
}
