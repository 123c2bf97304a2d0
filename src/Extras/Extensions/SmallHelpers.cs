using System.Globalization;

namespace Twinsight;

/// <summary>Calls callbacks that may be null.</summary>
public static class ActionExt
{
    public static void SafeInvoke(this Action? action) => action?.Invoke();

    public static void SafeInvoke<T1>(this Action<T1>? action, T1 t1) => action?.Invoke(t1);

    public static void SafeInvoke<T1, T2>(this Action<T1, T2>? action, T1 t1, T2 t2) => action?.Invoke(t1, t2);

    public static void SafeInvoke<T1, T2, T3>(this Action<T1, T2, T3>? action, T1 t1, T2 t2, T3 t3) => action?.Invoke(t1, t2, t3);
}

/// <summary>Helpers for whole numbers.</summary>
public static class IntExt
{
    /// <summary>Whether a value lies in a range, including both limits.</summary>
    public static bool InRange(this int value, int min, int max) => min <= value && value <= max;

    public static bool IsEven(this int value) => (value & 1) == 0;
}

/// <summary>Changes the transparency of texts.</summary>
public static class TextExt
{
    /// <param name="alpha">The opacity from 0 to 1.</param>
    public static void SetAlpha(this Text text, float alpha) => text.Color = text.Color.WithAlpha(ImageExt.ToByte(alpha));
}

/// <summary>Changes single channels of an image's colour; values range from 0 to 1.</summary>
public static class ImageExt
{
    public static void SetR(this Image image, float value) => image.Color = image.Color.WithRed(ToByte(value));

    public static void SetG(this Image image, float value) => image.Color = image.Color.WithGreen(ToByte(value));

    public static void SetB(this Image image, float value) => image.Color = image.Color.WithBlue(ToByte(value));

    public static void SetA(this Image image, float value) => image.Color = image.Color.WithAlpha(ToByte(value));

    internal static byte ToByte(float channel) => (byte)MathF.Round(Math.Clamp(channel, 0, 1) * 255);
}

/// <summary>Parses values from culture-independent text; null or an empty text gives 0.</summary>
public static class UsefulExtensions
{
    public static int ParseInt(this string? str) =>
        string.IsNullOrEmpty(str) ? 0 : int.Parse(str, CultureInfo.InvariantCulture);

    public static float ParseFloat(this string? str) =>
        string.IsNullOrEmpty(str) ? 0 : float.Parse(str, CultureInfo.InvariantCulture);

    public static double ParseDouble(this string? str) =>
        string.IsNullOrEmpty(str) ? 0 : double.Parse(str, CultureInfo.InvariantCulture);

    /// <summary>Returns true for "1" and "true" in any letter case.</summary>
    public static bool ParseBool(this string? str) =>
        str == "1" || string.Equals(str, "true", StringComparison.OrdinalIgnoreCase);

    /// <summary>Parses a date from its number of ticks; an empty text gives the current time.</summary>
    public static DateTime ParseDateTime(this string? str) =>
        string.IsNullOrEmpty(str) ? ETime.Now : new DateTime(long.Parse(str, CultureInfo.InvariantCulture));

    /// <summary>Returns the text's MD5 hash in lower-case hex digits.</summary>
    public static string GetHash(this string input) => HashUtils.GetHashUtf8Encoding(input, HashAlgorithmType.MD5);

    public static string GetMd5Hash(this string str) => GetHash(str);
}
