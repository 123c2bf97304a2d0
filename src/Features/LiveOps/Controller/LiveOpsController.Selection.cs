namespace Twinsight.LiveOps;

public sealed partial class LiveOpsController
{
    private const int OldUserTime = 14 * 24 * 60 * 60;

    // A day after the install counts from this hour on.
    private const int FirstHour = 7;

    // No journey to another time zone sets a clock back further.
    private const int LongestJourney = 26 * 60 * 60;

    private readonly List<LiveOpsEvent> _selectableEvents = [];
    private bool _isUpdatingSelectableList;

    /// <summary>Until when the screens of an event are shown that ends then.</summary>
    public static DateTime GetUiFinishTime(DateTime finishTime) => finishTime.AddSeconds(ShowFinishUiTime);

    /// <summary>Whether that is over.</summary>
    public static bool IsUiTimeFinished(DateTime finishTime) => GetUiFinishTime(finishTime) < LiveOpsTimeManager.Now;

    internal int GetContentSegment() => AppState.GetContentSegment();

    /// <summary>Finds the events that the player may take part in, sends for their packs, and chooses one if there is none.</summary>
    private void UpdateSelected()
    {
        _isUpdatingSelectableList = true;
        foreach (var ev in _selectableEvents) ev.StopChecking();
        _selectableEvents.Clear();
        ExpectAgain();
        int chosen = KeepCurrentEvent();
        foreach (var config in Config?.content ?? [])
        {
            if (config.id == chosen) continue;
            if (!CheckValid(config) || _commonProgress.IsEventFinished(config.id)) continue;
            var progress = GetProgress(config.id) ?? LiveOpsEventProgress.GetStartProgress(config);
            if (!IsEventSelectableByTime(config, progress) || config.start_event && !IsStartEventPossible(config, progress)) continue;
            progress.Target = config.GetConditionsMeta();
            _selectableEvents.Add(new LiveOpsEvent(config, progress, GetSelectionCheckers(progress.Target), this));
        }
        ResourceManager.DownloadDependencies([.. _selectableEvents.Select(static ev => ev.Config)]);
        foreach (var ev in _selectableEvents.ToArray()) ev.StartChecking();
        _isUpdatingSelectableList = false;
        TryToSelectEvent();
    }

    /// <summary>Chooses an event if there is none, and lets it go on towards its start.</summary>
    private void TryToSelectEvent()
    {
        if (_isUpdatingSelectableList) return;
        if (_currentEvent == null) CurrentEvent = GetPriorityEvent();
        TryToInitializeSelected();
    }

    /// <summary>Brings the current event up to date, or finds the one of the last run again; its id, or -1.</summary>
    private int KeepCurrentEvent()
    {
        int id = _currentEvent?.Id ?? _commonProgress.CurrentEventId;
        var config = id > 0 ? Config?.Find(id) : null;
        bool isValid = config != null && CheckValid(config);
        if (_currentEvent != null)
        {
            if (isValid) _currentEvent.Config.Update(config);
            _selectableEvents.Add(_currentEvent);
            return id;
        }
        if (config == null || !isValid || GetProgress(id) is not { } progress) return -1;
        if (progress.IsCustomValue(LiveOpsEventProgress.Finished) || !IsEventSelectableByTime(config, progress)) return -1;
        var ev = new LiveOpsEvent(config, progress, [], this);
        _selectableEvents.Add(ev);
        CurrentEvent = ev;
        return id;
    }

    /// <summary>Lets events go on whose time ran out only because the computer's clock was ahead; the earliest is the player's one again.</summary>
    private void TakeUpAgain()
    {
        var ended = _commonProgress.FinishedEvents.Where(static ev => IsAhead(ev.FinishedTimeLong)).OrderBy(static ev => ev.FinishedTimeLong)
            .Select(static ev => ev.Id)
            .Append(_commonProgress.CurrentEventId).Where(IsOverTooSoon).ToList();
        if (ended.Count == 0) return;
        foreach (int id in ended)
        {
            if (GetProgress(id) is not { } progress) continue;
            (progress.State, progress.ActualFinishTimeLong) = (LiveOpsEventState.Started, 0);
            progress.CustomValues.RemoveAll(static value => value.Key == LiveOpsEventProgress.Finished);
            ProgressCollection.SetProgress(id, progress);
        }
        _commonProgress.FinishedEvents.RemoveAll(ev => ended.Contains(ev.Id));
        _commonProgress.CurrentEventId = ended[0];
        SaveCommonProgress();
        // What was offered meanwhile is still to come.
        ResourceManager.ClearSavedConfig();

        bool IsOverTooSoon(int id) =>
            GetProgress(id) is { State: LiveOpsEventState.Lost or LiveOpsEventState.Missed } progress && IsAhead(progress.FinishTimeLong);

        static bool IsAhead(long time) => IsStillToCome(LiveOpsTimeManager.FromLiveopsLong(time));
    }

    /// <summary>The same for events with a date that were given up before they began: that was too soon if by their date there is time left.</summary>
    private void ExpectAgain()
    {
        var tooSoon = (Config?.content ?? []).Where(config => !config.start_event && config.GetStartDate(out var start)
            && IsStillToCome(start.AddSeconds((long)config.duration - config.duration_min))
            && _commonProgress.FinishedEvents.Exists(ev => ev.Id == config.id && ev is { State: LiveOpsEventState.Missed, FinishedTimeLong: 0 })).ToList();
        if (tooSoon.Count == 0) return;
        foreach (var config in tooSoon)
        {
            _commonProgress.FinishedEvents.RemoveAll(ev => ev.Id == config.id);
            ProgressCollection.SetProgress(config.id, LiveOpsEventProgress.GetStartProgress(config));
        }
        SaveCommonProgress();
    }

    private static bool IsStillToCome(DateTime time) => time > LiveOpsTimeManager.Now.AddSeconds(LongestJourney);

    private static bool CheckValid(LiveOpsEventConfig config)
    {
        if (config.IsValid(out var error)) return true;
        LiveOpsAnalytics.LiveopsValidationError(config, LiveOpsAnalytics.FailReason.config_error, error);
        return false;
    }

    private List<LiveOpsConditionCheckerBase> GetSelectionCheckers(LiveopsEventConditionsMeta conditions)
    {
        var checkers = new List<LiveOpsConditionCheckerBase>();
        if (!string.IsNullOrEmpty(conditions.start_date)) checkers.Add(new LiveOpsTimeConditionChecker());
        if (conditions.after_completing_tutorial) checkers.Add(new LiveOpsTutorialConditionChecker(AppState));
        if (conditions.days_since_install > 0)
            checkers.Add(new LiveOpsDayAfterInstallConditionChecker(LiveOpsTimeManager.FromLiveopsLong(_commonProgress.InstallDateLong), FirstHour));
        if (conditions.sessions_since_install > 0) checkers.Add(new LiveOpsSessionConditionChecker(AppState));
        if (conditions.levels_need > 0) checkers.Add(new LiveOpsLevelsNeedConditionChecker(AppState));
        return checkers;
    }

    /// <summary>Whether there is enough time left for the event. If not, the player is done with it.</summary>
    private bool IsEventSelectableByTime(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        bool isStarted = progress.State >= LiveOpsEventState.Started, isShown = progress.IsCustomValue(LiveOpsEventProgress.BannerShown);
        var start = LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong);
        if (!isStarted && !config.GetStartDate(out start)) return true;
        if (!_commonProgress.IsOldUser && AppState.InstallDate.AddSeconds(OldUserTime) < LiveOpsTimeManager.Now)
        {
            _commonProgress.IsOldUser = true;
            SaveCommonProgress();
        }
        long length = (long)config.duration + (isStarted && isShown ? ShowFinishUiTime : _commonProgress.IsOldUser ? 0 : -config.duration_min);
        if (start.AddSeconds(length) >= LiveOpsTimeManager.Now) return true;

        if (!isStarted) progress.State = LiveOpsEventState.Missed;
        else if (progress.State == LiveOpsEventState.Started)
        {
            progress.State = LiveOpsEventState.Lost;
            LiveOpsAnalytics.LiveopsFinish(config, progress, LiveOpsAnalytics.FinishReason.timeout);
            Report(config, LiveOpsAnalytics.AnalyticsEventState.state_completed, "time", segment: 0);
        }
        Report(config, LiveOpsAnalytics.AnalyticsEventState.state_finished, isShown ? "hidden" : "skipped");
        SetEventFinished(config.id, progress, config.start_event);
        return false;
    }

    /// <summary>Whether the event for new players is for this one. If not, it may be over for good.</summary>
    private bool IsStartEventPossible(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        if (_currentEvent != null && _currentEvent.Id != config.id) return false;
        if (progress.IsCustomValue(LiveOpsEventProgress.StartEvent)) return true;
        if (_commonProgress.IsOldUser || _commonProgress.FinishedEvents.Exists(static ev => ev.State != LiveOpsEventState.Missed))
        {
            Report(config, LiveOpsAnalytics.AnalyticsEventState.state_finished, "skipped");
            var missed = LiveOpsEventProgress.GetStartProgress(config);
            missed.State = LiveOpsEventState.Missed;
            SetEventFinished(config.id, missed, isStartEvent: true);
            return false;
        }
        var conditions = config.GetConditionsMeta();
        var install = LiveOpsTimeManager.FromLiveopsLong(_commonProgress.InstallDateLong).Date;
        if (conditions.max_days_after_install > 0 && (LiveOpsTimeManager.Now.Date - install).Days > conditions.max_days_after_install) return false;
        if (conditions.max_sessions_after_install > 0 && conditions.max_sessions_after_install < AppState.SessionNumber) return false;
        progress.SetCustomValue(LiveOpsEventProgress.StartEvent, null);
        ProgressCollection.SetProgress(config.id, progress);
        return true;
    }

    /// <summary>The event that the player is to take part in now; null when there is none.</summary>
    private LiveOpsEvent? GetPriorityEvent()
    {
        LiveOpsEvent? best = null;
        for (int i = _selectableEvents.Count - 1; i >= 0; i--)
        {
            var ev = _selectableEvents[i];
            bool isGone = _commonProgress.IsEventFinished(ev.Id) || !IsEventSelectableByTime(ev.Config, ev.Progress);
            if (isGone || ev.Config.start_event && !IsStartEventPossible(ev.Config, ev.Progress))
            {
                _selectableEvents.RemoveAt(i);
                continue;
            }
            // A new player waits for it, whatever else there is.
            if (ev.Config.start_event) return ev.Has(InitState.pass_conditions) ? ev : null;
            if (ev.Has(InitState.pass_conditions) && (best == null || IsBefore(ev, best))) best = ev;
        }
        return best;
    }

    private static bool IsBefore(LiveOpsEvent ev, LiveOpsEvent best)
    {
        var (rank, highest) = (RankOf(ev), RankOf(best));
        if (rank != highest || rank != LiveOpsConditionType.start_date) return rank > highest;
        return !best.Config.GetStartDate(out var bestStart) || ev.Config.GetStartDate(out var start) && start < bestStart;
    }

    private static LiveOpsConditionType RankOf(LiveOpsEvent ev) =>
        ev.Config.GetConditions().Where(static condition => condition.IsReal).Select(static condition => condition.ConditionType)
            .DefaultIfEmpty(LiveOpsConditionType.after_completing_tutorial).Max();

    private static void Report(LiveOpsEventConfig config, LiveOpsAnalytics.AnalyticsEventState state, string message, int segment = -1) =>
        LiveOpsAnalytics.LiveOpsState(config.analytics_id ?? "", config.id, segment, state, message);
}
