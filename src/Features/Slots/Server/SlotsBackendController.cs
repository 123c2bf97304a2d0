namespace Twinsight.Slots;

/// <summary>Keeps what the server says about the player's tournaments, and brings it every pull.</summary>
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

    /// <summary>Raised when the server did not answer, or with nothing that can be used.</summary>
    public event Action? OnRequestFailed;

    /// <summary>Raised with all that is known, whenever something is new.</summary>
    public event Action<BackendSingleResponse>? OnResponseUpdated;

    internal event Action<IReadOnlyList<AchievementInfo>>? OnAchievementsReceived;

    internal event Action? OnUserLogIn, OnUserLogOut;

    public TimeStampController TimeStampController { get; } = new();

    /// <summary>Whether the server may still name a tournament: nobody has asked it yet, or its answer is on its way.</summary>
    public bool IsAsking => _manager is not { HasActiveRequest: false };

    /// <summary>Asks the server how things stand, if somebody is logged in and no answer is on its way.</summary>
    public void TrySendRequestToServer(RequestReason reason) => _manager?.SendRequestToServer(reason);

    internal void Initialize()
    {
        _machine.OnSpin += OnSpin;
        OnAuth();
        _services.AppController.SessionStateChanged += OnSessionStateChanged;
        _services.AppController.AppStateChanged += OnAppStateChanged;
        _services.AppStateSender.OnAuthenticated += OnAuth;
    }

    /// <summary>The player's points since a time that no leaderboard can show yet.</summary>
    internal int GetUndeliveredScore(long since) => _games.GetScoreSince(since, _manager?.Token ?? "");

    /// <summary>A running tournament is shown: from now on the server is asked as often as it wishes.</summary>
    internal void OnEventAssetsLoaded(BackendSingleResponse response)
    {
        ScheduleNextSingleRequest(response);
        if (!response.IsUpdatedFromServer) TrySendRequestToServer(RequestReason.session);
    }

    /// <summary>Shows what is known again, in which there may be another tournament.</summary>
    internal void PrepareNextEvent()
    {
        if (_data.SingleResponse is { } known) OnResponseUpdated?.Invoke(known);
    }

    /// <summary>Forgets a result that the player has seen.</summary>
    internal void ClearEventResultData()
    {
        if (_data.SingleResponse is not { IsFinished: true } known) return;
        // The next tournament may have ended too, while the result waited for the player: the server is to say how it stands.
        _data.SingleResponse = known with { slot_result = null, IsUpdatedFromServer = false };
        _services.DataProvider.ForceSave();
    }

    /// <summary>Lets everybody forget the current tournament.</summary>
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
        // Until the first answer comes nobody is remembered, but somebody may be logged in.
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
    /// Brings the server what earlier players have left behind, one after the other. If
    /// one can't be served, the others wait until the next login.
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

    /// <summary>Adds an answer to what is known, from which the server may leave out what has not changed; null when it speaks of another tournament.</summary>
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

    /// <summary>Plans the next request for when the server wants it, as long as a tournament runs.</summary>
    private void ScheduleNextSingleRequest(BackendSingleResponse? response)
    {
        if (response == null) return;
        _nextRequest.Stop();
        if (response is { slot_result: null, slot_active.info: { } info } && TimeStampController.HasServerTimeStamp
            && info.end_time >= TimeStampController.ServerTimeStamp)
            StartWaiting();
    }

    private void StartWaiting() => _nextRequest.Start(TimeStampController.TimeToNextRequest);

    private void OnSpin(int score)
    {
        _games.SavePassedLevel(score, _manager?.Token ?? "", _data.SingleResponse?.slot_active?.info);
        // With the chip that it cost. The server remembers the pull at once, also when this program ends now.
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
        if (_nextRequest.IsRunning) StartWaiting();
        if (_manager is { HasActiveRequest: false }) _timeClient.RequestGet(new HeadersInfo(_data.UserToken, RequestReason.empty));
    }
}
