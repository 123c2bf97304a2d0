using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>The events' clock, and the form in which they save times: a number with the digits of year, month, day, hour, minute and second.</summary>
/// <remarks>All times are those of the player's own place.</remarks>
public static class LiveOpsTimeManager
{
    private const string Digits = "yyyyMMddHHmmss";

    public static DateTime Now => App.Current.Clock.LocalNow;

    public static long ToLiveOpsLong(DateTime time) => long.Parse(time.ToString(Digits, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);

    /// <summary>The time that a saved number stands for; a number that is no time counts as now.</summary>
    public static DateTime FromLiveopsLong(long value)
    {
        _ = TryFromLiveopsLong(value, out var time);
        return time;
    }

    /// <summary>False, with the time of now, for a number that is no time, such as 0.</summary>
    public static bool TryFromLiveopsLong(long value, out DateTime time)
    {
        if (DateTime.TryParseExact(value.ToString(CultureInfo.InvariantCulture), Digits, CultureInfo.InvariantCulture, DateTimeStyles.None, out time))
            return true;
        time = Now;
        return false;
    }

    /// <summary>The whole seconds since then.</summary>
    public static int GetTime1s(DateTime startTime) => (int)(Now - startTime).TotalSeconds;
}
