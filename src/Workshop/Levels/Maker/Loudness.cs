namespace Twinsight.Workshop.Levels.Maker;

/// <summary>How strongly a difference calls: what is left of it at the size of play, and at a glance.</summary>
internal static class Loudness
{
    // About three pixels of a panel that is 575 px wide: what is finer than this is texture to a glancing eye.
    private const int Cell = 8;

    // A cell that changes less says nothing.
    private const double Quiet = 16;

    /// <summary>The side of a square in pixels of the canvas that would call as strongly if it changed from white to black.</summary>
    public static unsafe double Of(SKBitmap with, SKBitmap without)
    {
        double sum = 0;
        for (int top = 0; top < with.Height; top += Cell)
            for (int left = 0; left < with.Width; left += Cell)
            {
                int bottom = Math.Min(with.Height, top + Cell), right = Math.Min(with.Width, left + Cell), blue = 0, green = 0, red = 0;
                for (int y = top; y < bottom; y++)
                {
                    byte* a = (byte*)with.GetPixels() + y * with.RowBytes + left * 4, b = (byte*)without.GetPixels() + y * without.RowBytes + left * 4;
                    for (int x = left; x < right; x++, a += 4, b += 4)
                    {
                        blue += a[0] - b[0];
                        green += a[1] - b[1];
                        red += a[2] - b[2];
                    }
                }
                int area = (bottom - top) * (right - left);
                sum += Math.Max(0, Sprite.ContrastOf(blue / area, green / area, red / area) - Quiet) * area;
            }
        return Math.Sqrt(sum / 475);
    }
}
