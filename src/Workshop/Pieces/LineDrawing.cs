namespace Twinsight.Workshop.Pieces;

/// <summary>Creates the line drawing of a painted thing: paper inside, an outline around it, and finer lines where two colours meet.</summary>
internal static class LineDrawing
{
    // Half the width of inner lines, and the width of the outline. Many screens show the picture at half its size.
    private const int Fine = 2, Broad = 5;

    // The contrast between two colours at which a faint and a full line is drawn. The shading of round things stays below it.
    private const float Faintest = 56, Strongest = 170;

    // Inner lines are lighter than the outline.
    private const float Inside = 0.85f;

    private static readonly SKColor Paper = new(0xff, 0xfd, 0xf6), Ink = new(0x84, 0x70, 0x98);

    public static unsafe Layer Trace(Layer whole)
    {
        var thing = whole.Picture;
        int width = thing.Width, height = thing.Height, row = thing.RowBytes;
        var lines = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        byte* from = (byte*)thing.GetPixels();
        for (int y = 0; y < height; y++)
        {
            byte* to = (byte*)lines.GetPixels() + y * lines.RowBytes;
            for (int x = 0; x < width; x++, to += 4)
            {
                byte alpha = from[y * row + x * 4 + 3];
                if (alpha == 0) continue;
                float ink = Math.Max(Outline(x, y), Inside * Math.Clamp((Change(x, y) - Faintest) / (Strongest - Faintest), 0, 1));
                float opacity = alpha / 255f;
                to[0] = (byte)((Paper.Blue + (Ink.Blue - Paper.Blue) * ink) * opacity);
                to[1] = (byte)((Paper.Green + (Ink.Green - Paper.Green) * ink) * opacity);
                to[2] = (byte)((Paper.Red + (Ink.Red - Paper.Red) * ink) * opacity);
                to[3] = alpha;
            }
        }
        return new Layer(whole.Box, lines);

        byte* At(int x, int y) => from + Math.Clamp(y, 0, height - 1) * row + Math.Clamp(x, 0, width - 1) * 4;

        // The surroundings of the thing are transparent, but at the edge of the picture the thing is only cut off.
        int Alpha(int x, int y) =>
            (x < 0 || y < 0 || x >= width || y >= height) && PiecePicture.Canvas.Contains(whole.Box.Left + x, whole.Box.Top + y) ? 0 : At(x, y)[3];

        float Outline(int x, int y)
        {
            const int slanted = (int)(Broad * 0.7f);
            int straight = Math.Min(Math.Min(Alpha(x - Broad, y), Alpha(x + Broad, y)), Math.Min(Alpha(x, y - Broad), Alpha(x, y + Broad)));
            int diagonal = Math.Min(Math.Min(Alpha(x - slanted, y - slanted), Alpha(x + slanted, y + slanted)),
                Math.Min(Alpha(x - slanted, y + slanted), Alpha(x + slanted, y - slanted)));
            // Divided by the pixel's own alpha, so that transparent things such as glass get an outline too.
            return Math.Max(0, 1 - (float)Math.Min(straight, diagonal) / At(x, y)[3]);
        }

        int Change(int x, int y) => Math.Max(
            Math.Max(Distance(At(x - Fine, y), At(x + Fine, y)), Distance(At(x, y - Fine), At(x, y + Fine))),
            Math.Max(Distance(At(x - Fine, y - Fine), At(x + Fine, y + Fine)), Distance(At(x - Fine, y + Fine), At(x + Fine, y - Fine))));
    }

    private static unsafe int Distance(byte* a, byte* b) => Math.Abs(a[0] - b[0]) + Math.Abs(a[1] - b[1]) + Math.Abs(a[2] - b[2]);
}
