using System.Globalization;

namespace Twinsight;

/// <summary>Reads values out of texts that read the same in every language; an empty text is the zero value.</summary>
public static class UsefulExtensions
{
    public static int ParseInt(this string? str) =>
        string.IsNullOrEmpty(str) ? 0 : int.Parse(str, CultureInfo.InvariantCulture);

    public static float ParseFloat(this string? str) =>
        string.IsNullOrEmpty(str) ? 0 : float.Parse(str, CultureInfo.InvariantCulture);

    public static double ParseDouble(this string? str) =>
        string.IsNullOrEmpty(str) ? 0 : double.Parse(str, CultureInfo.InvariantCulture);

    /// <summary>True for "1" and "true" in any letter case.</summary>
    public static bool ParseBool(this string? str) =>
        str == "1" || string.Equals(str, "true", StringComparison.OrdinalIgnoreCase);

    /// <summary>The date of a count of ticks; an empty text is now.</summary>
    public static DateTime ParseDateTime(this string? str) =>
        string.IsNullOrEmpty(str) ? ETime.Now : new DateTime(long.Parse(str, CultureInfo.InvariantCulture));

    /// <summary>The MD5 of a text in lower-case digits.</summary>
    public static string GetHash(this string input) => HashUtils.GetHashUtf8Encoding(input, HashAlgorithmType.MD5);

    public static string GetMd5Hash(this string str) => GetHash(str);
}
