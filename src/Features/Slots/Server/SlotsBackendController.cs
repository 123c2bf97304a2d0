namespace Twinsight.Slots;

/// <summary>Saves the server's answers about the player's tournaments, and sends each spin to the server.</summary>
public sealed class SlotsBackendController
{
    private readonly SlotsInitializeData _services;
    private readonly SlotsBalanceController _balance;
    private readonly SlotsSlotMachineController _machine;
    private readonly BackendDataManager _data;
    private readonly SavedGamesProvider _games;
    private readonly BackendControllerBase _slotClient, _timeClient;
    private readonly RealTimer _nextRequest;
    private RequestManager? _manager;

    internal SlotsBackendController(SlotsInitializeData services, SlotsBalanceController balance, SlotsSlotMachineController machine)
    {
        (_services, _balance, _machine) = (services, balance, machine);
        _data = new BackendDataManager(_services.DataProvider);
        _games = new SavedGamesProvider(_services.DataProvider, TimeStampController);
        _slotClient = new BackendControllerBase(Constants.BackendEndpoint, _services, TimeStampController);
        _timeClient = new BackendControllerBase(Constants.TimeStampEndpoint, _services, TimeStampController);
        _nextRequest = new RealTimer(() => TrySendRequestToServer(RequestReason.empty));
        TimeStampController.OnTimestamp += _games.TryApplyServerTimestamp;
    }

    /// <summary>Raised when a request has failed, or its answer can't be used.</summary>
    public event Action? OnRequestFailed;

    /// <summary>Raised with all known data when something has changed.</summary>
    public event Action<BackendSingleResponse>? OnResponseUpdated;

    internal event Action<IReadOnlyList<AchievementInfo>>? OnAchievementsReceived;

    internal event Action? OnUserLogIn, OnUserLogOut;

    public TimeStampController TimeStampController { get; } = new();

    /// <summary>Whether the server may still announce a tournament: no request was sent yet, or one is running.</summary>
    public bool IsAwaitingResponse => _manager is not { HasActiveRequest: false };

    /// <summary>Requests the current state, if a player is logged in and no request is running.</summary>
    public void TrySendRequestToServer(RequestReason reason) => _manager?.SendRequestToServer(reason);

    internal void Initialize()
    {
        _machine.OnSpin += OnSpin;
        OnAuth();
        _services.AppController.SessionStateChanged += OnSessionStateChanged;
        _services.AppController.AppStateChanged += OnAppStateChanged;
        _services.AppStateSender.OnAuthenticated += OnAuth;
    }

    /// <summary>Returns the player's points since a point in time that the server has not received yet.</summary>
    internal int GetUndeliveredScore(long since) => _games.GetScoreSince(since, _manager?.Token ?? "");

    /// <summary>Called when a running tournament is shown. Schedules the next request at the time that the server wants.</summary>
    internal void OnEventAssetsLoaded(BackendSingleResponse response)
    {
        ScheduleNextSingleRequest(response);
        if (!response.IsUpdatedFromServer) TrySendRequestToServer(RequestReason.session);
    }

    /// <summary>Reports the known data again, which may contain the next tournament.</summary>
    internal void PrepareNextEvent()
    {
        if (_data.SingleResponse is { } known) OnResponseUpdated?.Invoke(known);
    }

    /// <summary>Deletes a result that the player has seen.</summary>
    internal void ClearEventResultData()
    {
        if (_data.SingleResponse is not { IsFinished: true } known) return;
        // The next tournament may also have ended while the result was waiting for the player, so request its state again.
        _data.SingleResponse = known with { slot_result = null, IsUpdatedFromServer = false };
        _services.DataProvider.ForceSave();
    }

    /// <summary>Reports that there is no current tournament any more.</summary>
    internal void FinishCurrentEvent() => OnResponseUpdated?.Invoke(new BackendSingleResponse { IsUpdatedFromServer = true });

    private void OnAuth()
    {
        var user = _services.AppStateSender.AuthUserInfo;
        if (string.IsNullOrEmpty(user.token))
        {
            UserLogOut();
            return;
        }
        _games.OverrideEmptyTokensForSavedGameResults(user.token);
        SendSavedGameResultsForPreviousUsers(user.token);
        // Until the first answer, no player is saved, but one may be logged in.
        if ((_manager?.Token ?? user.token) != user.token || (_data.UserToken.Length > 0 && _data.UserToken != user.token)) UserLogOut();
        if (_manager == null) CreateAndSubscribeRequestManager(user.token);
        if (_data.SingleResponse is { } known && _data.UserToken == user.token)
        {
            _data.SingleResponse = known with { IsUpdatedFromServer = false };
            PrepareNextEvent();
        }
        else TrySendRequestToServer(RequestReason.session);
    }

    private void CreateAndSubscribeRequestManager(string token)
    {
        _manager = new RequestManager(token, TimeStampController, _data, _services, _games, _slotClient, _timeClient);
        _manager.OnResponseSuccess += response => ProceedSingleResponse(response, token);
        _manager.OnResponseRetry += ScheduleNextSingleRequest;
        _manager.OnResponseFail += () => OnRequestFailed?.Invoke();
        OnUserLogIn?.Invoke();
    }

    private void UserLogOut()
    {
        if (_manager == null && _data.UserToken.Length == 0) return;
        _nextRequest.Stop();
        _manager?.CancelActiveRequest();
        _manager = null;
        if (_data.SingleResponse?.slot_active is { } active) _services.ProgressCollection.DeleteProgress(active.uuid);
        _data.Clear();
        OnUserLogOut?.Invoke();
    }

    /// <summary>
    /// Sends the spins of previous players to the server, one player after the other. If a request fails, the rest waits until the next login.
    /// </summary>
    private void SendSavedGameResultsForPreviousUsers(string currentToken)
    {
        var left = new Queue<IGrouping<string, SavedGameResult>>(_games.GetGameResultsToSendPerUser().Where(user => user.Key != currentToken));
        void SendNext()
        {
            if (left.TryDequeue(out var user)) new SimpleRequestManager(user.Key, _games, _slotClient).SendGamesRequestToServer([.. user], SendNext);
        }
        SendNext();
    }

    private void ProceedSingleResponse(BackendSingleResponse response, string token)
    {
        AchievementInfo[] medals = [.. (response.achievements ?? []).Where(medal => !medal.is_silent).Select(AchievementInfo.Create)];
        if (medals.Length > 0) OnAchievementsReceived?.Invoke(medals);
        if (response.slot_result is { } left) _balance.ChangeTournament(left.uuid, response.slot_active?.uuid, !response.IsForceKill);
        if (Merge(_data.SingleResponse, response) is not { } merged) return;
        _data.UserToken = token;
        _data.SingleResponse = merged with { IsUpdatedFromServer = true };
        PrepareNextEvent();
    }

    /// <summary>
    /// Merges an answer into the known data, because the server may omit unchanged values. Returns null if the answer is about another tournament.
    /// </summary>
    private static BackendSingleResponse? Merge(BackendSingleResponse? known, BackendSingleResponse response)
    {
        if (known == null) return response with { achievements = null };
        if (!string.IsNullOrEmpty(response.username)) known = known with { username = response.username };
        if (response.IsForceKill) known = known with { slot_result = response.slot_result, slot_active = null };
        else if (response.slot_result is { } result)
        {
            if (known.slot_active is not { } ended || ended.uuid != result.uuid) return null;
            known = known with { slot_result = result with { info = ended.info, games_left = ended.games_left }, slot_active = null };
        }
        if (response.slot_active is not { } active) return known;
        if (known.slot_active is { } running)
        {
            if (running.uuid != active.uuid) return null;
            active = active with { info = active.info ?? running.info };
        }
        return known with { slot_active = active };
    }

    /// <summary>Schedules the next request at the time that the server wants, while a tournament is running.</summary>
    private void ScheduleNextSingleRequest(BackendSingleResponse? response)
    {
        if (response == null) return;
        _nextRequest.Stop();
        if (response is { slot_result: null, slot_active.info: { } info } && TimeStampController.HasServerTimeStamp
            && info.end_time >= TimeStampController.ServerTimeStamp)
            StartRequestTimer();
    }

    private void StartRequestTimer() => _nextRequest.Start(TimeStampController.TimeToNextRequest);

    private void OnSpin(int score)
    {
        _games.SavePassedLevel(score, _manager?.Token ?? "", _data.SingleResponse?.slot_active?.info);
        // Save the spin together with the chip that it cost: the server has the spin even if the program ends now.
        _services.DataProvider.ForceSave();
        TrySendRequestToServer(RequestReason.game);
    }

    private void OnSessionStateChanged(QuorSessionState state)
    {
        if (state == QuorSessionState.started) OnAuth();
    }

    private void OnAppStateChanged(QuorAppState state)
    {
        if (state != QuorAppState.foreground) return;
        if (_nextRequest.IsRunning) StartRequestTimer();
        if (_manager is { HasActiveRequest: false }) _timeClient.RequestGet(new HeadersInfo(_data.UserToken, RequestReason.empty));
    }
}
