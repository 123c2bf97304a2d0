namespace Twinsight.Engine;

/// <summary>Two or three colours that pass into each other.</summary>
/// <param name="Angle">The direction from first to last in degrees: 0 is up, 90 right, 180 down.</param>
public sealed record Gradient(SKColor First, SKColor Last, SKColor? Middle = null, float Angle = 180)
{
    /// <summary>Makes the gradient reach from corner to corner of a rectangle; whoever asked disposes it.</summary>
    internal SKShader Over(SKRect rect, SKColor tint, float light)
    {
        var (sin, cos) = MathF.SinCos(Angle * (MathF.PI / 180));
        float half = (MathF.Abs(rect.Width * sin) + MathF.Abs(rect.Height * cos)) / 2;
        var way = new SKPoint(sin * half, -cos * half);
        var middle = new SKPoint(rect.MidX, rect.MidY);
        SKColor Seen(SKColor color) => color.Times(tint).Lit(light);
        SKColor[] colors = Middle is { } between ? [Seen(First), Seen(between), Seen(Last)] : [Seen(First), Seen(Last)];
        return SKShader.CreateLinearGradient(middle - way, middle + way, colors, null, SKShaderTileMode.Clamp);
    }
}
