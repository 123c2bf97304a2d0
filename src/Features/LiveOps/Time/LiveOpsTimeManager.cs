using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>The clock of the events, and their format for saved times: a number with the digits of year, month, day, hour, minute and second.</summary>
/// <remarks>All times are local.</remarks>
public static class LiveOpsTimeManager
{
    private const string DateFormat = "yyyyMMddHHmmss";

    public static DateTime Now => App.Current.Clock.LocalNow;

    public static long ToLiveOpsLong(DateTime time) => long.Parse(time.ToString(DateFormat, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);

    /// <summary>Converts a saved number to a time. An invalid number returns the current time.</summary>
    public static DateTime FromLiveopsLong(long value)
    {
        _ = TryFromLiveopsLong(value, out var time);
        return time;
    }

    /// <summary>Converts a saved number to a time. For an invalid number such as 0, returns false and the current time.</summary>
    public static bool TryFromLiveopsLong(long value, out DateTime time)
    {
        if (DateTime.TryParseExact(value.ToString(CultureInfo.InvariantCulture), DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out time))
            return true;
        time = Now;
        return false;
    }

    /// <summary>Returns the whole seconds since a point in time.</summary>
    public static int GetTime1s(DateTime startTime) => (int)(Now - startTime).TotalSeconds;
}
