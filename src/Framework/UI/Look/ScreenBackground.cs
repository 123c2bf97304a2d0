namespace Twinsight.Framework.UI.Look;

/// <summary>The background of all screens: two large faint discs on a gradient, and a painted landscape at the bottom.</summary>
public sealed class ScreenBackground : ThemedDrawing
{
    // Few steps are enough: each one redraws the whole screen, and they hardly differ.
    private const int LightSteps = 8;

    // The shape of a disc painted with a broad brush, with a slightly uneven edge.
    private const float DiscRadius = 240;
    private static readonly SKPath Disc = SKPath.ParseSvgPathData(
        "M238 0C239 47 222 103 194 141C167 179 119 213 74 228C29 242 -30 243 -74 229C-119 214 -168 180 -195 141C-222 103 -238 47 -237 0C-23"
        + "7 -47 -219 -101 -192 -139C-165 -178 -119 -216 -75 -230C-30 -245 29 -242 74 -227C118 -212 165 -178 193 -140C220 -102 238 -47 238 0Z");
    private static readonly SKPath Edge = MakeEdge();

    private Func<SKColor, SKColor>? _colorConversion;
    private PictureEdgeColors? _tint;
    private float _tintProgress, _contentWidth, _coveredHeight;

    /// <summary>The height at the bottom that is covered, for example by a tab bar. The landscape is drawn above it.</summary>
    public float CoveredHeight
    {
        get => _coveredHeight;
        set => Set(ref _coveredHeight, value);
    }

    public bool HasLandscape { get; init; } = true;

    public LandscapeAnimals Animals { get; init; } = LandscapeAnimals.Searching;

    /// <summary>The width of the content in the middle of the screen that reaches the bottom. Animals without enough room beside it are hidden.</summary>
    public float ContentWidth
    {
        get => _contentWidth;
        set => Set(ref _contentWidth, value);
    }

    /// <summary>Special colours for the light theme. In the dark theme they are only used if they include a dark version.</summary>
    public BackgroundColors? Light { get; init; }

    /// <summary>Converts the special colours in <see cref="Light"/>; null to use them unchanged.</summary>
    public Func<SKColor, SKColor>? ColorConversion
    {
        get => _colorConversion;
        set => Set(ref _colorConversion, value);
    }

    /// <summary>The colours of the gradient in both themes.</summary>
    public (ThemeColor Top, ThemeColor Bottom) GradientColors { get; init; } = (Tone.GroundTop, Tone.GroundBottom);

    /// <summary>The colour of the two large discs.</summary>
    public ThemeColor DiscColor { get; init; } = Tone.Lens;

    protected override bool IsOpaque => true;

    protected override bool ShouldCachePixels => true;

    // Most screens have the same values and can share their pixels.
    protected override object CacheKey => (Colors, Tones.Of(DiscColor), CoveredHeight, HasLandscape, GetVisibleAnimals(Node.Width), Tones.IsDark);

    private BackgroundColors Colors => _tint?.On(UntintedColors, _tintProgress) ?? UntintedColors;

    private BackgroundColors UntintedColors => (Tones.IsDark ? Light?.Dark : Light)?.Convert(_colorConversion)
        ?? new BackgroundColors(Tones.Of(GradientColors.Top), Tones.Of(GradientColors.Bottom));

    /// <summary>
    /// Creates the background for the time between two screens. Animals are only shown if there is also room for them
    /// on the result screen after a level. Otherwise they would appear just for a moment on the way to a menu.
    /// </summary>
    public static ScreenBackground CreateForTransition() => new() { ContentWidth = Measures.ResultColumnWidth };

    /// <summary>Mixes a little of a picture's colours into the background.</summary>
    /// <param name="seconds">The duration of the change in seconds; 0 for an immediate change.</param>
    public void Tint(PictureEdgeColors colors, double seconds)
    {
        _tint = colors;
        if (seconds > 0) Tween.Value(0, 1, seconds, way => Set(ref _tintProgress, MathF.Round(way * LightSteps) / LightSteps), this);
        else
        {
            _tintProgress = 1;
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
        DrawDiscs(canvas, size, Tones.Of(DiscColor), paint);
        if (!HasLandscape) return;
        using var light = CreateLandscapeFilter(bottom);
        Landscape.Draw(canvas, size, h - CoveredHeight, Node.GetAbove<Canvas>()?.PixelScale ?? 1, GetVisibleAnimals(w), light);
    }

    private LandscapeAnimals GetVisibleAnimals(float screen) => Landscape.HasRoom(Animals, screen, ContentWidth) ? Animals : LandscapeAnimals.None;

    private static void DrawDiscs(SKCanvas canvas, Vector2 size, SKColor color, SKPaint paint)
    {
        float radius = Math.Max(0.27f * size.X, 0.3f * size.Y);
        for (int way = -1; way <= 1; way += 2)
        {
            canvas.Save();
            canvas.Translate(size.X / 2 + way * 0.62f * radius, 0.44f * size.Y);
            canvas.Scale(radius / DiscRadius);
            // Rotate the second disc, so that the two don't look identical.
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

    /// <summary>Returns a filter that adapts the landscape's colours to the background, or null if the background has its normal colour.</summary>
    /// <remarks>Half of the change is multiplied, like light, and half is added, like haze. With light alone, a lantern would turn green.</remarks>
    private static SKColorFilter? CreateLandscapeFilter(SKColor bottom)
    {
        var usual = Tones.GroundBottom;
        if (bottom == usual) return null;
        var ((red, haze), (green, greenHaze), (blue, blueHaze)) = (Of(bottom.Red, usual.Red), Of(bottom.Green, usual.Green), Of(bottom.Blue, usual.Blue));
        return SKColorFilter.CreateColorMatrix([red, 0, 0, 0, haze, 0, green, 0, 0, greenHaze, 0, 0, blue, 0, blueHaze, 0, 0, 0, 1, 0]);

        static (float Light, float Haze) Of(byte now, byte usual) => ((1 + (float)now / usual) / 2, (now - usual) / 510f);
    }

    /// <summary>Draws a vertical gradient as bands of a single colour each. Without a graphics card, this is ten times as fast as a real gradient.</summary>
    public static void DrawSky(SKCanvas canvas, Vector2 size, SKColor top, SKColor bottom, SKPaint paint)
    {
        // With antialiasing, two bands that meet within a pixel would let the background shine through as a line.
        paint.IsAntialias = false;
        // The number of different colours in a real gradient.
        int bands = 1 + 2 * Math.Max(Math.Abs(top.Red - bottom.Red), Math.Max(Math.Abs(top.Green - bottom.Green), Math.Abs(top.Blue - bottom.Blue)));
        float from = 0;
        for (int i = 0; i < bands; i++)
        {
            // The next band starts at exactly this number. With a rounding difference, a row of pixels could be left out between two bands.
            float to = size.Y * (i + 1) / bands;
            paint.Color = top.Mix(bottom, (i + 0.5f) / bands);
            canvas.DrawRect(new SKRect(0, from, size.X, to), paint);
            from = to;
        }
        paint.IsAntialias = true;
    }
}

/// <summary>The gradient colours of a special background. The landscape adapts to them.</summary>
public sealed record BackgroundColors(SKColor Top, SKColor Bottom)
{
    public static readonly BackgroundColors Tournament = new(new(0xFF, 0xF1, 0xEE), new(0xFF, 0xD0, 0xD6))
    {
        Dark = new(new(0x3A, 0x18, 0x30), new(0x2A, 0x10, 0x24)),
    };

    internal BackgroundColors Convert(Func<SKColor, SKColor>? dye) =>
        dye == null ? this : new BackgroundColors(dye(Top), dye(Bottom));

    /// <summary>The colours for the dark theme, on which light text is readable; null for the normal dark background.</summary>
    public BackgroundColors? Dark { get; init; }
}
