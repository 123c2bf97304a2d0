namespace Twinsight.Framework.UI.Look;

/// <summary>Draws a strip of the screen's background over scrolling content, so that the content fades out instead of being cut off.</summary>
/// <param name="edge">The edge at which the strip is opaque.</param>
public sealed class BackgroundFade(ScreenBackground background, Edge edge = Edge.Top) : ThemedDrawing
{
    private (Vector2 Place, Vector2 Whole) _lastPosition;

    /// <summary>The width of the transparent transition at the inner side of the strip; null for the whole strip. The rest is opaque.</summary>
    public float? FadeWidth { get; init; }

    /// <summary>The width of the opaque part, if <see cref="FadeWidth"/> is not set.</summary>
    public float OpaqueWidth { get; init; }

    /// <summary>A point that shapes the transition: its position, starting from the opaque side, and the opacity there. Even by default.</summary>
    public (float Way, float Alpha) Bend { get; init; } = (0.5f, 0.5f);

    protected override bool ShouldCachePixels => true;

    protected override void OnCreate() => CatchesInput = false;

    protected override void OnLateUpdate()
    {
        var rect = background.Node.Rect;
        var corner = background.Node.FromWorld(Node.WorldPoint(new Vector2(Node.Rect.Left, Node.Rect.Top)));
        var seen = (new Vector2(corner.X - rect.Left, rect.Top - corner.Y), background.Node.Size);
        if (seen == _lastPosition) return;
        _lastPosition = seen;
        Changed();
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        var all = new SKRect(0, 0, size.X, size.Y);
        canvas.ClipRect(all);
        canvas.SaveLayer(all, null);
        canvas.Save();
        canvas.Translate(-_lastPosition.Place.X, -_lastPosition.Place.Y);
        background.Paint(canvas, _lastPosition.Whole);
        canvas.Restore();
        bool isAcross = edge is Edge.Left or Edge.Right;
        float way = isAcross ? size.X : size.Y, soft = FadeWidth ?? way - OpaqueWidth;
        var (from, to) = edge is Edge.Top or Edge.Left ? (way - soft, way) : (soft, 0f);
        SKColor[] seen = [SKColors.White, SKColors.White.WithAlpha((byte)(Bend.Alpha * 255)), SKColors.White.WithAlpha(0)];
        using var fade = SKShader.CreateLinearGradient(At(from), At(to), seen, [0, Bend.Way, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
        canvas.DrawRect(all, paint);
        canvas.Restore();

        SKPoint At(float place) => isAcross ? new(place, 0) : new(0, place);
    }
}
