namespace Twinsight.Slots;

/// <summary>Stores the last error of the server, and decides when to retry.</summary>
internal sealed class BackendErrorResponseController(TimeStampController clock)
{
    private const int MaxRetryCount = 3, MaxErrorMessageLength = 256;

    private int _currentRetry;

    /// <summary>The status code of the last error; -1 after a success.</summary>
    public int LastErrorCode { get; private set; } = -1;

    public string LastErrorMessage { get; private set; } = "";

    public void RegisterSuccess() => (_currentRetry, LastErrorCode, LastErrorMessage) = (0, -1, "");

    /// <param name="retry">Schedules the next request at the time that the clock provides. Not called if there is no retry.</param>
    public void RegisterFail(string message, IReadOnlyDictionary<string, string> headers, Action retry)
    {
        // Nothing was sent, or there was no answer in time. The clock already has the time for the next request.
        if (!BackendControllerBase.TryGetNumber(headers, "responseCode", out long code))
        {
            retry();
            return;
        }
        (LastErrorCode, LastErrorMessage) = ((int)code, message[..Math.Min(message.Length, MaxErrorMessageLength)]);
        if (code is 0 or 502 or 504) DefaultRetry(retry);
        else if (!BackendControllerBase.TryGetNextUpdateTime(headers, clock, out long next))
        {
            // The problem will last longer, so use the longest delay.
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

    /// <summary>Returns the delay in minutes. It is random, so that not all players retry at the same time.</summary>
    private static int GetDelayForRetry(int retry) => retry switch
    {
        1 => App.Current.Random.Next(3, 6),
        2 => App.Current.Random.Next(10, 16),
        _ => App.Current.Random.Next(300, 360),
    };
}
