namespace Twinsight.Framework.UI.Look;

/// <summary>The ground of every screen: two large discs of thin paint on a warm gradient, and below them a landscape.</summary>
public sealed class Ground : ThemedDrawing
{
    // Each is a painting of the whole screen, and the next one hardly differs.
    private const int LightSteps = 8;

    // Of paint that has run to its edge, as a broad brush leaves it.
    private const float DiscRadius = 240;
    private static readonly SKPath Disc = SKPath.ParseSvgPathData(
        "M238 0C239 47 222 103 194 141C167 179 119 213 74 228C29 242 -30 243 -74 229C-119 214 -168 180 -195 141C-222 103 -238 47 -237 0C-23"
        + "7 -47 -219 -101 -192 -139C-165 -178 -119 -216 -75 -230C-30 -245 29 -242 74 -227C118 -212 165 -178 193 -140C220 -102 238 -47 238 0Z");
    private static readonly SKPath Edge = MakeEdge();

    private Func<SKColor, SKColor>? _dye;
    private PictureLight? _reflected;
    private float _way, _column, _covered;

    /// <summary>How much of the lower edge something covers, such as a tab bar. The land lies above it.</summary>
    public float Covered
    {
        get => _covered;
        set => Set(ref _covered, value);
    }

    public bool HasLand { get; init; } = true;

    public Watchers Watchers { get; init; } = Watchers.Searching;

    /// <summary>How wide the things in the middle are that reach the lower edge. Watchers who have no room beside them stay away.</summary>
    public float Column
    {
        get => _column;
        set => Set(ref _column, value);
    }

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
    protected override object Likeness => (Colors, Tones.Of(Lens), Covered, HasLand, Seen(Node.Width), Tones.IsDark);

    private GroundColors Colors => _reflected?.On(OwnColors, _way) ?? OwnColors;

    private GroundColors OwnColors => (Tones.IsDark ? Light?.Dark : Light)?.Dyed(_dye)
        ?? new GroundColors(Tones.Of(Sky.Top), Tones.Of(Sky.Bottom));

    /// <summary>
    /// The bare one between two screens. Nobody is there who wouldn't be after a level, too: on the way to a menu he would come and go at once.
    /// </summary>
    public static Ground Bare() => new() { Column = Measures.ResultColumn };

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

    protected override void Record(SKCanvas canvas, Vector2 size) => Paint(canvas, size);

    internal void Paint(SKCanvas canvas, Vector2 size)
    {
        var (w, h) = (size.X, size.Y);
        var (top, bottom) = Colors;
        using var paint = new SKPaint { IsAntialias = true };
        DrawSky(canvas, size, top, bottom, paint);
        DrawLenses(canvas, size, Tones.Of(Lens), paint);
        if (!HasLand) return;
        using var light = LightOn(bottom);
        Landscape.Draw(canvas, size, h - Covered, Node.GetAbove<Canvas>()?.PixelScale ?? 1, Seen(w), light);
    }

    private Watchers Seen(float screen) => Landscape.HasRoom(Watchers, screen, Column) ? Watchers : Watchers.Nobody;

    private static void DrawLenses(SKCanvas canvas, Vector2 size, SKColor color, SKPaint paint)
    {
        float radius = Math.Max(0.27f * size.X, 0.3f * size.Y);
        for (int way = -1; way <= 1; way += 2)
        {
            canvas.Save();
            canvas.Translate(size.X / 2 + way * 0.62f * radius, 0.44f * size.Y);
            canvas.Scale(radius / DiscRadius);
            // The other one is not the same once more.
            if (way > 0) canvas.RotateDegrees(200);
            paint.Color = color.WithAlpha((byte)(color.Alpha * 0.8f));
            canvas.DrawPath(Disc, paint);
            paint.Color = color.WithAlpha((byte)(color.Alpha * 0.35f));
            canvas.DrawPath(Edge, paint);
            canvas.Restore();
        }
    }

    private static SKPath MakeEdge()
    {
        using var dry = SKPath.ParseSvgPathData(
            "M205 -9C205 37 189 97 160 131C131 166 75 191 30 199C-16 206 -76 200 -115 178C-154 155 -190 106 -205 63C-220 20 -221 -38 -206 -81C-191 -125 -155 -175 -116 -198C-77 -221 -16 -226 30 -217C75 -209 129 -182 158 -147C187 -113 204 -55 205 -9Z");
        return Disc.Op(dry, SKPathOp.Difference);
    }

    /// <summary>Changes the land's colours as the ground's lower edge differs from its usual colour.</summary>
    /// <remarks>Half of it works like light and half like haze: all of it as light would turn a lantern green.</remarks>
    private static SKColorFilter? LightOn(SKColor bottom)
    {
        var usual = Tones.GroundBottom;
        if (bottom == usual) return null;
        var ((red, haze), (green, greenHaze), (blue, blueHaze)) = (Of(bottom.Red, usual.Red), Of(bottom.Green, usual.Green), Of(bottom.Blue, usual.Blue));
        return SKColorFilter.CreateColorMatrix([red, 0, 0, 0, haze, 0, green, 0, 0, greenHaze, 0, 0, blue, 0, blueHaze, 0, 0, 0, 1, 0]);

        static (float Light, float Haze) Of(byte now, byte usual) => ((1 + (float)now / usual) / 2, (now - usual) / 510f);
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
}

/// <summary>A ground of another colour, which the land on it takes on: both ends of the gradient.</summary>
public sealed record GroundColors(SKColor Top, SKColor Bottom)
{
    public static readonly GroundColors Tournament = new(new(0xFF, 0xF1, 0xEE), new(0xFF, 0xD0, 0xD6))
    {
        Dark = new(new(0x3A, 0x18, 0x30), new(0x2A, 0x10, 0x24)),
    };

    internal GroundColors Dyed(Func<SKColor, SKColor>? dye) =>
        dye == null ? this : new GroundColors(dye(Top), dye(Bottom));

    /// <summary>The same ground in the dark theme, on which light texts can be read.</summary>
    public GroundColors? Dark { get; init; }
}
