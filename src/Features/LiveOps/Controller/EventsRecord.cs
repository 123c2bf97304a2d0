namespace Twinsight.LiveOps;

/// <summary>Saves which events the player had and how they ended. Each change is saved immediately.</summary>
internal sealed class EventsRecord
{
    private const int OldUserTime = 14 * 24 * 60 * 60;

    private readonly IDataProvider _store;
    private readonly LiveOpsCommonProgress _progress;

    /// <param name="events">The saved progress of the single events.</param>
    /// <param name="installDate">The install date that the game reports.</param>
    public EventsRecord(IDataProvider store, ILiveOpsProgressCollection events, DateTime installDate, string appVersion)
    {
        (_store, Events) = (store, events);
        long install = LiveOpsTimeManager.ToLiveOpsLong(installDate);
        if (store.GetValue<LiveOpsCommonProgress?>(LiveOpsCommonProgress.Key, null) is not { } saved)
        {
            _progress = new LiveOpsCommonProgress
            {
                AppVersion = appVersion,
                ModuleVersion = LiveOpsController.ModuleVersion,
                InstallModuleVersion = LiveOpsController.ModuleVersion,
                InstallDateLong = install,
                UpdateModuleDateLong = install,
            };
            SaveCommonProgress();
            return;
        }
        _progress = saved;
        bool isChanged = install < saved.InstallDateLong;
        if (isChanged) saved.InstallDateLong = install;
        IsFromOtherVersion = saved.ModuleVersion != LiveOpsController.ModuleVersion;
        if (IsFromOtherVersion)
        {
            if (saved.ModuleVersion.Length == 0) saved.InstallModuleVersion = "1.0.0";
            (saved.ModuleVersion, saved.UpdateModuleDateLong, isChanged) =
                (LiveOpsController.ModuleVersion, LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now), true);
        }
        if (isChanged) SaveCommonProgress();
    }

    /// <summary>Raised when an event is finished for the player.</summary>
    public event Action<int, LiveOpsEventState>? EventFinished;

    public ILiveOpsProgressCollection Events { get; }

    /// <summary>Whether the saved data comes from another version of the live events.</summary>
    public bool IsFromOtherVersion { get; }

    /// <summary>The id of the player's current event; -1 for none.</summary>
    public int CurrentEventId => _progress.CurrentEventId;

    /// <summary>The finished events, and those that were put aside.</summary>
    public IReadOnlyList<LiveOpsFinishedEvent> FinishedEvents => _progress.FinishedEvents;

    /// <summary>Returns the ids of the finished events, without those that were put aside.</summary>
    public IEnumerable<int> GetFinishedEvents() => FinishedEvents.Select(static ev => ev.Id).Where(IsEventFinished);

    /// <summary>The earliest known install date.</summary>
    public DateTime InstallDate => LiveOpsTimeManager.FromLiveopsLong(_progress.InstallDateLong);

    /// <summary>Whether the player has had the game for two weeks, or has seen the banner of an event that is finished. Never changes back to false.</summary>
    public bool IsOldUser => _progress.IsOldUser;

    /// <summary>The state of the event for new players.</summary>
    public LiveOpsEventState StartEventState => _progress.StartEventState;

    /// <param name="id">The id of the event; -1 for none.</param>
    public void SetCurrentEvent(int id)
    {
        _progress.CurrentEventId = id;
        SaveCommonProgress();
    }

    /// <summary>Makes the event of a link the current one, unless there is one already or it is finished. Saved only with the next change.</summary>
    public void SetEventFromLink(int id)
    {
        if (CurrentEventId == -1 && !IsEventFinished(id)) _progress.CurrentEventId = id;
    }

    public bool IsEventFinished(int id) => _progress.IsEventFinished(id) && !IsSuspended(id);

    /// <summary>Whether the player has started an event but can't continue it now. It can be resumed later.</summary>
    public bool IsSuspended(int id) => FinishedEvents.Any(ev => ev.Id == id && ev.State == LiveOpsEventState.Started)
        && GetProgress(id)?.IsCustomValue(LiveOpsEventProgress.Finished) == false;

    /// <summary>Returns the saved progress of an event; null when there is none.</summary>
    public LiveOpsEventProgress? GetProgress(int eventId) => Events.GetProgress<LiveOpsEventProgress>(eventId);

    public bool IsTutorialCompleted(LiveOpsEventType eventType) => _progress.FinishedTutorials.Contains(eventType);

    public void CompleteTutorial(LiveOpsEventType eventType)
    {
        if (!IsTutorialCompleted(eventType)) _progress.FinishedTutorials.Add(eventType);
        SaveCommonProgress();
    }

    /// <summary>Sets <see cref="IsOldUser"/> if the player has had the game for two weeks.</summary>
    public void MarkIfOldUser(DateTime installDate)
    {
        if (IsOldUser || installDate.AddSeconds(OldUserTime) >= LiveOpsTimeManager.Now) return;
        _progress.IsOldUser = true;
        SaveCommonProgress();
    }

    /// <summary>Marks an event as finished for the player.</summary>
    public void SetEventFinished(int eventId, LiveOpsEventProgress progress, bool isStartEvent)
    {
        if (progress.SetCustomValue(LiveOpsEventProgress.Finished, null)) Events.SetProgress(eventId, progress);
        if (progress.IsCustomValue(LiveOpsEventProgress.BannerShown)) _progress.IsOldUser = true;
        AddFinished(eventId, progress);
        if (isStartEvent) SetStartEventState(progress.State);
        SaveCommonProgress();
        EventFinished?.Invoke(eventId, progress.State);
    }

    /// <summary>Puts an event aside that the player can't continue now. Doesn't raise <see cref="EventFinished"/>.</summary>
    public void SuspendEvent(int eventId, LiveOpsEventProgress progress)
    {
        Events.SetProgress(eventId, progress);
        AddFinished(eventId, progress);
        SaveCommonProgress();
    }

    /// <summary>Resumes an event that was finished or put aside.</summary>
    /// <param name="progress">The progress with which the event continues.</param>
    public void ResumeEvent(int eventId, LiveOpsEventProgress progress)
    {
        Events.SetProgress(eventId, progress);
        if (_progress.FinishedEvents.RemoveAll(ev => ev.Id == eventId) > 0) SaveCommonProgress();
    }

    /// <summary>Saves the state of the event for new players. Once the event is over, its state doesn't change.</summary>
    public void SetStartEventState(LiveOpsEventState state)
    {
        if (_progress.StartEventState > LiveOpsEventState.Started || _progress.StartEventState >= state) return;
        _progress.StartEventState = state;
        SaveCommonProgress();
    }

    /// <summary>Copies the data to another store.</summary>
    public void CopyTo(IDataProvider store) => store.SetValue(LiveOpsCommonProgress.Key, _progress);

    /// <summary>Adds what another device has saved and this one lacks.</summary>
    public void SyncCommonProgress(LiveOpsCommonProgress syncProgress)
    {
        bool isChanged = syncProgress.InstallDateLong < _progress.InstallDateLong;
        if (isChanged) _progress.InstallDateLong = syncProgress.InstallDateLong;
        foreach (var type in syncProgress.FinishedTutorials.Except(_progress.FinishedTutorials).ToList())
        {
            _progress.FinishedTutorials.Add(type);
            isChanged = true;
        }
        foreach (var finished in syncProgress.FinishedEvents.Where(ev => !_progress.IsEventFinished(ev.Id)).ToList())
        {
            // An event that was missed on the other device may have been started on this one.
            if (finished.State == LiveOpsEventState.Missed && GetProgress(finished.Id) is { WasStarted: true }) continue;
            _progress.FinishedEvents.Add(finished);
            // The event itself continues until another one is selected.
            if (finished.Id == _progress.CurrentEventId) _progress.CurrentEventId = -1;
            isChanged = true;
        }
        if (isChanged) SaveCommonProgress();
    }

    private void AddFinished(int eventId, LiveOpsEventProgress progress)
    {
        _progress.FinishedEvents.RemoveAll(ev => ev.Id == eventId);
        _progress.FinishedEvents.Add(new LiveOpsFinishedEvent { Id = eventId, FinishedTimeLong = progress.FinishTimeLong, State = progress.State });
    }

    private void SaveCommonProgress() => _store.SetValue(LiveOpsCommonProgress.Key, _progress);
}
