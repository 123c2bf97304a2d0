namespace Twinsight.LiveOps;

/// <summary>Night over what lies below it on a map, in the dark theme: an event has colours for the day only.</summary>
internal sealed class MapNight : Graphic
{
    // What is left of each colour.
    private static readonly SKColor Light = new(0x76, 0x80, 0xBE);

    private readonly SKPaint _paint = new() { Color = Light, BlendMode = SKBlendMode.Multiply };

    /// <summary>A colour as it is seen at this hour.</summary>
    public static SKColor On(SKColor color) => Tones.IsDark ? color.Times(Light) : color;

    public static void Put(Node layer) => layer.Add(new MapNight { CatchesInput = false }).Themed(static night => night.Enabled = Tones.IsDark);

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha) => canvas.DrawRect(0, 0, size.X, size.Y, _paint);

    protected override void OnDestroy() => _paint.Dispose();
}
