namespace Twinsight.Framework.UI.Kit;

/// <summary>Keeps a small blurred copy of the screen, for use as a background.</summary>
public sealed class BackgroundBlurController
{
    private const float Share = 0.1f;

    private readonly Component? _zentHelper;
    private Texture? _capturedTexture;

    /// <param name="zentHelper">Runs the routine that copies the screen; null disables copying.</param>
    public BackgroundBlurController(Component? zentHelper)
    {
        _zentHelper = zentHelper;
        Instance = this;
    }

    /// <summary>The instance created last.</summary>
    public static BackgroundBlurController? Instance { get; private set; }

    public void MakeBluredTexture(Action? completed, int radius)
    {
        if (!_zentHelper.IsAlive())
        {
            completed?.Invoke();
            return;
        }
        _zentHelper.Run(Making());

        IEnumerator<Wait> Making()
        {
            yield return Wait.EndOfFrame;
            _capturedTexture?.Dispose();
            _capturedTexture = PixelBlur.Take(Share, radius);
            completed?.Invoke();
        }
    }

    /// <summary>Returns the blurred copy, mirrored on request; null before the first copy.</summary>
    public Picture? GetBluredSprite(bool isHorizontalFlipped) =>
        _capturedTexture == null || !isHorizontalFlipped ? _capturedTexture : new Flipped(_capturedTexture);

    private sealed class Flipped(Picture picture) : Picture
    {
        public override System.Numerics.Vector2 Size => picture.Size;

        public override void Draw(SKCanvas canvas, SKRect from, SKRect to, SKPaint paint)
        {
            canvas.Save();
            canvas.Scale(-1, 1, to.MidX, 0);
            picture.Draw(canvas, new SKRect(Size.X - from.Right, from.Top, Size.X - from.Left, from.Bottom), to, paint);
            canvas.Restore();
        }
    }
}

/// <summary>Keeps one very small blurred copy of the screen.</summary>
public static class BackgroundBlurHelper
{
    private const float Share = 0.05f;
    private const int Radius = 2;

    private static Component? _host;
    private static Texture? _captured;

    /// <param name="host">Runs the routine that copies the screen.</param>
    public static void Init(Component host) => _host = host;

    public static void MakeBluredTexture(Action? completed)
    {
        if (!_host.IsAlive())
        {
            completed?.Invoke();
            return;
        }
        _host.Run(Making());

        IEnumerator<Wait> Making()
        {
            yield return Wait.EndOfFrame;
            _captured?.Dispose();
            _captured = PixelBlur.Take(Share, Radius);
            completed?.Invoke();
        }
    }

    /// <summary>Returns the blurred copy; null before the first one.</summary>
    public static Picture? GetBluredSprite() => _captured;
}

/// <summary>Makes a small blurred copy of the screen. Pixels are counted from the lower left corner.</summary>
public static class PixelBlur
{
    /// <summary>Copies the current screen, reduced to the given share of its size and blurred.</summary>
    internal static Texture Take(float share, int radius)
    {
        using var screen = ScreenCopy.Take();
        using var pixels = SKBitmap.FromImage(screen.Image);
        int width = Math.Max(1, (int)(pixels.Width * share)), height = Math.Max(1, (int)(pixels.Height * share));
        var small = new SKColor[width, height];
        for (int x = 0; x < width; x++)
            for (int y = 0; y < height; y++)
                small[x, y] = pixels.GetPixel(Source(x, width, pixels.Width), pixels.Height - 1 - Source(y, height, pixels.Height));
        var blurred = Blur(small, radius);
        using var result = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        for (int x = 0; x < width; x++)
            for (int y = 0; y < height; y++) result.SetPixel(x, height - 1 - y, blurred[x, y]);
        return new Texture(SKImage.FromBitmap(result));
    }

    /// <summary>Averages every pixel with its neighbours, first along the rows, then along the columns.</summary>
    public static SKColor[,] Blur(SKColor[,] pixels, int radius) => Pass(Pass(pixels, radius, alongRows: true), radius, alongRows: false);

    private static int Source(int target, int count, int sourceCount) =>
        count < 2 ? 0 : Math.Min((int)((float)target / (count - 1) * sourceCount), sourceCount - 1);

    private static SKColor[,] Pass(SKColor[,] pixels, int radius, bool alongRows)
    {
        int width = pixels.GetLength(0), height = pixels.GetLength(1), length = alongRows ? width : height;
        var result = new SKColor[width, height];
        for (int x = 0; x < width; x++)
        {
            for (int y = 0; y < height; y++)
            {
                int at = alongRows ? x : y, count = 0;
                var sum = Vector3.Zero;
                void Add(int place)
                {
                    var color = alongRows ? pixels[place, y] : pixels[x, place];
                    sum += new Vector3(color.Red, color.Green, color.Blue);
                    count++;
                }
                for (int k = at; k <= Math.Min(at + radius - 1, length - 1); k++) Add(k);
                // The average is uneven: the pixel itself counts twice, and pixel 0 is never added by this second loop.
                if (at > 0)
                    for (int k = at; k >= Math.Max(at - radius + 1, 1); k--) Add(k);
                var mean = sum / Math.Max(1, count) + new Vector3(0.5f);
                result[x, y] = new SKColor((byte)mean.X, (byte)mean.Y, (byte)mean.Z);
            }
        }
        return result;
    }
}
