namespace glintforge;

/// <summary>Rounds numbers for people.</summary>
public static class DoubleExt
{
    /// <summary>123456 to two digits is 120000; halves go away from zero.</summary>
    public static double RoundToSignificantDigits(this double d, int digits)
    {
        if (d == 0) return 0;
        int magnitude = (int)Math.Floor(Math.Log10(Math.Abs(d))) + 1;
        double scale = Math.Pow(10, magnitude);
        double rounded = scale * Math.Round(d / scale, digits, MidpointRounding.AwayFromZero);
        // Scaling back leaves dust behind the last digit that counts; numbers too small for this keep it.
        int decimals = Math.Max(0, digits - magnitude);
        return decimals > 15 ? rounded : Math.Round(rounded, decimals, MidpointRounding.AwayFromZero);
    }
}
