namespace Twinsight.LiveOps;

/// <summary>Night over an event's land and water, in the dark theme: an event has colours for the day only. What stands there brings its own lights.</summary>
internal sealed class EventNight : Graphic
{
    // What is left of each colour: moonlight, and a fifth of the day.
    private static readonly SKColor Light = new SKColor(0x76, 0x80, 0xBE).Towards(SKColors.White, 0.2f);

    // A warm sky would turn brown in moonlight.
    private static readonly SKColor Evening = new(0x96, 0x74, 0xC4);

    private readonly SKPaint _paint = new() { Color = Light, BlendMode = SKBlendMode.Multiply };

    /// <summary>A colour as it is seen at this hour.</summary>
    public static SKColor On(SKColor color) => Tones.IsDark ? color.Times(Light) : color;

    /// <summary>The same for a sky that fills the screen.</summary>
    public static SKColor OnSky(SKColor color) => Tones.IsDark ? color.Times(Evening) : color;

    /// <summary>The colour of paper that somebody looks at by a lamp.</summary>
    public static SKColor OnPaper(SKColor color) => color.Towards(OnSky(color), 0.25f);

    /// <summary>Darkens a picture by itself, so that something on it can shine.</summary>
    public static Image Over(Image picture) => picture.Themed(static picture => picture.Shade = On(SKColors.White));

    public static void Put(Node layer) => layer.Add(new EventNight { CatchesInput = false }).Themed(static night => night.Enabled = Tones.IsDark);

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha) => canvas.DrawRect(0, 0, size.X, size.Y, _paint);

    protected override void OnDestroy() => _paint.Dispose();
}
