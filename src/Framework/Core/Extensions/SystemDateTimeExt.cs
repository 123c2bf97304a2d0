namespace Quorvane.Extensions;

/// <summary>Converts dates to and from the number format of saved records.</summary>
public static class SystemDateTimeExt
{
    /// <summary>Returns the date as a number: 2023-07-04 09:05:30 becomes 20230704090530.</summary>
    public static long ToSecondsPrecision(this DateTime dateTime)
    {
        long day = (dateTime.Year * 100L + dateTime.Month) * 100 + dateTime.Day;
        return ((day * 100 + dateTime.Hour) * 100 + dateTime.Minute) * 100 + dateTime.Second;
    }

    /// <summary>Returns the date for a number such as 20230704090530, or <paramref name="defaultTime"/> if its digits are not a valid date.</summary>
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
}
