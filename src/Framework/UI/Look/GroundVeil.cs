namespace Twinsight.Framework.UI.Look;

/// <summary>Shows a strip of a screen's ground once more, over what is scrolled there, so that this fades away instead of being cut off.</summary>
/// <param name="edge">Where nothing shines through.</param>
public sealed class GroundVeil(Ground ground, Edge edge = Edge.Top) : ThemedDrawing
{
    private (Vector2 Place, Vector2 Whole) _seen;

    /// <summary>How much of the strip fades, at its inner side; all of it unless given. Nothing shines through the rest.</summary>
    public float? Softness { get; init; }

    /// <summary>How much of the strip lets nothing through, when the rest is to fade.</summary>
    public float Firm { get; init; }

    /// <summary>A place on the way through the soft part, from its firm side, and how much of the ground is seen there. It fades evenly unless given.</summary>
    public (float Way, float Alpha) Bend { get; init; } = (0.5f, 0.5f);

    protected override bool KeepsPixels => true;

    protected override void OnCreate() => CatchesInput = false;

    protected override void OnLateUpdate()
    {
        var rect = ground.Node.Rect;
        var corner = ground.Node.FromWorld(Node.WorldPoint(new Vector2(Node.Rect.Left, Node.Rect.Top)));
        var seen = (new Vector2(corner.X - rect.Left, rect.Top - corner.Y), ground.Node.Size);
        if (seen == _seen) return;
        _seen = seen;
        Changed();
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        var all = new SKRect(0, 0, size.X, size.Y);
        canvas.ClipRect(all);
        canvas.SaveLayer(all, null);
        canvas.Save();
        canvas.Translate(-_seen.Place.X, -_seen.Place.Y);
        ground.Paint(canvas, _seen.Whole);
        canvas.Restore();
        bool isAcross = edge is Edge.Left or Edge.Right;
        float way = isAcross ? size.X : size.Y, soft = Softness ?? way - Firm;
        var (from, to) = edge is Edge.Top or Edge.Left ? (way - soft, way) : (soft, 0f);
        SKColor[] seen = [SKColors.White, SKColors.White.WithAlpha((byte)(Bend.Alpha * 255)), SKColors.White.WithAlpha(0)];
        using var fade = SKShader.CreateLinearGradient(At(from), At(to), seen, [0, Bend.Way, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
        canvas.DrawRect(all, paint);
        canvas.Restore();

        SKPoint At(float place) => isAcross ? new(place, 0) : new(0, place);
    }
}
