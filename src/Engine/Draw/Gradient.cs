namespace Twinsight.Engine;

/// <summary>A gradient of two or three colours.</summary>
/// <param name="Angle">The direction from the first to the last colour in degrees: 0 is up, 90 right, 180 down.</param>
public sealed record Gradient(SKColor First, SKColor Last, SKColor? Middle = null, float Angle = 180)
{
    /// <summary>Creates a shader that covers a rectangle from corner to corner; the caller disposes it.</summary>
    internal SKShader CreateShader(SKRect rect, SKColor tint, float light)
    {
        var (sin, cos) = MathF.SinCos(Angle * (MathF.PI / 180));
        float half = (MathF.Abs(rect.Width * sin) + MathF.Abs(rect.Height * cos)) / 2;
        var way = new SKPoint(sin * half, -cos * half);
        var middle = new SKPoint(rect.MidX, rect.MidY);
        SKColor Seen(SKColor color) => color.Multiply(tint).ScaleBrightness(light);
        SKColor[] colors = Middle is { } between ? [Seen(First), Seen(between), Seen(Last)] : [Seen(First), Seen(Last)];
        return SKShader.CreateLinearGradient(middle - way, middle + way, colors, null, SKShaderTileMode.Clamp);
    }
}
