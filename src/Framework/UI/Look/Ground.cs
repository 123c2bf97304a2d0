namespace Twinsight.Framework.UI.Look;

/// <summary>The ground of every screen: two large lenses and two waves on a warm gradient.</summary>
public sealed class Ground : ThemedDrawing
{
    // Each is a painting of the whole screen, and the next one hardly differs.
    private const int LightSteps = 8;

    private Func<SKColor, SKColor>? _dye;
    private PictureLight? _reflected;
    private float _way;

    /// <summary>Raises the waves above a tab bar.</summary>
    public bool IsOverTabs { get; init; }

    public bool HasHills { get; init; } = true;

    /// <summary>Other colours for the light theme. The dark one has the same ground everywhere, unless these have a dark form.</summary>
    public GroundColors? Light { get; init; }

    /// <summary>Gives each of the other colours the one that takes its place, in the current theme.</summary>
    public Func<SKColor, SKColor>? Dye
    {
        get => _dye;
        set => Set(ref _dye, value);
    }

    /// <summary>A feature's own colours for the gradient, in both themes.</summary>
    public (ThemeColor Top, ThemeColor Bottom) Sky { get; init; } = (Tone.GroundTop, Tone.GroundBottom);

    /// <summary>The two large discs that shine through.</summary>
    public ThemeColor Lens { get; init; } = Tone.Lens;

    protected override bool IsOpaque => true;

    protected override bool KeepsPixels => true;

    // Most screens have the same.
    protected override object Likeness => (Colors, Tones.Of(Lens), IsOverTabs, HasHills);

    private GroundColors Colors => _reflected?.On(OwnColors, _way) ?? OwnColors;

    private GroundColors OwnColors => (Tones.IsDark ? Light?.Dark : Light)?.Dyed(_dye)
        ?? new GroundColors(Tones.Of(Sky.Top), Tones.Of(Sky.Bottom), Follow(Tones.FarHill), Follow(Tones.NearHill));

    /// <summary>Takes a little of the colours of the picture that lies on it.</summary>
    /// <param name="seconds">0 for at once.</param>
    public void Reflect(PictureLight light, double seconds)
    {
        _reflected = light;
        if (seconds > 0) Tween.Value(0, 1, seconds, way => Set(ref _way, MathF.Round(way * LightSteps) / LightSteps), this);
        else
        {
            _way = 1;
            Changed();
        }
    }

    // The hills rise from what lies below them.
    private SKColor Follow(SKColor hill) => Tones.Of(Sky.Bottom).Moved(Tones.GroundBottom, hill);

    protected override void Record(SKCanvas canvas, Vector2 size) => Paint(canvas, size);

    internal void Paint(SKCanvas canvas, Vector2 size)
    {
        var (w, h) = (size.X, size.Y);
        var (top, bottom, farHill, nearHill) = Colors;
        using var paint = new SKPaint { IsAntialias = true };
        DrawSky(canvas, size, top, bottom, paint);
        float radius = Math.Max(0.27f * w, 0.3f * h);
        paint.Color = Tones.Of(Lens);
        canvas.DrawCircle(w / 2 - 0.62f * radius, 0.44f * h, radius, paint);
        canvas.DrawCircle(w / 2 + 0.62f * radius, 0.44f * h, radius, paint);
        if (!HasHills) return;
        float y = IsOverTabs ? 0.76f * h : 0.86f * h;
        paint.Color = farHill;
        DrawWave(canvas, size, y, 0.08f * h, paint);
        canvas.Scale(-1, 1, w / 2, 0);
        paint.Color = nearHill;
        DrawWave(canvas, size, y + 0.07f * h, 0.07f * h, paint);
    }

    /// <summary>Lets one colour pass into the other. Without a graphics card bands of one colour each are filled ten times as quickly as a gradient.</summary>
    public static void DrawSky(SKCanvas canvas, Vector2 size, SKColor top, SKColor bottom, SKPaint paint)
    {
        // Two soft edges that meet between two pixels would let through what is behind them, as a line from side to side.
        paint.IsAntialias = false;
        // As many as the gradient would have.
        int bands = 1 + 2 * Math.Max(Math.Abs(top.Red - bottom.Red), Math.Max(Math.Abs(top.Green - bottom.Green), Math.Abs(top.Blue - bottom.Blue)));
        float from = 0;
        for (int i = 0; i < bands; i++)
        {
            // The next one begins at this very number: one that is a hair larger may lie beyond the middle of a row, which neither would fill.
            float to = size.Y * (i + 1) / bands;
            paint.Color = top.Towards(bottom, (i + 0.5f) / bands);
            canvas.DrawRect(new SKRect(0, from, size.X, to), paint);
            from = to;
        }
        paint.IsAntialias = true;
    }

    private static void DrawWave(SKCanvas canvas, Vector2 size, float y, float a, SKPaint paint)
    {
        var (w, h) = (size.X, size.Y);
        using var path = new SKPathBuilder();
        path.MoveTo(0, y);
        path.CubicTo(0.18f * w, y - a, 0.34f * w, y - 0.9f * a, 0.52f * w, y + 0.2f * a);
        path.CubicTo(0.7f * w, y + 1.3f * a, 0.86f * w, y - 0.5f * a, w, y - 0.9f * a);
        path.LineTo(w, h);
        path.LineTo(0, h);
        path.Close();
        using var wave = path.Detach();
        canvas.DrawPath(wave, paint);
    }
}

/// <summary>A ground of another colour: both ends of the gradient, and the two waves.</summary>
public sealed record GroundColors(SKColor Top, SKColor Bottom, SKColor FarHill, SKColor NearHill)
{
    public static readonly GroundColors Tournament = new(new(0xFF, 0xF1, 0xEE), new(0xFF, 0xD0, 0xD6), new(0xFF, 0xBB, 0xC6, 140), new(0xFF, 0xA8, 0xB8, 128))
    {
        Dark = new(new(0x3A, 0x18, 0x30), new(0x2A, 0x10, 0x24), new(0x5A, 0x24, 0x44, 140), new(0x4A, 0x1C, 0x38, 128)),
    };

    internal GroundColors Dyed(Func<SKColor, SKColor>? dye) =>
        dye == null ? this : new GroundColors(dye(Top), dye(Bottom), dye(FarHill), dye(NearHill));

    /// <summary>The same ground in the dark theme, on which light texts can be read.</summary>
    public GroundColors? Dark { get; init; }
}
