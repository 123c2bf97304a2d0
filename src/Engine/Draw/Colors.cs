namespace Twinsight.Engine;

/// <summary>What can be reckoned with colours.</summary>
public static class Colors
{
    /// <summary>One colour seen through another, as through coloured glass; white changes nothing.</summary>
    public static SKColor Times(this SKColor a, SKColor b)
    {
        if (a == SKColors.White) return b;
        return b == SKColors.White ? a : new SKColor(Times(a.Red, b.Red), Times(a.Green, b.Green), Times(a.Blue, b.Blue), Times(a.Alpha, b.Alpha));
    }

    /// <summary>A colour on the way to another: 0 is the first, 1 the other.</summary>
    public static SKColor Towards(this SKColor from, SKColor to, float way) => new(
        Between(from.Red, to.Red, way), Between(from.Green, to.Green, way), Between(from.Blue, to.Blue, way), Between(from.Alpha, to.Alpha, way));

    /// <summary>
    /// What goes with this colour as one of a pair goes with the other: its shade, its tint or its neighbour. So all of a drawing
    /// follows when its main colour is another.
    /// </summary>
    public static SKColor Moved(this SKColor color, SKColor from, SKColor to)
    {
        if (color == from) return to;
        from.ToHsl(out float fromHue, out float fromSaturation, out float fromLight);
        to.ToHsl(out float toHue, out float toSaturation, out float toLight);
        color.ToHsl(out float hue, out float saturation, out float light);
        // Greys have no hue that could be turned, nor anything to be multiplied.
        if (fromSaturation > 0 && toSaturation > 0) (hue, saturation) = ((hue + toHue - fromHue + 360) % 360, saturation * toSaturation / fromSaturation);
        // Between black and where it is, or between there and white.
        light = toLight <= fromLight ? light * toLight / Math.Max(1, fromLight) : 100 - (100 - light) * (100 - toLight) / Math.Max(1, 100 - fromLight);
        int alpha = from.Alpha == 0 ? to.Alpha : color.Alpha * to.Alpha / from.Alpha;
        return SKColor.FromHsl(hue, Math.Clamp(saturation, 0, 100), Math.Clamp(light, 0, 100), (byte)Math.Min(255, alpha));
    }

    /// <summary>The colour with more light (above 1) or less.</summary>
    public static SKColor Lit(this SKColor color, float light) =>
        light == 1 ? color : new SKColor(Lit(color.Red, light), Lit(color.Green, light), Lit(color.Blue, light), color.Alpha);

    /// <summary>The colour, as much darker as it has to be beside white; its hue stays.</summary>
    /// <param name="readable">White words need 4.5; but a card's own light and pattern lie between.</param>
    public static SKColor UnderWhite(this SKColor color, double readable = 5.8)
    {
        color.ToHsl(out float hue, out float saturation, out float light);
        while (light > 0 && color.Contrast(SKColors.White) < readable) color = SKColor.FromHsl(hue, saturation, light = Math.Max(0, light - 1), color.Alpha);
        return color;
    }

    /// <summary>How well one colour stands out from another: from 1 to 21, which is black on white. Small words need 4.5.</summary>
    public static double Contrast(this SKColor a, SKColor b)
    {
        double first = Luminance(a), second = Luminance(b);
        return (Math.Max(first, second) + 0.05) / (Math.Min(first, second) + 0.05);
    }

    private static double Luminance(SKColor color) => 0.2126 * Linear(color.Red) + 0.7152 * Linear(color.Green) + 0.0722 * Linear(color.Blue);

    private static double Linear(byte value) => value / 255.0 is var part && part <= 0.04045 ? part / 12.92 : Math.Pow((part + 0.055) / 1.055, 2.4);

    private static byte Times(byte a, byte b) => (byte)((a * b + 127) / 255);

    private static byte Between(byte a, byte b, float way) => (byte)Math.Clamp(a + (b - a) * way + 0.5f, 0, 255);

    private static byte Lit(byte part, float light) => (byte)Math.Clamp(part * light + 0.5f, 0, 255);
}
