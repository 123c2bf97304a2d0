namespace Twinsight.LiveOps;

/// <summary>Night over the land of a map, in the dark theme: an event has colours for the day only. What stands on the land brings its own lights.</summary>
internal sealed class MapNight : Graphic
{
    // What is left of each colour: moonlight, and a fifth of the day.
    private static readonly SKColor Light = new SKColor(0x76, 0x80, 0xBE).Towards(SKColors.White, 0.2f);

    private readonly SKPaint _paint = new() { Color = Light, BlendMode = SKBlendMode.Multiply };

    /// <summary>A colour as it is seen at this hour.</summary>
    public static SKColor On(SKColor color) => Tones.IsDark ? color.Times(Light) : color;

    /// <summary>Darkens a picture by itself, so that something on it can shine.</summary>
    public static Image Over(Image picture) => picture.Themed(static picture => picture.Shade = On(SKColors.White));

    public static void Put(Node layer) => layer.Add(new MapNight { CatchesInput = false }).Themed(static night => night.Enabled = Tones.IsDark);

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha) => canvas.DrawRect(0, 0, size.X, size.Y, _paint);

    protected override void OnDestroy() => _paint.Dispose();
}
