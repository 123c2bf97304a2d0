namespace Twinsight.TodaysGoals;

/// <summary>The feature's clock: it holds one day and one hour for everybody until both have changed for all, and says so.</summary>
public sealed class TodaysGoalsTimeController : Component
{
    private int _hour;

    /// <summary>Raised when a day begins, and also when somebody sets the computer's clock to another one.</summary>
    public event Action? DateChanged;

    /// <summary>Raised after <see cref="DateChanged"/> when both are due.</summary>
    public event Action? HourChanged;

    public DateTime Today { get; private set; }

    /// <summary>Today as it is saved.</summary>
    public uint TodayBinary => ToUnixTimestamp(Today);

    public DateTime Now => App.Current.Clock.LocalNow;

    public uint NowBinary => ToUnixTimestamp(Now);

    /// <summary>The seconds since 1970 of a time on the player's own clock, whatever zone that is in.</summary>
    public static uint ToUnixTimestamp(DateTime time) => unchecked((uint)((time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond));

    public static DateTime FromUnixTimestamp(uint seconds) => new DateTime(1970, 1, 1).AddSeconds(seconds);

    protected override void OnCreate()
    {
        (Today, _hour) = (Now.Date, Now.Hour);
        Run(Watch());
    }

    // Whoever comes back on another day is soon in a menu, which has to know it.
    protected override void OnFocus(bool focused)
    {
        if (focused) Look();
    }

    private IEnumerator<Wait> Watch()
    {
        while (true)
        {
            Look();
            yield return Wait.RealSeconds(1);
        }
    }

    private void Look()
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
