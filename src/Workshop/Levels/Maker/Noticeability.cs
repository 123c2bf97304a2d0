namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Measures how noticeable a difference is at a glance, at the size in which players see it.</summary>
internal static class Noticeability
{
    // A picture is 575 px wide in a small window, so about three pixels of the canvas are one of the player's. Details finer than three of those look like
    // texture at a glance.
    private const int Glance = 8;

    // The minimum contrast for a cell to count.
    private const double Quiet = 16;

    /// <summary>Returns the side of a square, in pixels of the canvas, that would be as noticeable if it changed from white to black.</summary>
    public static double Of(SKBitmap with, SKBitmap without)
    {
        double sum = 0;
        for (int top = 0; top < with.Height; top += Glance)
            for (int left = 0; left < with.Width; left += Glance)
            {
                var cell = new SKRectI(left, top, Math.Min(with.Width, left + Glance), Math.Min(with.Height, top + Glance));
                sum += Math.Max(0, Contrast(with, without, cell) - Quiet) * cell.Width * cell.Height;
            }
        return Math.Sqrt(sum / 475);
    }

    // Returns the contrast between the average colours of a cell.
    private static unsafe double Contrast(SKBitmap one, SKBitmap other, SKRectI cell)
    {
        int blue = 0, green = 0, red = 0, area = cell.Width * cell.Height;
        for (int y = cell.Top; y < cell.Bottom; y++)
        {
            byte* a = (byte*)one.GetPixels() + y * one.RowBytes + cell.Left * 4, b = (byte*)other.GetPixels() + y * other.RowBytes + cell.Left * 4;
            for (int x = cell.Left; x < cell.Right; x++, a += 4, b += 4)
            {
                blue += a[0] - b[0];
                green += a[1] - b[1];
                red += a[2] - b[2];
            }
        }
        return DifferenceSprite.ContrastOf(blue / area, green / area, red / area);
    }
}
