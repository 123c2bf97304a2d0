using System.Globalization;

namespace Quorvane.Extensions;

/// <summary>The two forms in which saved records keep a date: its digits as one number, and file time as a text.</summary>
public static class SystemDateTimeExt
{
    /// <summary>2023-07-04 09:05:30 becomes 20230704090530.</summary>
    public static long ToSecondsPrecision(this DateTime dateTime)
    {
        long day = (dateTime.Year * 100L + dateTime.Month) * 100 + dateTime.Day;
        return ((day * 100 + dateTime.Hour) * 100 + dateTime.Minute) * 100 + dateTime.Second;
    }

    /// <summary>The date of such a number, or <paramref name="defaultTime"/> when its digits are no date.</summary>
    public static DateTime FromSecondsPrecision(this long id, DateTime defaultTime)
    {
        int TwoDigitsAt(long place) => (int)(id / place % 100);
        try
        {
            return new DateTime(
                (int)(id / 10_000_000_000), TwoDigitsAt(100_000_000), TwoDigitsAt(1_000_000),
                TwoDigitsAt(10_000), TwoDigitsAt(100), TwoDigitsAt(1));
        }
        catch (ArgumentOutOfRangeException e)
        {
            Log.Info($"[GE] Can't create DateTime from {id}: {e}");
            return defaultTime;
        }
    }

    /// <summary>File time of a date; one that is not marked as local counts as UTC.</summary>
    public static string ToFileTimeUtcString(this DateTime dateTime) =>
        dateTime.ToFileTimeUtc().ToString(CultureInfo.InvariantCulture);

    /// <summary>File time of a date that counts as local unless it is marked as UTC.</summary>
    public static string ToFileTimeString(this DateTime dateTime) =>
        dateTime.ToFileTime().ToString(CultureInfo.InvariantCulture);

    /// <summary>The UTC date of a file time; a text that is no number counts as 0, the year 1601.</summary>
    public static DateTime GetDateTimeFromFileUtc(this string? dateTimeString, DateTime defaultValue) =>
        Read(dateTimeString, defaultValue, DateTime.FromFileTimeUtc);

    /// <summary>The local date of a file time; a text that is no number counts as 0, the year 1601.</summary>
    public static DateTime FromFileTimeString(this string? dateTimeString, DateTime defaultValue) =>
        Read(dateTimeString, defaultValue, DateTime.FromFileTime);

    private static DateTime Read(string? text, DateTime defaultValue, Func<long, DateTime> fromFileTime)
    {
        if (string.IsNullOrEmpty(text)) return defaultValue;
        _ = long.TryParse(text, CultureInfo.InvariantCulture, out long fileTime);
        try
        {
            return fromFileTime(fileTime);
        }
        catch (ArgumentOutOfRangeException e)
        {
            Log.Error($"DateTime parsing error! Value: {text} Error: {e.Message}");
            return defaultValue;
        }
    }
}
