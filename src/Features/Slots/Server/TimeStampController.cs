namespace Twinsight.Slots;

/// <summary>The server's clock, and the time for the next request. Times are in Unix seconds.</summary>
public sealed class TimeStampController
{
    // The device's clock is rounded to whole seconds, and some systems correct it by a few seconds now and then.
    private const int ClockTolerance = 10;

    private double? _syncedOrigin;
    private long _scheduledAt;

    /// <summary>Raised when the server has sent its time.</summary>
    public event Action? OnTimestamp;

    /// <summary>Whether the server's time is known. False after the program was paused or the device's clock was changed.</summary>
    public bool HasServerTimeStamp => _syncedOrigin is { } beginning && IsClockUnchangedSince(beginning);

    public long ServerTimeStamp => DeviceTimeStamp - LocalTimeStampOffsetFromServer;

    /// <summary>By how many seconds the device's clock is ahead of the server's.</summary>
    internal long LocalTimeStampOffsetFromServer { get; private set; }

    /// <summary>The time at which the server wants the next request.</summary>
    internal long NextRequestTime { get; set => (field, _scheduledAt) = (value, ServerTimeStamp); }

    /// <summary>
    /// The seconds until the next request. Negative if a clock was set back since it was scheduled, because the elapsed time is then unknown.
    /// </summary>
    internal long TimeToNextRequest => ServerTimeStamp < _scheduledAt ? -1 : NextRequestTime - ServerTimeStamp;

    /// <summary>
    /// The device's time at the moment when the game's real-time clock was 0. It changes if the game was paused or the device's clock was changed.
    /// </summary>
    internal static double ClockOrigin => DeviceTimeStamp - App.Current.Clock.RealNow;

    internal static long DeviceTimeStamp => new DateTimeOffset(App.Current.Clock.UtcNow).ToUnixTimeSeconds();

    /// <summary>Whether a Unix time is within the range of valid dates.</summary>
    internal static bool IsValidDate(long time) => time > 0 && time <= DateTimeOffset.MaxValue.ToUnixTimeSeconds();

    /// <summary>Whether the game was not paused and the device's clock not changed since then.</summary>
    /// <param name="beginning">The earlier value of <see cref="ClockOrigin"/>.</param>
    internal static bool IsClockUnchangedSince(double beginning) => Math.Abs(ClockOrigin - beginning) < ClockTolerance;

    /// <param name="asked">The value of <see cref="ClockOrigin"/> when the request was sent. If the game was paused since then, the answer is too old.</param>
    internal void UpdateTimeStamp(long timestamp, double asked)
    {
        // Points with an invalid time would never count.
        if (!IsValidDate(timestamp) || !IsClockUnchangedSince(asked)) return;
        LocalTimeStampOffsetFromServer = DeviceTimeStamp - timestamp;
        _syncedOrigin = ClockOrigin;
        OnTimestamp?.Invoke();
    }
}
