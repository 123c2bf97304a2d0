namespace Twinsight.Slots;

/// <summary>Manages the current tournament: applies the server's answers to it, handles its end, and continues with the next one.</summary>
public sealed class SlotsEventController(
    SlotsInitializeData services, SlotsBalanceController balance, SlotsSlotMachineController machine, SlotsBackendController backend)
{
    private const string TutorialShownKey = "SlotsTutorialShown";

    private bool _isLoggedIn;

    /// <summary>Raised with each medal for the trophy cabinet, possibly more than once.</summary>
    public event Action<AwardEvent>? ApplyReward;

    /// <summary>Raised when the current tournament has changed or was removed.</summary>
    public event Action? SlotsEventUpdated;

    /// <summary>Raised with a tournament whose result the player should see.</summary>
    internal event Action<SlotEvent>? ResultReceived;

    public SlotEvent? CurrentEvent { get; private set; }

    /// <summary>Whether there is a tournament that is visible to players.</summary>
    public bool HasEvent => CurrentEvent is { Silent: false };

    /// <summary>Whether the menu's banner shows the current tournament. The next one starts only when the banner has disappeared.</summary>
    public bool IsBannerActive { get; set; }

    public bool IsTutorialShown { get; private set; } = services.DataProvider.GetValue(TutorialShownKey, false);

    /// <summary>The current time in Unix seconds, by the server's clock.</summary>
    public long TimeNow => backend.TimeStampController.ServerTimeStamp;

    /// <summary>Adds earned chips, if a tournament is running.</summary>
    public void OnChipsReceived(int count)
    {
        if (CurrentEvent is { Silent: false, State: SlotEventState.Active }) balance.Add(count);
    }

    public void OnTutorialShown()
    {
        if (IsTutorialShown) return;
        IsTutorialShown = true;
        services.DataProvider.SetValue(TutorialShownKey, true);
    }

    /// <summary>Sets whether the server's answers are applied automatically. A caller that waits for an answer turns this off and applies it itself.</summary>
    public void SubscribeBackend(bool isSubscribe)
    {
        backend.OnResponseUpdated -= OnResponseUpdated;
        if (isSubscribe && _isLoggedIn) backend.OnResponseUpdated += OnResponseUpdated;
    }

    /// <summary>Applies an answer of the server.</summary>
    public void OnResponseUpdated(BackendSingleResponse response)
    {
        if (CurrentEvent is { SkipUpdate: true }) return;
        if (response.Actual is not { } actual)
        {
            ClearCurrentEvent();
            if (!response.IsUpdatedFromServer) backend.TrySendRequestToServer(RequestReason.session);
            return;
        }
        if (CurrentEvent == null)
        {
            CurrentEvent = new SlotEvent(actual, services.ProgressCollection, backend);
            CurrentEvent.OnUpdated += OnEventUpdated;
        }
        TryUpdateCurrentEvent(CurrentEvent, response);
    }

    /// <summary>Ends the current tournament. Continues with the next one, unless the banner still shows the old one.</summary>
    public void FinishEvent() => FinishEvent(IsBannerActive);

    public void FinishEvent(bool isBannerActive)
    {
        backend.ClearEventResultData();
        backend.FinishCurrentEvent();
        TryUnloadResources(isBannerActive);
    }

    /// <summary>Continues with the next tournament, unless the banner still shows the last one.</summary>
    public void TryUnloadResources(bool isBannerActive)
    {
        if (!isBannerActive) backend.PrepareNextEvent();
    }

    /// <summary>Called when the result of the tournament is shown. Adds the player's medal to the trophy cabinet.</summary>
    public void OnEventEndedPopUpShown()
    {
        if (CurrentEvent is not { } ended) return;
        if (!ended.AchievementsApplied)
        {
            if (ended.Achievement is { } medal) ApplyAchievements([medal]);
            ended.MarkAchievementsApplied();
        }
        ended.SkipUpdate = true;
        backend.ClearEventResultData();
    }

    /// <summary>Called when the player has closed the result.</summary>
    public void OnFinishPopUpClosed(SlotEvent ended)
    {
        ended.SkipUpdate = false;
        backend.FinishCurrentEvent();
        TryUnloadResources(IsBannerActive);
    }

    internal void Initialize()
    {
        machine.OnSpin += score => CurrentEvent?.AddPendingScore(score);
        services.AppStateSender.OnChipsReceived += OnChipsReceived;
        services.AppController.AppStateChanged += OnAppStateChanged;
        backend.OnUserLogIn += ProceedUserLogIn;
        backend.OnUserLogOut += ProceedUserLogOut;
    }

    private void OnAppStateChanged(QuorAppState state)
    {
        // The game's timers stop in the background.
        if (state == QuorAppState.foreground) CurrentEvent?.CalculateState();
    }

    private void ProceedUserLogIn()
    {
        _isLoggedIn = true;
        SubscribeBackend(true);
        backend.OnAchievementsReceived += ApplyAchievements;
        backend.TimeStampController.OnTimestamp += OnTimestamp;
    }

    private void ProceedUserLogOut()
    {
        ClearCurrentEvent();
        _isLoggedIn = false;
        SubscribeBackend(false);
        backend.OnAchievementsReceived -= ApplyAchievements;
        backend.TimeStampController.OnTimestamp -= OnTimestamp;
    }

    private void TryUpdateCurrentEvent(SlotEvent current, BackendSingleResponse response)
    {
        if (response.IsForceKill) FinishEvent();
        else if (response.slot_result is { } result) UpdateFinishedEvent(current, result);
        else if (response.slot_active is { } active && active.uuid == current.Id)
        {
            current.UpdateWithResponse(active, response.IsUpdatedFromServer);
            TryLoadTrophyAssets(current, active);
            backend.OnEventAssetsLoaded(response);
        }
    }

    private void UpdateFinishedEvent(SlotEvent current, EventResponse result)
    {
        if (result.uuid != current.Id) return;
        current.UpdateWithResponse_Finished(result);
        if (current.Silent) FinishEvent(false);
        else if (current.Achievement != null || current.HasPoints || current.VisitedEventScreen || current.ForceShowFinishPopUp)
            ResultReceived?.Invoke(current);
        else FinishEvent();
    }

    /// <summary>Downloads the pictures of the medals if the player may win one.</summary>
    private void TryLoadTrophyAssets(SlotEvent current, EventResponse active)
    {
        if (current.LocalTotalScore <= 0) return;
        foreach (var trophy in active.info?.trophies ?? [])
            if (TrophyTypeUtils.GetMedalResourceId(trophy.qgas, TrophyTypeUtils.ParseTrophyType(trophy.medal)) is { } id)
                services.AwardsManager.CacheCupSprite(id);
    }

    private void ApplyAchievements(IReadOnlyList<AchievementInfo> achievements)
    {
        foreach (var medal in achievements)
            if (medal is { medal: not TrophyType.None, ResourceId: { } picture }) ApplyReward?.Invoke(TrophyTypeUtils.CreateAward(medal, picture));
    }

    private void ClearCurrentEvent()
    {
        if (CurrentEvent is { } last)
        {
            last.OnUpdated -= OnEventUpdated;
            last.OnDestroyed();
            CurrentEvent = null;
        }
        SlotsEventUpdated?.Invoke();
    }

    private void OnTimestamp() => CurrentEvent?.CalculateState();

    private void OnEventUpdated() => SlotsEventUpdated?.Invoke();
}
