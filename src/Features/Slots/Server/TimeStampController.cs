namespace Twinsight.Slots;

/// <summary>The server's clock, and when it wants to be asked next. Times are Unix seconds.</summary>
public sealed class TimeStampController
{
    private long _planned;

    /// <summary>Raised whenever the server has told the time.</summary>
    public event Action? OnTimestamp;

    /// <summary>False after the program was away: the computer's clock may have been set since.</summary>
    public bool HasServerTimeStamp { get; private set; }

    public long ServerTimeStamp => DeviceTimeStamp - LocalTimeStampOffsetFromServer;

    /// <summary>How far this computer's clock is ahead of the server's.</summary>
    internal long LocalTimeStampOffsetFromServer { get; private set; }

    /// <summary>When the server wants to be asked again.</summary>
    internal long NextRequestTime { get; set => (field, _planned) = (value, ServerTimeStamp); }

    /// <summary>Seconds until then; below zero also when a clock was set back since that was planned, for nobody knows how long ago it was.</summary>
    internal long TimeToNextRequest => ServerTimeStamp < _planned ? -1 : NextRequestTime - ServerTimeStamp;

    /// <summary>Whether a time is one that a calendar can hold.</summary>
    internal static bool IsDate(long time) => time > 0 && time <= DateTimeOffset.MaxValue.ToUnixTimeSeconds();

    internal static long DeviceTimeStamp => new DateTimeOffset(App.Current.Clock.UtcNow).ToUnixTimeSeconds();

    /// <param name="asked">What this computer's clock said when the server was asked: the game may have rested while the answer was on its way.</param>
    internal void UpdateTimeStamp(long timestamp, long asked)
    {
        // Points that were won at no time would never count.
        if (!IsDate(timestamp)) return;
        LocalTimeStampOffsetFromServer = asked - timestamp;
        HasServerTimeStamp = true;
        OnTimestamp?.Invoke();
    }

    internal void ResetTimeStamp() => HasServerTimeStamp = false;
}
