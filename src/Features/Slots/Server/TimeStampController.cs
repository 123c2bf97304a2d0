namespace Twinsight.Slots;

/// <summary>The server's clock, and when it wants to be asked next. Times are Unix seconds.</summary>
public sealed class TimeStampController
{
    // The computer's clock counts in whole seconds, and is put right by some of them now and then.
    private const int ClockTolerance = 10;

    private double? _told;
    private long _planned;

    /// <summary>Raised whenever the server has told the time.</summary>
    public event Action? OnTimestamp;

    /// <summary>False after the program was away, or when the computer's clock was set since.</summary>
    public bool HasServerTimeStamp => _told is { } beginning && IsSteadySince(beginning);

    public long ServerTimeStamp => DeviceTimeStamp - LocalTimeStampOffsetFromServer;

    /// <summary>How far this computer's clock is ahead of the server's.</summary>
    internal long LocalTimeStampOffsetFromServer { get; private set; }

    /// <summary>When the server wants to be asked again.</summary>
    internal long NextRequestTime { get; set => (field, _planned) = (value, ServerTimeStamp); }

    /// <summary>Seconds until then; below zero also when a clock was set back since that was planned, for nobody knows how long ago it was.</summary>
    internal long TimeToNextRequest => ServerTimeStamp < _planned ? -1 : NextRequestTime - ServerTimeStamp;

    /// <summary>What this computer's clock said when the game's own seconds began. After a rest, and when the clock was set, that is another time.</summary>
    internal static double Beginning => DeviceTimeStamp - App.Current.Clock.RealNow;

    internal static long DeviceTimeStamp => new DateTimeOffset(App.Current.Clock.UtcNow).ToUnixTimeSeconds();

    /// <summary>Whether a time is one that a calendar can hold.</summary>
    internal static bool IsDate(long time) => time > 0 && time <= DateTimeOffset.MaxValue.ToUnixTimeSeconds();

    /// <summary>Whether the game has run without a rest, and nobody has set the computer's clock.</summary>
    /// <param name="beginning">What <see cref="Beginning"/> was at first.</param>
    internal static bool IsSteadySince(double beginning) => Math.Abs(Beginning - beginning) < ClockTolerance;

    /// <param name="asked">What <see cref="Beginning"/> was when the server was asked. An answer that waited while the game rested is too old to tell the time.</param>
    internal void UpdateTimeStamp(long timestamp, double asked)
    {
        // Points that were won at no time would never count.
        if (!IsDate(timestamp) || !IsSteadySince(asked)) return;
        LocalTimeStampOffsetFromServer = DeviceTimeStamp - timestamp;
        _told = Beginning;
        OnTimestamp?.Invoke();
    }
}
