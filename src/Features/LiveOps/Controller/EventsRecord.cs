namespace Twinsight.LiveOps;

/// <summary>Keeps what the player has done with all events: which there were, and how each ended. Each change is saved at once.</summary>
internal sealed class EventsRecord
{
    private const int OldUserTime = 14 * 24 * 60 * 60;

    private readonly IDataProvider _store;
    private readonly LiveOpsCommonProgress _progress;

    /// <param name="events">What is kept of each event by itself.</param>
    /// <param name="installDate">Since when the player has the game, as far as that knows.</param>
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
        IsOfOtherVersion = saved.ModuleVersion != LiveOpsController.ModuleVersion;
        if (IsOfOtherVersion)
        {
            if (saved.ModuleVersion.Length == 0) saved.InstallModuleVersion = "1.0.0";
            (saved.ModuleVersion, saved.UpdateModuleDateLong, isChanged) =
                (LiveOpsController.ModuleVersion, LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now), true);
        }
        if (isChanged) SaveCommonProgress();
    }

    /// <summary>Raised when the player is done with an event.</summary>
    public event Action<int, LiveOpsEventState>? EventFinished;

    public ILiveOpsProgressCollection Events { get; }

    /// <summary>Whether another version of the events has written it.</summary>
    public bool IsOfOtherVersion { get; }

    /// <summary>The event that the player takes part in; -1 for none.</summary>
    public int CurrentEventId => _progress.CurrentEventId;

    /// <summary>The events that the player is done with, and those that were put aside.</summary>
    public IReadOnlyList<LiveOpsFinishedEvent> FinishedEvents => _progress.FinishedEvents;

    /// <summary>The ids of those that the player is done with.</summary>
    public IEnumerable<int> GetFinishedEvents() => FinishedEvents.Select(static ev => ev.Id).Where(IsEventFinished);

    /// <summary>The earliest day on which the player had the game.</summary>
    public DateTime InstallDate => LiveOpsTimeManager.FromLiveopsLong(_progress.InstallDateLong);

    /// <summary>Whether the player has had the game for long, or has seen an event to its end. That never changes back.</summary>
    public bool IsOldUser => _progress.IsOldUser;

    /// <summary>How the event for new players goes, or has ended.</summary>
    public LiveOpsEventState StartEventState => _progress.StartEventState;

    /// <param name="id">-1 for none.</param>
    public void SetCurrentEvent(int id)
    {
        _progress.CurrentEventId = id;
        SaveCommonProgress();
    }

    /// <summary>Lets the player go on with an event to which a link leads, unless he has one or is done with it; saved only with the next change.</summary>
    public void Follow(int id)
    {
        if (CurrentEventId == -1 && !IsEventFinished(id)) _progress.CurrentEventId = id;
    }

    public bool IsEventFinished(int id) => _progress.IsEventFinished(id) && !IsPutAside(id);

    /// <summary>Whether the player could not go on with an event that he has begun. It waits for him.</summary>
    public bool IsPutAside(int id) => FinishedEvents.Any(ev => ev.Id == id && ev.State == LiveOpsEventState.Started)
        && GetProgress(id)?.IsCustomValue(LiveOpsEventProgress.Finished) == false;

    /// <summary>What is saved about an event; null when that is nothing.</summary>
    public LiveOpsEventProgress? GetProgress(int eventId) => Events.GetProgress<LiveOpsEventProgress>(eventId);

    public bool IsTutorialCompleted(LiveOpsEventType eventType) => _progress.FinishedTutorials.Contains(eventType);

    public void CompleteTutorial(LiveOpsEventType eventType)
    {
        if (!IsTutorialCompleted(eventType)) _progress.FinishedTutorials.Add(eventType);
        SaveCommonProgress();
    }

    /// <summary>Notes for good when the player has had the game for long.</summary>
    public void MarkIfOldUser(DateTime installDate)
    {
        if (IsOldUser || installDate.AddSeconds(OldUserTime) >= LiveOpsTimeManager.Now) return;
        _progress.IsOldUser = true;
        SaveCommonProgress();
    }

    /// <summary>The player is done with an event.</summary>
    public void SetEventFinished(int eventId, LiveOpsEventProgress progress, bool isStartEvent)
    {
        if (progress.SetCustomValue(LiveOpsEventProgress.Finished, null)) Events.SetProgress(eventId, progress);
        if (progress.IsCustomValue(LiveOpsEventProgress.BannerShown)) _progress.IsOldUser = true;
        AddFinished(eventId, progress);
        if (isStartEvent) SetStartEventState(progress.State);
        SaveCommonProgress();
        EventFinished?.Invoke(eventId, progress.State);
    }

    /// <summary>The player can't go on with an event now, and hears nothing of that.</summary>
    public void PutAside(int eventId, LiveOpsEventProgress progress)
    {
        Events.SetProgress(eventId, progress);
        AddFinished(eventId, progress);
        SaveCommonProgress();
    }

    /// <summary>The player is not done with an event after all.</summary>
    /// <param name="progress">How it goes on.</param>
    public void TakeUpAgain(int eventId, LiveOpsEventProgress progress)
    {
        Events.SetProgress(eventId, progress);
        if (_progress.FinishedEvents.RemoveAll(ev => ev.Id == eventId) > 0) SaveCommonProgress();
    }

    /// <summary>Notes how the event for new players goes. Once it is over, that stays.</summary>
    public void SetStartEventState(LiveOpsEventState state)
    {
        if (_progress.StartEventState > LiveOpsEventState.Started || _progress.StartEventState >= state) return;
        _progress.StartEventState = state;
        SaveCommonProgress();
    }

    /// <summary>Writes a copy into a second store.</summary>
    public void CopyTo(IDataProvider store) => store.SetValue(LiveOpsCommonProgress.Key, _progress);

    /// <summary>Takes over what a second store knows beyond this one.</summary>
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
            // Whoever did nothing there may have begun it here.
            if (finished.State == LiveOpsEventState.Missed && GetProgress(finished.Id) is { WasBegun: true }) continue;
            _progress.FinishedEvents.Add(finished);
            // The event itself goes on until another one is chosen.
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
