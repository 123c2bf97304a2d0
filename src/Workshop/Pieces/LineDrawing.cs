namespace Twinsight.Workshop.Pieces;

/// <summary>Makes the line drawing of a painted thing: paper inside, a line where two colours meet.</summary>
internal static class LineDrawing
{
    // Half the width of a line.
    private const int Reach = 2;

    // How far apart two colours must be for a faint line, and for a full one; the shade on a round thing has none.
    private const float Faintest = 46, Strongest = 150;

    private static readonly SKColor Paper = new(0xff, 0xfd, 0xf6), Ink = new(0x8f, 0x7c, 0xa0);

    public static unsafe SKBitmap Trace(SKBitmap thing)
    {
        int width = thing.Width, height = thing.Height, row = thing.RowBytes;
        var lines = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        byte* from = (byte*)thing.GetPixels();
        for (int y = 0; y < height; y++)
        {
            int above = Math.Max(0, y - Reach) * row, below = Math.Min(height - 1, y + Reach) * row;
            byte* to = (byte*)lines.GetPixels() + y * lines.RowBytes;
            for (int x = 0; x < width; x++, to += 4)
            {
                byte alpha = from[y * row + x * 4 + 3];
                if (alpha == 0) continue;
                int left = Math.Max(0, x - Reach) * 4, right = Math.Min(width - 1, x + Reach) * 4, here = x * 4;
                int change = Math.Max(
                    Math.Max(Distance(from + y * row + left, from + y * row + right), Distance(from + above + here, from + below + here)),
                    Math.Max(Distance(from + above + left, from + below + right), Distance(from + above + right, from + below + left)));
                float ink = Math.Clamp((change - Faintest) / (Strongest - Faintest), 0, 1);
                float opacity = alpha / 255f;
                to[0] = (byte)((Paper.Blue + (Ink.Blue - Paper.Blue) * ink) * opacity);
                to[1] = (byte)((Paper.Green + (Ink.Green - Paper.Green) * ink) * opacity);
                to[2] = (byte)((Paper.Red + (Ink.Red - Paper.Red) * ink) * opacity);
                to[3] = alpha;
            }
        }
        return lines;
    }

    // The edge of the thing counts as much as two very unlike colours.
    private static unsafe int Distance(byte* a, byte* b) => Math.Abs(a[0] - b[0]) + Math.Abs(a[1] - b[1]) + Math.Abs(a[2] - b[2]) + 2 * Math.Abs(a[3] - b[3]);
}
