namespace Dunmere.Core.Utils.Ext;

/// <summary>Compares and maps numbers.</summary>
public static class MathExt
{
    /// <summary>Whether two numbers differ by less than a share of their size, or from a zero by less than epsilon.</summary>
    public static bool CompareFloats(float a, float b, float epsilon)
    {
        if (a == b) return true;
        float difference = MathF.Abs(a - b);
        return a == 0 || b == 0 ? difference < epsilon : difference / (MathF.Abs(a) + MathF.Abs(b)) < epsilon;
    }

    /// <summary>Carries a number from one range over to another; it may lie outside.</summary>
    public static float Remap(this float origin, float fromMin, float fromMax, float toMin, float toMax) =>
        (origin - fromMin) * (toMax - toMin) / (fromMax - fromMin) + toMin;

    public static float Remap01(this float origin, float fromMin, float fromMax) =>
        (origin - fromMin) / (fromMax - fromMin);

    /// <summary>The number that lies <paramref name="t"/> (0 to 1) of the way from a to b.</summary>
    public static double Lerp(double a, double b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);
}
