namespace Twinsight;

/// <summary>Questions about whole numbers.</summary>
public static class IntExt
{
    /// <summary>Both ends belong to the range.</summary>
    public static bool InRange(this int value, int min, int max) => min <= value && value <= max;

    public static bool IsEven(this int value) => (value & 1) == 0;
}
