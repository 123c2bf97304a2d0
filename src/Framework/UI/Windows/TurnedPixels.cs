namespace Twinsight.Framework.UI.Screens;

/// <summary>Draws painted pixels turned by a few degrees, where no graphics card helps.</summary>
/// <remarks>
/// To turn them takes many times as long as to copy them. Two shears look the same, and do no more than that: the first moves upright
/// strips up and down, the second level ones to the sides, each a pixel farther than the one beside it.
/// </remarks>
internal static class TurnedPixels
{
    private static readonly SKSamplingOptions AsTheyAre = new(SKFilterMode.Nearest);

    /// <param name="middle">Where the picture's middle comes to lie, in pixels.</param>
    /// <param name="slope">Pixels down for each pixel to the right.</param>
    public static void Draw(SKCanvas canvas, SKImage image, SKPoint middle, float slope)
    {
        int width = image.Width, height = image.Height, strip = (int)Math.Clamp(1 / MathF.Abs(slope), 1, width);
        int more = (int)MathF.Ceiling(width / 2f * MathF.Abs(slope)) + 1, high = height + 2 * more;
        using var upright = PixelStore.Paint(new SKImageInfo(width, high), sheared =>
        {
            for (int x = 0; x < width; x += strip)
                Copy(sheared, SKRect.Create(x, 0, strip, high), image, 0, more + MathF.Round((x + strip / 2f - width / 2f) * slope));
        });
        float left = MathF.Round(middle.X - width / 2f), top = MathF.Round(middle.Y - high / 2f);
        for (int y = 0; y < high; y += strip)
        {
            float x = left - MathF.Round((y + strip / 2f - high / 2f) * slope);
            Copy(canvas, SKRect.Create(x, top + y, width, strip), upright, x, top);
        }
    }

    // To copy a part of a picture takes ten times as long as to copy all of it into a narrow place.
    private static void Copy(SKCanvas canvas, SKRect strip, SKImage image, float x, float y)
    {
        canvas.Save();
        canvas.ClipRect(strip);
        canvas.DrawImage(image, x, y, AsTheyAre);
        canvas.Restore();
    }
}
