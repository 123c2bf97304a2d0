using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>What lies between two values; a part below 0 or above 1 lies beyond them.</summary>
internal static class Blend
{
    /// <summary>Between two angles in degrees, the shorter way around.</summary>
    public static float Angles(float from, float to, float part) => to - MathF.IEEERemainder(to - from, 360) * (1 - part);

    public static SKColor Colors(SKColor from, SKColor to, float part) => new(
        Bytes(from.Red, to.Red, part), Bytes(from.Green, to.Green, part), Bytes(from.Blue, to.Blue, part), Bytes(from.Alpha, to.Alpha, part));

    private static byte Bytes(byte from, byte to, float part) => (byte)Math.Clamp(float.Lerp(from, to, part) + 0.5f, 0, 255);
}
