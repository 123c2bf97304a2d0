namespace Twinsight;

/// <summary>Changes one channel, from 0 to 1, of an image's colour.</summary>
public static class ImageExt
{
    public static void SetR(this Image image, float value) => image.Color = image.Color.WithRed(ToByte(value));

    public static void SetG(this Image image, float value) => image.Color = image.Color.WithGreen(ToByte(value));

    public static void SetB(this Image image, float value) => image.Color = image.Color.WithBlue(ToByte(value));

    public static void SetA(this Image image, float value) => image.Color = image.Color.WithAlpha(ToByte(value));

    internal static byte ToByte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0, 1) * 255);
}
