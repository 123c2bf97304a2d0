namespace Twinsight.LiveOps;

/// <summary>Knows which events there are for this player, and gives him one of them after the other.</summary>
internal sealed class EventSelection(
    LiveOpsController events, EventsRecord record, ILiveOpsAppStateSender game, LiveOpsResourceManager resources, EventEnd end)
{
    private readonly EventAdmission _admission = new(record, game);
    private readonly WrongClock _clock = new(record);
    private readonly List<LiveOpsEvent> _selectableEvents = [];
    private bool _isUpdatingSelectableList, _areOldPacksRemoved;

    /// <summary>Raised when the player gets another event, or none.</summary>
    public event Action? EventChanged;

    /// <summary>All events that the server offers; null until the last offer was read.</summary>
    public LiveOpsConfig? Config { get; private set; }

    /// <summary>The event that the player takes part in, or is about to; null when there is none.</summary>
    public LiveOpsEvent? Current { get; private set; }

    private int CurrentId => Current?.Id ?? -1;

    /// <summary>Gives the player another event, or none, and saves that: the new one goes on to its start, what was loaded of the old one is dropped.</summary>
    public void SwitchTo(LiveOpsEvent? value)
    {
        if (value == Current) return;
        var previous = Current;
        Current = value;
        end.StopTimers();
        if (value != null)
        {
            bool isRunning = value.State == LiveOpsEventState.Started;
            value.GoOn(InitState.no_active_event);
            value.StartChecking();
            if (value.Has(InitState.download_banner) && !value.Has(InitState.validate_banner)) value.TryToValidateBanner();
            if (isRunning && value == Current) end.StartTimers(value);
        }
        record.SetCurrentEvent(CurrentId);
        if (previous != null)
        {
            LiveOpsLocalization.UnregisterSettings(previous.LocalizationSettings);
            _selectableEvents.Remove(previous);
            resources.UnloadResources();
        }
        EventChanged?.Invoke();
    }

    /// <summary>One of the events that the player may take part in, or does; null for others.</summary>
    public LiveOpsEvent? Find(int id) => _selectableEvents.Find(ev => ev.Id == id);

    /// <summary>Takes what the server, or the last run, offers. If it is known already, only what was given up is tried again.</summary>
    public void OnConfigLoaded(LiveOpsConfig loadedConfig, bool fromCache)
    {
        if (Config?.content != null && LiveOpsConfig.Equals(Config, loadedConfig))
        {
            resources.StartDownloadOnNewSession();
            TryToSelectEvent();
            return;
        }
        Config = loadedConfig.content == null ? new LiveOpsConfig() : loadedConfig;
        // As long as no event is known, nobody knows which packs are old.
        if (!_areOldPacksRemoved && Config.content is { Count: > 0 })
        {
            resources.RemoveUnusedPackages(Current?.Config, Config, record.GetFinishedEvents());
            _areOldPacksRemoved = true;
        }
        EventStatistics.Current?.ConfigUpdated(Config, fromCache, CurrentId);
        resources.ClearDownloadQueue();
        UpdateSelected();
    }

    /// <summary>Chooses an event if there is none, of those that still admit the player, and lets it go on towards its start.</summary>
    public void TryToSelectEvent()
    {
        if (_isUpdatingSelectableList) return;
        if (Current == null) AdmitAgain();
        if (Current == null && GetPriorityEvent() is { } next)
        {
            if (next.Id != record.CurrentEventId) _clock.PutAside();
            _clock.GiveBack(next);
            SwitchTo(next);
        }
        TryToInitializeSelected();
    }

    /// <summary>Lets the current event read its packs in their newest versions, if all are there and the player may take part.</summary>
    public void TryToInitializeSelected()
    {
        if (Current is not { IsInitialized: false } ev || !ev.Has(InitState.download_packs | InitState.pass_conditions)) return;
        resources.ApplyUpdates(ev.GetAllowedToUpdatePacks());
        ev.InitializeData();
    }

    /// <summary>The menu can show an event from now on.</summary>
    public void OnReadyToShow(EventToDownload job)
    {
        if (Find(job.Id) is not { } ev) return;
        ev.GoOn(InitState.download_banner);
        if (ev == Current) ev.TryToValidateBanner();
    }

    /// <summary>All packs of an event are there.</summary>
    public void OnDownloadEventDepsSuccess(EventToDownload job)
    {
        if (Find(job.Id) is not { } ev) return;
        ev.GoOn(InitState.download_packs);
        if (ev == Current) TryToInitializeSelected();
    }

    /// <summary>The event that the player has begun, or is about to, which the server must go on offering; -1 for none.</summary>
    public int GetCurrentEventIdForBackend()
    {
        int id = record.CurrentEventId;
        if (id == -1) return -1;
        var progress = record.GetProgress(id);
        // One that was begun later than now waits: offered only because it is asked for, it would be over as soon as a clock that is behind is right again.
        if (Current == null && (progress is not { State: >= LiveOpsEventState.Started } || WrongClock.IsBegunLater(progress))) return -1;
        bool isOver = progress is { FinishTimeLong: not 0 } && LiveOpsController.IsUiTimeFinished(LiveOpsTimeManager.FromLiveopsLong(progress.FinishTimeLong));
        return isOver ? -1 : id;
    }

    /// <summary>Lets events go on that were over only because the computer's clock was wrong, and forgets what was offered meanwhile.</summary>
    public void TakeUpAgain()
    {
        if (_clock.TakeUpAgain() || IsOfferOfOtherTime) resources.ClearSavedConfig();
    }

    /// <summary>Whether the last offer lacked the event that the player has, or came, if he has none, at a time that is still to come.</summary>
    private bool IsOfferOfOtherTime =>
        record.GetProgress(record.CurrentEventId) is { State: LiveOpsEventState.Started } begun && !WrongClock.IsBegunLater(begun)
            ? resources.GetCachedConfig() is { content: not null } offered && offered.Find(record.CurrentEventId) == null
            : WrongClock.IsStillToCome(resources.ConfigTimeLong);

    /// <summary>Finds the events that the player may take part in, sends for their packs, and chooses one if there is none.</summary>
    private void UpdateSelected()
    {
        _isUpdatingSelectableList = true;
        foreach (var ev in _selectableEvents) ev.StopChecking();
        _selectableEvents.Clear();
        var offered = Config?.content ?? [];
        _clock.ExpectAgain(offered);
        int chosen = ResumeCurrent();
        foreach (var config in offered)
        {
            if (!config.IsValid(out var error))
            {
                LiveOpsAnalytics.LiveopsValidationError(config, LiveOpsAnalytics.FailReason.config_error, error);
                continue;
            }
            if (config.id == chosen || record.IsEventFinished(config.id)) continue;
            var progress = record.GetProgress(config.id) ?? LiveOpsEventProgress.GetStartProgress(config);
            if (!_admission.Admit(config, progress, CurrentId)) continue;
            progress.Target = config.GetConditionsMeta();
            _selectableEvents.Add(new LiveOpsEvent(config, progress, _admission.GetSelectionCheckers(progress.Target), events));
        }
        resources.DownloadDependencies([.. _selectableEvents.Select(static ev => ev.Config)]);
        foreach (var ev in _selectableEvents.ToArray()) ev.StartChecking();
        _isUpdatingSelectableList = false;
        TryToSelectEvent();
    }

    /// <summary>Brings the current event up to date, or goes on with that of the last run if it still admits the player; its id, or -1 for none.</summary>
    private int ResumeCurrent()
    {
        int id = Current?.Id ?? record.CurrentEventId;
        var config = id > 0 ? Config?.Find(id) : null;
        if (config?.IsValid(out _) == false) config = null;
        if (Current != null)
        {
            Current.Config.Update(config);
            _selectableEvents.Add(Current);
            return id;
        }
        if (config == null || record.GetProgress(id) is not { } progress || WrongClock.IsBegunLater(progress)) return -1;
        if (progress.IsCustomValue(LiveOpsEventProgress.Finished) || !_admission.Admit(config, progress, current: id)) return -1;
        var ev = new LiveOpsEvent(config, progress, [], events);
        _selectableEvents.Add(ev);
        SwitchTo(ev);
        return id;
    }

    /// <summary>Leaves out the events that don't admit the player any more; see <see cref="EventAdmission.Admit"/>.</summary>
    private void AdmitAgain()
    {
        for (int i = _selectableEvents.Count - 1; i >= 0; i--)
        {
            var ev = _selectableEvents[i];
            if (record.IsEventFinished(ev.Id) || !_admission.Admit(ev.Config, ev.Progress, CurrentId)) _selectableEvents.RemoveAt(i);
            // The others have to wait for it.
            else if (ev.Config.start_event) return;
        }
    }

    /// <summary>The event that the player is to take part in now; null when there is none.</summary>
    private LiveOpsEvent? GetPriorityEvent()
    {
        // A new player waits for it, whatever else there is.
        if (_selectableEvents.FindLast(static ev => ev.Config.start_event) is { } first) return first.Has(InitState.pass_conditions) ? first : null;
        LiveOpsEvent? best = null;
        foreach (var ev in Enumerable.Reverse(_selectableEvents))
            if (ev.Has(InitState.pass_conditions) && (best == null || ev.Config.IsBefore(best.Config))) best = ev;
        return best;
    }
}
