namespace Twinsight.TodaysGoals;

/// <summary>The clock of today's goals. The current day changes at the same time for all parts, and raises an event.</summary>
public sealed class TodaysGoalsTimeController : Component
{
    private int _hour;

    /// <summary>Raised when a new day has begun, or the computer's clock was set to another day.</summary>
    public event Action? DateChanged;

    /// <summary>Raised when the hour has changed; after <see cref="DateChanged"/> if both have.</summary>
    public event Action? HourChanged;

    public DateTime Today { get; private set; }

    /// <summary>The current day in the format of saved data.</summary>
    public uint TodayBinary => ToUnixTimestamp(Today);

    public DateTime Now => App.Current.Clock.LocalNow;

    public uint NowBinary => ToUnixTimestamp(Now);

    /// <summary>Returns the seconds from 1970 to a local time, ignoring its time zone.</summary>
    public static uint ToUnixTimestamp(DateTime time) => unchecked((uint)((time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond));

    public static DateTime FromUnixTimestamp(uint seconds) => new DateTime(1970, 1, 1).AddSeconds(seconds);

    protected override void OnCreate()
    {
        (Today, _hour) = (Now.Date, Now.Hour);
        Run(CheckEverySecond());
    }

    // Check immediately: if the player returns on another day, the menu must know it.
    protected override void OnFocus(bool focused)
    {
        if (focused) CheckDateAndHour();
    }

    private IEnumerator<Wait> CheckEverySecond()
    {
        while (true)
        {
            CheckDateAndHour();
            yield return Wait.RealSeconds(1);
        }
    }

    private void CheckDateAndHour()
    {
        var now = Now;
        if (now.Date != Today)
        {
            Today = now.Date;
            DateChanged?.Invoke();
        }
        if (now.Hour == _hour) return;
        _hour = now.Hour;
        HourChanged?.Invoke();
    }
}
