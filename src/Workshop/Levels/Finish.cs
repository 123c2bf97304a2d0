namespace Twinsight.Workshop.Levels;

/// <summary>The last touch on every picture: edges waver like a hand-cut shape, and the paint gets brush marks and paper grain.</summary>
/// <remarks>It depends on the place on the canvas only, so a part painted alone fits the whole.</remarks>
internal static unsafe class Finish
{
    /// <summary>How far beyond the wanted area the raw painting must reach.</summary>
    public const int Margin = 4;

    private const int Width = 2048, Height = 1024;
    // 25 MB, which nobody needs any more once a player's levels are painted: then they go, and come again within a moment.
    private static readonly WeakReference<Fields> Known = new(null!);

    private static Fields Needed
    {
        get
        {
            lock (Known)
            {
                if (!Known.TryGetTarget(out var fields)) Known.SetTarget(fields = new Fields());
                return fields;
            }
        }
    }

    /// <param name="raw">The area with a margin on every side, painted at double size.</param>
    /// <param name="full">The whole canvas: what lies outside is never fetched into the picture.</param>
    /// <param name="isOpaque">False for a thing alone, with nothing around it.</param>
    public static SKBitmap Apply(SKBitmap raw, SKRectI area, SKRectI full, ParallelOptions work, bool isOpaque = true)
    {
        var result = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Bgra8888, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        byte* source = (byte*)raw.GetPixels(), target = (byte*)result.GetPixels();
        int sourceRow = raw.RowBytes, targetRow = result.RowBytes;
        var (shiftX, shiftY, tones) = Needed;
        int left = full.Left - area.Left + Margin, top = full.Top - area.Top + Margin;
        Parallel.For(0, area.Height, work, y =>
        {
            byte* o = target + y * targetRow;
            int noiseRow = ((y + area.Top) & (Height - 1)) * Width;
            for (int x = 0; x < area.Width; x++, o += 4)
            {
                int n = noiseRow + ((x + area.Left) & (Width - 1));
                float fx = Math.Clamp(x + Margin + shiftX[n], left, left + full.Width - 1.01f) * 2;
                float fy = Math.Clamp(y + Margin + shiftY[n], top, top + full.Height - 1.01f) * 2;
                int ix = (int)fx, iy = (int)fy;
                // A pixel is two by two samples wide, so it touches three: weights 1 - t, 1, t in each direction.
                float tx = fx - ix, ty = fy - iy, tone = 0.25f * (1 + tones[n]);
                byte* a = source + iy * sourceRow + ix * 4, b = a + sourceRow, c = b + sourceRow;
                for (int k = 0; k < 3; k++, a++, b++, c++)
                {
                    float upper = a[0] * (1 - tx) + a[4] + a[8] * tx;
                    float middle = b[0] * (1 - tx) + b[4] + b[8] * tx;
                    float lower = c[0] * (1 - tx) + c[4] + c[8] * tx;
                    float value = (upper * (1 - ty) + middle + lower * ty) * tone;
                    o[k] = value >= 255 ? (byte)255 : (byte)(value + 0.5f);
                }
                o[3] = 255;
                if (isOpaque) continue;
                o[3] = (byte)(0.25f * ((a[0] * (1 - tx) + a[4] + a[8] * tx) * (1 - ty) + b[0] * (1 - tx) + b[4] + b[8] * tx + (c[0] * (1 - tx) + c[4] + c[8] * tx) * ty) + 0.5f);
                for (int k = 0; k < 3; k++) o[k] = Math.Min(o[k], o[3]);
            }
        });
        return result;
    }

    // A sum of smooth noises, each with its own cell size and strength; slant tilts long cells like brush strokes.
    private static float[] Field(int seed, float slant, params (int Width, int Height, float Amount)[] noises)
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
        return field;
    }

    private sealed class Fields
    {
        private readonly float[] _shiftX = Field(11, 0, (52, 52, 1.5f), (13, 13, 0.55f));
        private readonly float[] _shiftY = Field(23, 0, (52, 52, 1.5f), (13, 13, 0.55f));
        private readonly float[] _tone = Field(37, 0.22f, (150, 14, 0.009f), (40, 6, 0.008f), (128, 128, 0.010f), (1, 1, 0.013f));

        public void Deconstruct(out float[] shiftX, out float[] shiftY, out float[] tone) => (shiftX, shiftY, tone) = (_shiftX, _shiftY, _tone);
    }
}
