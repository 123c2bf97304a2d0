namespace Twinsight.Slots;

/// <summary>Sends the spins of one player to the server.</summary>
internal class SimpleRequestManager(string token, SavedGamesProvider games, BackendControllerBase backend)
{
    public string Token => token;

    protected SavedGamesProvider Games => games;

    protected BackendControllerBase Backend => backend;

    /// <summary>Sends the spins of a player who is no longer logged in. The content of the answer is ignored.</summary>
    /// <param name="delivered">Called when the spins have been delivered.</param>
    public void SendGamesRequestToServer(IReadOnlyCollection<SavedGameResult> sending, Action delivered) =>
        backend.Request(new HeadersInfo(token, RequestReason.game), AddGamesToRequest(new SlotRequest(), sending), (success, _, _) =>
        {
            games.RemoveFromPending(success, sending);
            if (success) delivered();
        });

    protected SlotRequest AddGamesToRequest(SlotRequest request, IReadOnlyCollection<SavedGameResult> sending)
    {
        if (sending.Count == 0) return request;
        games.AddToPending(sending);
        return request with { games = [.. sending.Select(result => result.Result?.GameInfo).OfType<EventGameRequest>()] };
    }
}

/// <summary>Requests the state of the player's tournament, one request at a time.</summary>
internal sealed class RequestManager(
    string token, TimeStampController clock, BackendDataManager data, SlotsInitializeData services, SavedGamesProvider games,
    BackendControllerBase backend, BackendControllerBase timeServer)
    : SimpleRequestManager(token, games, backend)
{
    private readonly SingleResponseBuilder _responses = new(services.JsonProvider);
    private readonly BackendErrorResponseController _errors = new(clock);
    private long _activeRequestId;
    private SavedGameResult[] _gamesInRequest = [];

    /// <summary>Raised with a valid answer.</summary>
    public event Action<BackendSingleResponse>? OnResponseSuccess;

    /// <summary>Raised with the known data when the next request should be scheduled, at the time that the clock provides.</summary>
    public event Action<BackendSingleResponse?>? OnResponseRetry;

    public event Action? OnResponseFail;

    public bool HasActiveRequest => _activeRequestId > 0;

    /// <summary>Sends new data and requests the current state. Does nothing while a request is running.</summary>
    public void SendRequestToServer(RequestReason reason)
    {
        if (HasActiveRequest) return;
        if (!Games.NeedsServerTime(Token))
        {
            Send(reason);
            return;
        }
        // Spins without the server's time can't be sent yet, so request the time first.
        // If the tournament is over, spins that are sent after its result don't count.
        _activeRequestId = timeServer.RequestGet(new HeadersInfo(Token, reason), (success, text, headers) =>
        {
            _activeRequestId = 0;
            bool isThere = success || (BackendControllerBase.TryGetNumber(headers, "responseCode", out long code) && code > 0);
            if (isThere) Send(reason);
            else HandleFailure(text, headers);
        });
    }

    public void CancelActiveRequest()
    {
        if (!HasActiveRequest) return;
        Backend.Abort(_activeRequestId);
        _activeRequestId = 0;
        Games.RemoveFromPending(false, _gamesInRequest);
    }

    private void Send(RequestReason reason)
    {
        _gamesInRequest = [.. Games.GetGameResultsToSendPerUser()[Token]];
        bool isHoldingBack = Games.NeedsServerTime(Token);
        var request = AddGamesToRequest(CreateRequestWithGeneralData(), _gamesInRequest);
        var headers = new HeadersInfo(Token, reason, data.LastRequestData?.serverState ?? "", _errors.LastErrorCode, _errors.LastErrorMessage);
        double asked = TimeStampController.ClockOrigin;
        _activeRequestId = Backend.Request(headers, request, (success, text, answerHeaders) =>
        {
            _activeRequestId = 0;
            Games.RemoveFromPending(success, _gamesInRequest);
            // The game was paused while the answer was waiting, so it is out of date.
            if (!TimeStampController.IsClockUnchangedSince(asked)) Send(reason);
            else if (!success) HandleFailure(text, answerHeaders);
            // Only this answer has provided the server's time. If it contains a result, the spins that waited for the time are missing there.
            else if (isHoldingBack && clock.HasServerTimeStamp) Send(reason);
            else HandleResponse(request, text, answerHeaders);
        });
    }

    /// <summary>Creates a request with the player's data that the server doesn't have yet.</summary>
    private SlotRequest CreateRequestWithGeneralData()
    {
        var known = data.LastRequestData;
        // Players can change their name at any time.
        string? name = services.AppStateSender.AuthUserInfo.name;
        int timezone = Math.Clamp((int)TimeZoneInfo.Local.GetUtcOffset(App.Current.Clock.UtcNow).TotalHours, -12, 12);
        return new SlotRequest
        {
            username = string.IsNullOrEmpty(name) || name == known?.username ? null : name,
            timezone = timezone == known?.timezone ? null : timezone,
            score_group = services.AppStateSender.ScoreGroup is > 0 and var group && group != known?.score_group ? group : null,
        };
    }

    private void HandleFailure(string text, IReadOnlyDictionary<string, string> headers)
    {
        OnResponseFail?.Invoke();
        _errors.RegisterFail(text, headers, () => OnResponseRetry?.Invoke(data.SingleResponse));
    }

    private void HandleResponse(SlotRequest request, string text, IReadOnlyDictionary<string, string> headers)
    {
        _errors.RegisterSuccess();
        if (_responses.BuildResponseData(text, data.SingleResponse) is not { } response)
        {
            OnResponseFail?.Invoke();
            OnResponseRetry?.Invoke(data.SingleResponse);
            return;
        }
        UpdateLastRequestData(request, headers);
        OnResponseSuccess?.Invoke(response);
    }

    private void UpdateLastRequestData(SlotRequest request, IReadOnlyDictionary<string, string> headers)
    {
        var known = data.LastRequestData ?? new LastRequestData();
        data.LastRequestData = new LastRequestData(
            request.username ?? known.username, request.timezone ?? known.timezone, request.score_group ?? known.score_group,
            headers.GetValueOrDefault(Constants.StateHeader) ?? "");
    }
}
