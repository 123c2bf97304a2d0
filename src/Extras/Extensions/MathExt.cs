namespace Dunmere.Core.Utils.Ext;

/// <summary>Compares and maps numbers.</summary>
public static class MathExt
{
    /// <summary>
    /// Whether two numbers are nearly equal: their difference, relative to their size, is below epsilon. If one is 0, the difference itself is compared.
    /// </summary>
    public static bool CompareFloats(float a, float b, float epsilon)
    {
        if (a == b) return true;
        float difference = MathF.Abs(a - b);
        return a == 0 || b == 0 ? difference < epsilon : difference / (MathF.Abs(a) + MathF.Abs(b)) < epsilon;
    }

    /// <summary>Maps a number from one range to another; numbers outside the first range are allowed.</summary>
    public static float Remap(this float origin, float fromMin, float fromMax, float toMin, float toMax) =>
        (origin - fromMin) * (toMax - toMin) / (fromMax - fromMin) + toMin;

    public static float Remap01(this float origin, float fromMin, float fromMax) =>
        (origin - fromMin) / (fromMax - fromMin);

    /// <summary>Interpolates linearly between two numbers; <paramref name="t"/> is clamped to 0 to 1.</summary>
    public static double Lerp(double a, double b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);
}
