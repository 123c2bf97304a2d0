/*
 * Clips one heart picture along a shared zigzag so that two instances, left and right, look like a
 * whole heart that splits. Put creates both as children of the heart's node and starts their
 * animation; Draw runs for each with the current alpha. Each half destroys its own node at the
 * end, which also releases its paint.
 */
namespace Twinsight.Game;

/// <summary>One half of a heart with a jagged edge. Two halves cover a lost heart and fall apart.</summary>
public sealed class BrokenHeart : Graphic
{
    private const double CrackSeconds = 0.12, FallSeconds = 0.5;
    private const float Tilt = 18;

    // The jagged edge from top to bottom, as fractions of the heart's size.
    private static readonly SKPoint[] Crack = [new(0.52f, -0.2f), new(0.44f, 0.32f), new(0.58f, 0.48f), new(0.45f, 0.66f), new(0.52f, 1.2f)];

    private readonly Picture? _heart = Icons.Get("life-full");
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly bool _isLeft;

    private BrokenHeart(bool isLeft) => (_isLeft, CatchesInput) = (isLeft, false);

    /// <summary>Plays the breaking of the heart shown on a node.</summary>
    public static void Put(Node heart)
    {
        foreach (bool isLeft in (ReadOnlySpan<bool>)[true, false])
        {
            var half = new Node("Half", heart).Stretch().Add(new BrokenHeart(isLeft));
            float side = isLeft ? -1 : 1, width = heart.Width;
            // Offsets are absolute, not added up: on a heart 32 wide the left half goes to -1.6,
            // then to -11.2 and 19.2 down, within 0.62 seconds.
            new Sequence(half)
                .Append(half.Node.OffsetTo(new Vector2(side * width * 0.05f, 0), CrackSeconds).Ease(Easing.OutBack))
                .Append(half.Node.OffsetTo(new Vector2(side * width * 0.35f, -width * 0.6f), FallSeconds).Ease(Easing.InQuad))
                .Join(half.Node.RotationTo(-side * Tilt, FallSeconds).Ease(Easing.InQuad))
                .Join(half.AlphaTo(0, FallSeconds).Ease(Easing.InQuad))
                .OnEnd(half.Node.Destroy);
        }
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_heart == null) return;
        using var half = new SKPathBuilder();
        // The outline runs past the heart by a fifth on each side, so only the crack cuts into the
        // picture. At width 100 the left half spans from -20 to the crack at 44 to 58.
        float outside = _isLeft ? -0.2f : 1.2f;
        half.MoveTo(outside * size.X, -0.2f * size.Y);
        foreach (var point in Crack) half.LineTo(point.X * size.X, point.Y * size.Y);
        half.LineTo(outside * size.X, 1.2f * size.Y);
        half.Close();
        canvas.Save();
        using var path = half.Detach();
        canvas.ClipPath(path, antialias: true);
        _paint.Color = Fade(Color, alpha);
        _heart.Draw(canvas, new SKRect(0, 0, _heart.Size.X, _heart.Size.Y), new SKRect(0, 0, size.X, size.Y), _paint);
        // Lifts the clip, which would otherwise cut whatever is drawn next on this canvas.
        canvas.Restore();
    }

    protected override void OnDestroy() => _paint.Dispose();
}
