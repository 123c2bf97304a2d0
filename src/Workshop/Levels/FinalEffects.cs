using System.Runtime.Intrinsics;

namespace Twinsight.Workshop.Levels;

/// <summary>Applies the final effects to every picture: edges waver slightly, as if cut by hand, and surfaces get brush marks and paper grain.</summary>
/// <remarks>The effects only depend on the position on the canvas, so a part that is painted separately fits into the whole.</remarks>
internal static unsafe class FinalEffects
{
    /// <summary>The number of pixels that must be painted around the wanted area.</summary>
    public const int Margin = 4;

    private const int Width = 2048, Height = 1024;

    // The size of one step in the stored bytes. The rounding is invisible, and larger number types would take 25 MB of the player's memory.
    private const float ShiftStep = 2.05f / 127, ToneStep = 0.04f / 127;
    private static readonly sbyte[] ShiftX = CreateNoise(11, 0, ShiftStep, (52, 52, 1.5f), (13, 13, 0.55f));
    private static readonly sbyte[] ShiftY = CreateNoise(23, 0, ShiftStep, (52, 52, 1.5f), (13, 13, 0.55f));
    private static readonly sbyte[] Tone = CreateNoise(37, 0.22f, ToneStep, (150, 14, 0.009f), (40, 6, 0.008f), (128, 128, 0.010f), (1, 1, 0.013f));

    // With a static constructor, the fields are initialized before several threads paint rows.
    static FinalEffects()
    {
    }

    /// <param name="raw">The area with a margin on every side, painted at double size.</param>
    /// <param name="full">The whole canvas; pixels outside it are never used.</param>
    /// <param name="picture">The target picture: opaque, or with a single thing on a transparent background.</param>
    /// <param name="row">The row of the target at which the area begins. Both have the same width.</param>
    public static void Apply(SKBitmap raw, SKRectI area, SKRectI full, SKBitmap picture, int row)
    {
        bool isOpaque = picture.AlphaType == SKAlphaType.Opaque;
        byte* source = (byte*)raw.GetPixels(), target = (byte*)picture.GetPixels() + (nint)row * picture.RowBytes;
        int sourceRow = raw.RowBytes, targetRow = picture.RowBytes;
        int left = full.Left - area.Left + Margin, top = full.Top - area.Top + Margin;
        for (int y = 0; y < area.Height; y++)
        {
            byte* o = target + y * targetRow;
            int noiseRow = ((y + area.Top) & (Height - 1)) * Width;
            for (int x = 0; x < area.Width; x++, o += 4)
            {
                int n = noiseRow + ((x + area.Left) & (Width - 1));
                float fx = Math.Clamp(x + Margin + ShiftX[n] * ShiftStep, left, left + full.Width - 1.01f) * 2;
                float fy = Math.Clamp(y + Margin + ShiftY[n] * ShiftStep, top, top + full.Height - 1.01f) * 2;
                int ix = (int)fx, iy = (int)fy;
                // A pixel is two by two samples wide and shifted, so it covers three in each direction, with the weights 1 - t, 1 and t.
                float tx = fx - ix, ty = fy - iy;
                byte* a = source + iy * sourceRow + ix * 4, b = a + sourceRow, c = b + sourceRow;
                var sum = (SumNeighbours(a, tx) * (1 - ty) + SumNeighbours(b, tx) + SumNeighbours(c, tx) * ty) * 0.25f;
                var color = Vector128.Min(sum * (1 + Tone[n] * ToneStep), Vector128.Create(255f));
                float alpha = isOpaque ? 255 : sum[3];
                // The colours are premultiplied, so they can't be larger than the alpha.
                if (!isOpaque) color = Vector128.Min(color, Vector128.Create(alpha));
                var whole = Vector128.ConvertToInt32(color.WithElement(3, alpha) + Vector128.Create(0.5f)).AsUInt32();
                var half = Vector128.Narrow(whole, whole);
                *(uint*)o = Vector128.Narrow(half, half).AsUInt32()[0];
            }
        }
    }

    /// <summary>Returns the weighted sum of three neighbouring samples, for all four channels at once.</summary>
    private static Vector128<float> SumNeighbours(byte* first, float part) =>
        LoadSample(first) * (1 - part) + LoadSample(first + 4) + LoadSample(first + 8) * part;

    private static Vector128<float> LoadSample(byte* sample) =>
        Vector128.ConvertToSingle(Vector128.WidenLower(Vector128.WidenLower(Vector128.CreateScalarUnsafe(*(uint*)sample).AsByte())).AsInt32());

    // Creates a sum of smooth noises, each with its own cell size and strength. The slant tilts long cells, so that they look like brush strokes.
    private static sbyte[] CreateNoise(int seed, float slant, float step, params (int Width, int Height, float Amount)[] noises)
    {
        var field = new float[Width * Height];
        foreach (var (cellWidth, cellHeight, amount) in noises)
        {
            int columns = Width / cellWidth, rows = Height / cellHeight;
            var random = new Random(seed++);
            var grid = new float[columns * rows];
            for (int i = 0; i < grid.Length; i++) grid[i] = random.NextSingle() * 2 - 1;
            Parallel.For(0, Height, y =>
            {
                for (int x = 0; x < Width; x++)
                {
                    float gx = x * (float)columns / Width, gy = (y + x * slant) % Height * rows / Height;
                    int x0 = (int)gx, y0 = (int)gy, x1 = (x0 + 1) % columns, y1 = (y0 + 1) % rows;
                    float tx = gx - x0, ty = gy - y0;
                    tx = tx * tx * (3 - 2 * tx);
                    ty = ty * ty * (3 - 2 * ty);
                    float a = grid[y0 * columns + x0], b = grid[y0 * columns + x1], c = grid[y1 * columns + x0], d = grid[y1 * columns + x1];
                    field[y * Width + x] += amount * (a + (b - a) * tx + (c - a) * ty + (a - b - c + d) * tx * ty);
                }
            });
        }
        return Array.ConvertAll(field, value => (sbyte)MathF.Round(Math.Clamp(value / step, -127, 127)));
    }
}
