namespace Twinsight.LiveOps;

/// <summary>Darkens an event's land and water in the dark theme, because events define colours for the day only. Their lights are drawn above it.</summary>
internal sealed class NightFilter : Graphic
{
    // All colours are multiplied by this one: moonlight with a fifth of daylight.
    private static readonly SKColor Light = new SKColor(0x76, 0x80, 0xBE).Mix(SKColors.White, 0.2f);

    // Moonlight would turn a warm sky brown.
    private static readonly SKColor Evening = new(0x96, 0x74, 0xC4);

    private readonly SKPaint _paint = new() { Color = Light, BlendMode = SKBlendMode.Multiply };

    /// <summary>Returns a colour as it appears in the current theme.</summary>
    public static SKColor On(SKColor color) => Tones.IsDark ? color.Multiply(Light) : color;

    /// <summary>Returns the colour of a full-screen sky as it appears in the current theme.</summary>
    public static SKColor GetSkyColor(SKColor color) => Tones.IsDark ? color.Multiply(Evening) : color;

    /// <summary>Returns the colour of paper in lamplight as it appears in the current theme.</summary>
    public static SKColor GetPaperColor(SKColor color) => color.Mix(GetSkyColor(color), 0.25f);

    /// <summary>Darkens a single picture, so that lights on it stay bright.</summary>
    public static Image Darken(Image picture) => picture.Themed(static picture => picture.Shade = On(SKColors.White));

    public static void Put(Node layer) => layer.Add(new NightFilter { CatchesInput = false }).Themed(static night => night.Enabled = Tones.IsDark);

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha) => canvas.DrawRect(0, 0, size.X, size.Y, _paint);

    protected override void OnDestroy() => _paint.Dispose();
}
