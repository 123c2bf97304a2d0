namespace Twinsight.Engine;

/// <summary>Calculations with colours.</summary>
public static class Colors
{
    /// <summary>Multiplies two colours, as when one is seen through coloured glass; white changes nothing.</summary>
    public static SKColor Multiply(this SKColor a, SKColor b)
    {
        if (a == SKColors.White) return b;
        return b == SKColors.White ? a : new SKColor(Multiply(a.Red, b.Red), Multiply(a.Green, b.Green), Multiply(a.Blue, b.Blue), Multiply(a.Alpha, b.Alpha));
    }

    /// <summary>Mixes two colours: 0 gives the first, 1 the second.</summary>
    public static SKColor Mix(this SKColor from, SKColor to, float way) => new(
        Mix(from.Red, to.Red, way), Mix(from.Green, to.Green, way), Mix(from.Blue, to.Blue, way), Mix(from.Alpha, to.Alpha, way));

    /// <summary>
    /// Shifts a colour in hue, saturation and lightness by the difference between two others. It adapts the shades and tints of a drawing when
    /// its main colour changes.
    /// </summary>
    public static SKColor ShiftLike(this SKColor color, SKColor from, SKColor to)
    {
        if (color == from) return to;
        from.ToHsl(out float fromHue, out float fromSaturation, out float fromLight);
        to.ToHsl(out float toHue, out float toSaturation, out float toLight);
        color.ToHsl(out float hue, out float saturation, out float light);
        // Grey has no hue to turn and no saturation to scale.
        if (fromSaturation > 0 && toSaturation > 0) (hue, saturation) = ((hue + toHue - fromHue + 360) % 360, saturation * toSaturation / fromSaturation);
        // Scale the lightness towards black when the new colour is darker, else towards white.
        light = toLight <= fromLight ? light * toLight / Math.Max(1, fromLight) : 100 - (100 - light) * (100 - toLight) / Math.Max(1, 100 - fromLight);
        int alpha = from.Alpha == 0 ? to.Alpha : color.Alpha * to.Alpha / from.Alpha;
        return SKColor.FromHsl(hue, Math.Clamp(saturation, 0, 100), Math.Clamp(light, 0, 100), (byte)Math.Min(255, alpha));
    }

    /// <summary>Makes a colour brighter (above 1) or darker (below 1).</summary>
    public static SKColor ScaleBrightness(this SKColor color, float light) =>
        light == 1
            ? color
            : new SKColor(ScaleBrightness(color.Red, light), ScaleBrightness(color.Green, light), ScaleBrightness(color.Blue, light), color.Alpha);

    /// <summary>Darkens a colour until white text on it is readable; the hue stays.</summary>
    /// <param name="readable">The contrast to reach. White text needs 4.5; the default leaves room for light effects and patterns on the surface.</param>
    public static SKColor DarkenForWhiteText(this SKColor color, double readable = 5.8)
    {
        color.ToHsl(out float hue, out float saturation, out float light);
        while (light > 0 && color.Contrast(SKColors.White) < readable) color = SKColor.FromHsl(hue, saturation, light = Math.Max(0, light - 1), color.Alpha);
        return color;
    }

    /// <summary>Returns the contrast between two colours, from 1 to 21 (black on white). Small text needs 4.5.</summary>
    public static double Contrast(this SKColor a, SKColor b)
    {
        double first = Luminance(a), second = Luminance(b);
        return (Math.Max(first, second) + 0.05) / (Math.Min(first, second) + 0.05);
    }

    private static double Luminance(SKColor color) => 0.2126 * Linear(color.Red) + 0.7152 * Linear(color.Green) + 0.0722 * Linear(color.Blue);

    private static double Linear(byte value) => value / 255.0 is var part && part <= 0.04045 ? part / 12.92 : Math.Pow((part + 0.055) / 1.055, 2.4);

    private static byte Multiply(byte a, byte b) => (byte)((a * b + 127) / 255);

    private static byte Mix(byte a, byte b, float way) => (byte)Math.Clamp(a + (b - a) * way + 0.5f, 0, 255);

    private static byte ScaleBrightness(byte part, float light) => (byte)Math.Clamp(part * light + 0.5f, 0, 255);
}
