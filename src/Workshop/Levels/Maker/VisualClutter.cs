namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Measures how busy each part of a picture is: a change among many things is less noticeable than one in an empty sky.</summary>
internal sealed class VisualClutter
{
    // The size of a cell in pixels. Finer details look like texture at a glance.
    private const int Cell = 16;

    // The number of pixels around a change that count, because players see them at the same glance.
    private const int Reach = 64;

    private readonly SKBitmap _cells;

    /// <param name="picture">A picture of the whole canvas.</param>
    public VisualClutter(SKBitmap picture) =>
        _cells = picture.Resize(new SKImageInfo(picture.Width / Cell, picture.Height / Cell), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));

    /// <summary>Returns the average contrast between neighbouring cells around an area of the canvas.</summary>
    public double MeasureAround(SKRectI place)
    {
        place.Offset(0, -Painter.FullArea.Top);
        place.Inflate(Reach, Reach);
        int left = Math.Max(0, place.Left / Cell), top = Math.Max(0, place.Top / Cell);
        int right = Math.Min(_cells.Width - 1, place.Right / Cell), bottom = Math.Min(_cells.Height - 1, place.Bottom / Cell);
        double sum = 0;
        int pairs = 0;
        for (int y = top; y < bottom; y++)
            for (int x = left; x < right; x++, pairs += 2)
                sum += Contrast(x, y, x + 1, y) + Contrast(x, y, x, y + 1);
        return pairs == 0 ? 0 : sum / pairs;
    }

    private double Contrast(int x, int y, int otherX, int otherY)
    {
        SKColor a = _cells.GetPixel(x, y), b = _cells.GetPixel(otherX, otherY);
        return DifferenceSprite.ContrastOf(a.Blue - b.Blue, a.Green - b.Green, a.Red - b.Red);
    }
}
