namespace Twinsight.Slots;

/// <summary>Makes one current tournament of what the server says, and leads the player through its end to the next.</summary>
public sealed class SlotsEventController(SlotsController slots)
{
    private const string TutorialShownKey = "SlotsTutorialShown";

    private readonly SlotsBackendController _backend = slots.BackendController;
    private bool _isLoggedIn;

    /// <summary>Raised with every medal for the trophy cabinet, maybe more than once.</summary>
    public event Action<AwardEvent>? ApplyReward;

    /// <summary>Raised whenever something about the current tournament has changed, also when there is none any more.</summary>
    public event Action? SlotsEventUpdated;

    public SlotEvent? CurrentEvent { get; private set; }

    /// <summary>Whether there is a tournament that players may see.</summary>
    public bool HasEvent => CurrentEvent is { Silent: false };

    /// <summary>Whether the menu's banner shows the current tournament, which then stays until the banner has gone.</summary>
    public bool IsBannerActive { get; set; }

    public bool IsTutorialShown { get; private set; } = slots.InitializeData.DataProvider.GetValue(TutorialShownKey, false);

    /// <summary>Unix seconds of the server's clock.</summary>
    public long TimeNow => _backend.TimeStampController.ServerTimeStamp;

    public void OnTutorialShown()
    {
        if (IsTutorialShown) return;
        IsTutorialShown = true;
        slots.InitializeData.DataProvider.SetValue(TutorialShownKey, true);
    }

    /// <summary>Whether the server's answers are applied as they come. Who waits for one switches that off, and hands it over himself.</summary>
    public void SubscribeBackend(bool isSubscribe)
    {
        _backend.OnResponseUpdated -= OnResponseUpdated;
        if (isSubscribe && _isLoggedIn) _backend.OnResponseUpdated += OnResponseUpdated;
    }

    /// <summary>Applies what the server says.</summary>
    public void OnResponseUpdated(BackendSingleResponse response)
    {
        if (CurrentEvent is { SkipUpdate: true }) return;
        if (response.Actual is not { } actual)
        {
            ClearCurrentEvent();
            if (!response.IsUpdatedFromServer) _backend.TrySendRequestToServer(RequestReason.session);
            return;
        }
        if (CurrentEvent == null)
        {
            CurrentEvent = new SlotEvent(actual, slots);
            CurrentEvent.OnUpdated += OnEventUpdated;
        }
        TryUpdateCurrentEvent(CurrentEvent, response);
    }

    /// <summary>Ends the current tournament, and goes on to the next when the banner does not show it any more.</summary>
    public void FinishEvent() => FinishEvent(IsBannerActive);

    public void FinishEvent(bool isBannerActive)
    {
        _backend.ClearEventResultData();
        _backend.FinishCurrentEvent();
        TryUnloadResources(isBannerActive);
    }

    /// <summary>Goes on to the next tournament, if there is one and the banner does not show the last any more.</summary>
    public void TryUnloadResources(bool isBannerActive)
    {
        if (!isBannerActive) _backend.PrepareNextEvent();
    }

    /// <summary>The player sees how the tournament ended.</summary>
    public void OnEventEndedPopUpShown()
    {
        if (CurrentEvent is not { } ended) return;
        if (!ended.AchievementsApplied)
        {
            if (ended.Achievement is { } medal) ApplyAchievements([medal]);
            ended.MarkAchievementsApplied();
        }
        ended.SkipUpdate = true;
        _backend.ClearEventResultData();
    }

    /// <summary>The player has seen it.</summary>
    public void OnFinishPopUpClosed(SlotEvent ended)
    {
        ended.SkipUpdate = false;
        _backend.FinishCurrentEvent();
        TryUnloadResources(IsBannerActive);
    }

    internal void Initialize()
    {
        slots.SlotMachineController.OnSpin += score => CurrentEvent?.AddPendingScore(score);
        _backend.OnUserLogIn += ProceedUserLogIn;
        _backend.OnUserLogOut += ProceedUserLogOut;
    }

    private void ProceedUserLogIn()
    {
        _isLoggedIn = true;
        SubscribeBackend(true);
        _backend.OnAchievementsReceived += ApplyAchievements;
        _backend.TimeStampController.OnTimestamp += OnTimestamp;
    }

    private void ProceedUserLogOut()
    {
        ClearCurrentEvent();
        _isLoggedIn = false;
        SubscribeBackend(false);
        _backend.OnAchievementsReceived -= ApplyAchievements;
        _backend.TimeStampController.OnTimestamp -= OnTimestamp;
    }

    private void TryUpdateCurrentEvent(SlotEvent current, BackendSingleResponse response)
    {
        if (response.IsForceKill) FinishEvent();
        else if (response.slot_result is { } result) UpdateFinishedEvent(current, result);
        else if (response.slot_active is { } active && active.uuid == current.Id)
        {
            current.UpdateWithResponse(active, response.IsUpdatedFromServer);
            TryLoadTrophyAssets(current, active);
            _backend.OnEventAssetsLoaded(response);
        }
    }

    private void UpdateFinishedEvent(SlotEvent current, EventResponse result)
    {
        if (result.uuid != current.Id) return;
        current.UpdateWithResponse_Finished(result);
        if (current.Silent) FinishEvent(false);
        else if (current.Achievement != null || current.HasPoints || current.VisitedEventScreen || current.ForceShowFinishPopUp)
            slots.UiController.ProceedEventFinish(current.ForceShowFinishPopUp, current.ForceShowPlacement);
        else FinishEvent();
    }

    /// <summary>Fetches the medals' pictures for a player who may win one.</summary>
    private void TryLoadTrophyAssets(SlotEvent current, EventResponse active)
    {
        if (current.LocalTotalScore <= 0) return;
        foreach (var trophy in active.info?.trophies ?? [])
            if (TrophyTypeUtils.GetMedalResourceId(trophy.qgas, TrophyTypeUtils.ParseTrophyType(trophy.medal)) is { } id)
                slots.InitializeData.AwardsManager.CacheCupSprite(id);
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
