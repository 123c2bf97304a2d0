namespace Twinsight.LiveOps;

/// <summary>Determines which events are available to the player, and selects one at a time.</summary>
internal sealed class EventSelection(
    LiveOpsController liveOps, EventsRecord record, ILiveOpsAppStateSender game, LiveOpsResourceManager resources, EventEndTimers end)
{
    private readonly EventAdmission _admission = new(record, game);
    private readonly WrongClockRecovery _clock = new(record);
    private readonly List<LiveOpsEvent> _selectableEvents = [];
    private bool _isUpdatingSelectableList, _areOldPacksRemoved;

    /// <summary>Raised when the current event has changed.</summary>
    public event Action? EventChanged;

    /// <summary>The list of events that the server offers; null until it is loaded.</summary>
    public LiveOpsConfig? Config { get; private set; }

    /// <summary>The event that the player takes part in or is about to join; null when there is none.</summary>
    public LiveOpsEvent? Current { get; private set; }

    private int CurrentId => Current?.Id ?? -1;

    /// <summary>Changes the current event and saves the change. Continues to prepare the new event, and unloads the resources of the old one.</summary>
    public void SwitchTo(LiveOpsEvent? value)
    {
        if (value == Current) return;
        var previous = Current;
        Current = value;
        end.StopTimers();
        if (value != null)
        {
            bool isRunning = value.State == LiveOpsEventState.Started;
            value.CompleteSteps(InitState.no_active_event);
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

    /// <summary>Returns an event that is available to the player; null for other events.</summary>
    public LiveOpsEvent? Find(int id) => _selectableEvents.Find(ev => ev.Id == id);

    /// <summary>
    /// Applies a list of events from the server or the last run. If it has not changed, only repeats failed downloads and selects an event if there is none.
    /// </summary>
    public void OnConfigLoaded(LiveOpsConfig loadedConfig, bool fromCache)
    {
        if (Config?.content != null && LiveOpsConfig.Equals(Config, loadedConfig))
        {
            resources.StartDownloadOnNewSession();
            TryToSelectEvent();
            return;
        }
        Config = loadedConfig.content == null ? new LiveOpsConfig() : loadedConfig;
        // While no event is known, any pack may still be needed.
        if (!_areOldPacksRemoved && Config.content is { Count: > 0 })
        {
            resources.RemoveUnusedPackages(Current?.Config, Config, record.GetFinishedEvents());
            _areOldPacksRemoved = true;
        }
        EventStatistics.Current?.ConfigUpdated(Config, fromCache, CurrentId);
        resources.ClearDownloadQueue();
        UpdateSelected();
    }

    /// <summary>Selects one of the available events if there is no current one, and continues to prepare it.</summary>
    public void TryToSelectEvent()
    {
        if (_isUpdatingSelectableList) return;
        if (Current == null) RemoveUnavailableEvents();
        if (Current == null && GetPriorityEvent() is { } next)
        {
            if (next.Id != record.CurrentEventId) _clock.SuspendCurrentEvent();
            _clock.ResumeEvent(next);
            SwitchTo(next);
        }
        TryToInitializeSelected();
    }

    /// <summary>Reads the newest versions of the current event's packs, if all are downloaded and the player meets the conditions.</summary>
    public void TryToInitializeSelected()
    {
        if (Current is not { IsInitialized: false } ev || !ev.Has(InitState.download_packs | InitState.pass_conditions)) return;
        resources.ApplyUpdates(ev.GetAllowedToUpdatePacks());
        ev.InitializeData();
    }

    /// <summary>Called when the banner of an event is on the disk, but other packs are still missing.</summary>
    public void OnReadyToShow(EventToDownload job)
    {
        if (Find(job.Id) is not { } ev) return;
        ev.CompleteSteps(InitState.download_banner);
        if (ev == Current) ev.TryToValidateBanner();
    }

    /// <summary>Called when all packs of an event have been downloaded.</summary>
    public void OnDownloadEventDepsSuccess(EventToDownload job)
    {
        if (Find(job.Id) is not { } ev) return;
        ev.CompleteSteps(InitState.download_packs);
        if (ev == Current) TryToInitializeSelected();
    }

    /// <summary>Returns the event that the player has started or is about to start, so that the server keeps offering it; -1 for none.</summary>
    public int GetCurrentEventIdForBackend()
    {
        int id = record.CurrentEventId;
        if (id == -1) return -1;
        var progress = record.GetProgress(id);
        // With a start time in the future, the clock is behind. The server might offer the
        // event only because of this request, and it would end once the clock is correct.
        if (Current == null && (progress is not { State: >= LiveOpsEventState.Started } || WrongClockRecovery.HasFutureStart(progress))) return -1;
        bool isOver = progress is { FinishTimeLong: not 0 } && LiveOpsController.IsUiTimeFinished(LiveOpsTimeManager.FromLiveopsLong(progress.FinishTimeLong));
        return isOver ? -1 : id;
    }

    /// <summary>Resumes events that ended only because the system clock was wrong, and discards a list of events from that time.</summary>
    public void RestoreAfterWrongClock()
    {
        if (_clock.RestoreEvents() || IsSavedListOutdated) resources.ClearSavedConfig();
    }

    /// <summary>Whether the saved list lacks the player's current event or, if there is none, was loaded at a time that is in the future now.</summary>
    private bool IsSavedListOutdated =>
        record.GetProgress(record.CurrentEventId) is { State: LiveOpsEventState.Started } begun && !WrongClockRecovery.HasFutureStart(begun)
            ? resources.GetCachedConfig() is { content: not null } offered && offered.Find(record.CurrentEventId) == null
            : WrongClockRecovery.IsInFuture(resources.ConfigTimeLong);

    /// <summary>Determines the available events, downloads their packs, and selects an event if there is none.</summary>
    private void UpdateSelected()
    {
        _isUpdatingSelectableList = true;
        foreach (var ev in _selectableEvents) ev.StopChecking();
        _selectableEvents.Clear();
        var offered = Config?.content ?? [];
        _clock.ReopenMissedEvents(offered);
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
            _selectableEvents.Add(new LiveOpsEvent(config, progress, _admission.GetSelectionCheckers(progress.Target), liveOps));
        }
        resources.DownloadDependencies([.. _selectableEvents.Select(static ev => ev.Config)]);
        foreach (var ev in _selectableEvents.ToArray()) ev.StartChecking();
        _isUpdatingSelectableList = false;
        TryToSelectEvent();
    }

    /// <summary>Updates the current event, or resumes the event of the last run if the player may continue. Returns its id; -1 for none.</summary>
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
        if (config == null || record.GetProgress(id) is not { } progress || WrongClockRecovery.HasFutureStart(progress)) return -1;
        if (progress.IsCustomValue(LiveOpsEventProgress.Finished) || !_admission.Admit(config, progress, current: id)) return -1;
        var ev = new LiveOpsEvent(config, progress, [], liveOps);
        _selectableEvents.Add(ev);
        SwitchTo(ev);
        return id;
    }

    /// <summary>Removes the events in which the player can no longer take part; see <see cref="EventAdmission.Admit"/>.</summary>
    private void RemoveUnavailableEvents()
    {
        for (int i = _selectableEvents.Count - 1; i >= 0; i--)
        {
            var ev = _selectableEvents[i];
            if (record.IsEventFinished(ev.Id) || !_admission.Admit(ev.Config, ev.Progress, CurrentId)) _selectableEvents.RemoveAt(i);
            // All other events wait for the one for new players.
            else if (ev.Config.start_event) return;
        }
    }

    /// <summary>Returns the event that the player should get next; null when there is none.</summary>
    private LiveOpsEvent? GetPriorityEvent()
    {
        // The event for new players comes first, even if the player has to wait for it.
        if (_selectableEvents.FindLast(static ev => ev.Config.start_event) is { } first) return first.Has(InitState.pass_conditions) ? first : null;
        LiveOpsEvent? best = null;
        foreach (var ev in Enumerable.Reverse(_selectableEvents))
            if (ev.Has(InitState.pass_conditions) && (best == null || ev.Config.HasPriorityOver(best.Config))) best = ev;
        return best;
    }
}
