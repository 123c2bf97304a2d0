namespace Twinsight.Slots;

/// <summary>Remembers how the last request failed, and decides when to try again.</summary>
internal sealed class BackendErrorResponseController(TimeStampController clock)
{
    private const int MaxRetryCount = 3, MaxErrorMessageLength = 256;

    private int _currentRetry;

    /// <summary>The server's code; -1 after a success.</summary>
    public int LastErrorCode { get; private set; } = -1;

    public string LastErrorMessage { get; private set; } = "";

    public void RegisterSuccess() => (_currentRetry, LastErrorCode, LastErrorMessage) = (0, -1, "");

    /// <param name="retry">Plans the next request for the time that the clock says. It is not called when there is to be none.</param>
    public void RegisterFail(string message, IReadOnlyDictionary<string, string> headers, Action retry)
    {
        // Nothing was sent at all, or no answer came in time: the clock says already when it is worth asking again.
        if (!BackendControllerBase.TryGetNumber(headers, "responseCode", out long code))
        {
            retry();
            return;
        }
        (LastErrorCode, LastErrorMessage) = ((int)code, message[..Math.Min(message.Length, MaxErrorMessageLength)]);
        if (code is 0 or 502 or 504) DefaultRetry(retry);
        else if (!BackendControllerBase.TryGetNextUpdateTime(headers, clock, out long next))
        {
            // It will not be well again soon.
            _currentRetry = MaxRetryCount - 1;
            DefaultRetry(retry);
        }
        else if (code is >= 400 and <= 599)
        {
            _currentRetry = 0;
            clock.NextRequestTime = next;
            retry();
        }
    }

    private void DefaultRetry(Action retry)
    {
        if (_currentRetry == MaxRetryCount) return;
        _currentRetry++;
        clock.NextRequestTime = clock.ServerTimeStamp + GetDelayForRetry(_currentRetry) * 60;
        retry();
    }

    /// <summary>In minutes. Not all players shall come back at once.</summary>
    private static int GetDelayForRetry(int retry) => retry switch
    {
        1 => App.Current.Random.Next(3, 6),
        2 => App.Current.Random.Next(10, 16),
        _ => App.Current.Random.Next(300, 360),
    };
}
