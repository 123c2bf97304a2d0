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

    /// <summary>The colour that lies as far from this one as another pair lies apart.</summary>
    public static SKColor Moved(this SKColor color, SKColor from, SKColor to) => new(
        Moved(color.Red, from.Red, to.Red), Moved(color.Green, from.Green, to.Green), Moved(color.Blue, from.Blue, to.Blue), color.Alpha);

    /// <summary>The colour with more light (above 1) or less.</summary>
    public static SKColor Lit(this SKColor color, float light) =>
        light == 1 ? color : new SKColor(Lit(color.Red, light), Lit(color.Green, light), Lit(color.Blue, light), color.Alpha);

    private static byte Times(byte a, byte b) => (byte)((a * b + 127) / 255);

    private static byte Between(byte a, byte b, float way) => (byte)Math.Clamp(a + (b - a) * way + 0.5f, 0, 255);

    private static byte Moved(byte part, byte from, byte to) => (byte)Math.Clamp(part + to - from, 0, 255);

    private static byte Lit(byte part, float light) => (byte)Math.Clamp(part * light + 0.5f, 0, 255);
}
