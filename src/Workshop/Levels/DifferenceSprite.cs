namespace Twinsight.Workshop.Levels;

/// <summary>A difference cut out of the finished picture, with every pixel that it changes.</summary>
/// <remarks>The sprite therefore covers the background without a visible edge, and includes things that stand in front of the difference.</remarks>
/// <param name="Box">The sprite's area on the canvas.</param>
/// <param name="Changed">The number of pixels whose change is visible.</param>
/// <param name="Contrast">The average change of these pixels, from 0 to about 475.</param>
public sealed record DifferenceSprite(Difference Difference, SKRectI Box, SKBitmap Bitmap, int Changed, double Contrast)
{
    // Smaller changes, summed over three channels, are rounding errors.
    private const int Rounding = 10;

    // Smaller changes exist but are invisible to players.
    private const int Visible = 24;

    /// <summary>Cuts out a difference by comparing an area painted with and without it.</summary>
    public static unsafe DifferenceSprite Cut(Difference difference, SKRectI area, SKBitmap with, SKBitmap without)
    {
        int width = area.Width, height = area.Height, changed = 0;
        var mask = new bool[width * height];
        int left = width, top = height, right = -1, bottom = -1;
        double sum = 0;
        for (int y = 0; y < height; y++)
        {
            byte* a = (byte*)with.GetPixels() + y * with.RowBytes, b = (byte*)without.GetPixels() + y * without.RowBytes;
            for (int x = 0; x < width; x++, a += 4, b += 4)
            {
                int blue = a[0] - b[0], green = a[1] - b[1], red = a[2] - b[2];
                int change = Math.Abs(blue) + Math.Abs(green) + Math.Abs(red);
                if (change < Rounding) continue;
                // Two more pixels on every side keep the edge of the background's version from showing through.
                int x0 = Math.Max(0, x - 2), x1 = Math.Min(width - 1, x + 2), y0 = Math.Max(0, y - 2), y1 = Math.Min(height - 1, y + 2);
                for (int v = y0; v <= y1; v++) mask.AsSpan(v * width + x0, x1 - x0 + 1).Fill(true);
                left = Math.Min(left, x0);
                right = Math.Max(right, x1);
                top = Math.Min(top, y0);
                bottom = Math.Max(bottom, y1);
                if (!IsVisible(blue, green, red)) continue;
                changed++;
                sum += ContrastOf(blue, green, red);
            }
        }
        if (changed == 0) throw new InvalidDataException($"the difference {difference.Name} changes nothing visible");
        var bitmap = new SKBitmap(new SKImageInfo(right - left + 1, bottom - top + 1, SKColorType.Bgra8888, SKAlphaType.Premul));
        for (int y = top; y <= bottom; y++)
        {
            uint* from = (uint*)((byte*)with.GetPixels() + y * with.RowBytes) + left;
            uint* to = (uint*)((byte*)bitmap.GetPixels() + (y - top) * bitmap.RowBytes);
            for (int x = left; x <= right; x++, from++, to++) *to = mask[y * width + x] ? *from : 0;
        }
        return new DifferenceSprite(difference, SKRectI.Create(area.Left + left, area.Top + top, bitmap.Width, bitmap.Height), bitmap, changed, sum / changed);
    }

    internal static bool IsVisible(int blue, int green, int red) => Math.Abs(blue) + Math.Abs(green) + Math.Abs(red) >= Visible;

    internal static double ContrastOf(int blue, int green, int red) => Math.Sqrt(blue * blue * 0.5 + green * green * 2 + red * red);
}
