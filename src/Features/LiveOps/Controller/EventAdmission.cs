namespace Twinsight.LiveOps;

/// <summary>Decides who may take part in an event, and when. Whoever comes too late is done with it.</summary>
internal sealed class EventAdmission(EventsRecord record, ILiveOpsAppStateSender game)
{
    // A day after the install counts from this hour on.
    private const int FirstHour = 7;

    /// <summary>Whether the event can be used at all; what is wrong with it is reported.</summary>
    public static bool CheckValid(LiveOpsEventConfig config)
    {
        if (config.IsValid(out var error)) return true;
        LiveOpsAnalytics.LiveopsValidationError(config, LiveOpsAnalytics.FailReason.config_error, error);
        return false;
    }

    /// <summary>What the player has to wait for.</summary>
    public List<LiveOpsConditionCheckerBase> GetSelectionCheckers(LiveopsEventConditionsMeta conditions)
    {
        var checkers = new List<LiveOpsConditionCheckerBase>();
        if (!string.IsNullOrEmpty(conditions.start_date)) checkers.Add(new LiveOpsTimeConditionChecker());
        if (conditions.after_completing_tutorial) checkers.Add(new LiveOpsTutorialConditionChecker(game));
        if (conditions.days_since_install > 0) checkers.Add(new LiveOpsDayAfterInstallConditionChecker(record.InstallDate, FirstHour));
        if (conditions.sessions_since_install > 0) checkers.Add(new LiveOpsSessionConditionChecker(game));
        if (conditions.levels_need > 0) checkers.Add(new LiveOpsLevelsNeedConditionChecker(game));
        return checkers;
    }

    /// <summary>Whether the player may still take part, or go on.</summary>
    /// <param name="current">The event that the player has now; -1 for none.</param>
    public bool IsSelectable(LiveOpsEventConfig config, LiveOpsEventProgress progress, int current) =>
        IsEventSelectableByTime(config, progress) && (!config.start_event || IsStartEventPossible(config, progress, current));

    /// <summary>Whether there is enough time left for the event. If not, the player is done with it.</summary>
    public bool IsEventSelectableByTime(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        bool isStarted = progress.State >= LiveOpsEventState.Started, isShown = progress.IsCustomValue(LiveOpsEventProgress.BannerShown);
        var start = LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong);
        if (!isStarted && !config.GetStartDate(out start)) return true;
        record.CountDays(game.InstallDate);
        long length = (long)config.duration + (isStarted && isShown ? LiveOpsController.ShowFinishUiTime : record.IsOldUser ? 0 : -config.duration_min);
        if (start.AddSeconds(length) >= LiveOpsTimeManager.Now) return true;

        if (!isStarted) progress.State = LiveOpsEventState.Missed;
        else if (progress.State == LiveOpsEventState.Started)
        {
            progress.State = LiveOpsEventState.Lost;
            LiveOpsAnalytics.LiveopsFinish(config, progress, LiveOpsAnalytics.FinishReason.timeout);
            Report(config, LiveOpsAnalytics.AnalyticsEventState.state_completed, "time", segment: 0);
        }
        Report(config, LiveOpsAnalytics.AnalyticsEventState.state_finished, isShown ? "hidden" : "skipped");
        record.SetEventFinished(config.id, progress, config.start_event);
        return false;
    }

    /// <summary>Whether the event for new players is for this one. If not, it may be over for good.</summary>
    private bool IsStartEventPossible(LiveOpsEventConfig config, LiveOpsEventProgress progress, int current)
    {
        if (current != -1 && current != config.id) return false;
        if (progress.IsCustomValue(LiveOpsEventProgress.StartEvent)) return true;
        if (record.IsOldUser || record.FinishedEvents.Any(static ev => ev.State != LiveOpsEventState.Missed))
        {
            Report(config, LiveOpsAnalytics.AnalyticsEventState.state_finished, "skipped");
            var missed = LiveOpsEventProgress.GetStartProgress(config);
            missed.State = LiveOpsEventState.Missed;
            record.SetEventFinished(config.id, missed, isStartEvent: true);
            return false;
        }
        var conditions = config.GetConditionsMeta();
        if (conditions.max_days_after_install > 0 && (LiveOpsTimeManager.Now.Date - record.InstallDate.Date).Days > conditions.max_days_after_install)
            return false;
        if (conditions.max_sessions_after_install > 0 && conditions.max_sessions_after_install < game.SessionNumber) return false;
        progress.SetCustomValue(LiveOpsEventProgress.StartEvent, null);
        record.Events.SetProgress(config.id, progress);
        return true;
    }

    private static void Report(LiveOpsEventConfig config, LiveOpsAnalytics.AnalyticsEventState state, string message, int segment = -1) =>
        LiveOpsAnalytics.LiveOpsState(config.analytics_id ?? "", config.id, segment, state, message);
}
