namespace Twinsight.LiveOps;

/// <summary>Decides whether the player may take part in an event. Only <see cref="Admit"/> changes saved progress.</summary>
internal sealed class EventAdmission(EventsRecord record, ILiveOpsAppStateSender game)
{
    // The hour from which a day after the install counts.
    private const int FirstHour = 7;

    /// <summary>Returns the checkers for all conditions that the player has to meet.</summary>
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

    /// <summary>Returns whether the player may join or continue an event. An event that is over or not meant for the player is marked as finished.</summary>
    /// <param name="current">The id of the player's current event; -1 for none.</param>
    public bool Admit(LiveOpsEventConfig config, LiveOpsEventProgress progress, int current)
    {
        // The latest time to join an event depends on how long the player has had the game.
        if (FindStart(config, progress) != null) record.MarkIfOldUser(game.InstallDate);
        var judgement = CheckAdmission(config, progress, current);
        if (judgement == AdmissionResult.TooLate) MarkAsFinished(config, progress);
        if (judgement == AdmissionResult.NotForPlayer) MarkAsFinished(config, LiveOpsEventProgress.GetStartProgress(config));
        if (judgement != AdmissionResult.MayTakePart) return false;
        // From now on the limits for new players no longer apply to this event.
        if (config.start_event && current == -1 && progress.SetCustomValue(LiveOpsEventProgress.StartEvent, null))
            record.Events.SetProgress(config.id, progress);
        return true;
    }

    /// <summary>Returns when the event started for the player, or its start date; null when it has neither.</summary>
    private static DateTime? FindStart(LiveOpsEventConfig config, LiveOpsEventProgress progress) =>
        progress.State >= LiveOpsEventState.Started ? LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong)
        : config.GetStartDate(out var start) ? start
        : null;

    private AdmissionResult CheckAdmission(LiveOpsEventConfig config, LiveOpsEventProgress progress, int current)
    {
        if (!IsEventSelectableByTime(config, progress)) return AdmissionResult.TooLate;
        if (!config.start_event || current == config.id) return AdmissionResult.MayTakePart;
        if (current != -1) return AdmissionResult.NotNow;
        if (progress.IsCustomValue(LiveOpsEventProgress.StartEvent)) return AdmissionResult.MayTakePart;
        if (record.IsOldUser || record.FinishedEvents.Any(static ev => ev.State != LiveOpsEventState.Missed)) return AdmissionResult.NotForPlayer;
        return IsStartEventPossible(config.GetConditionsMeta()) ? AdmissionResult.MayTakePart : AdmissionResult.NotNow;
    }

    /// <summary>Whether enough time is left for the event.</summary>
    private bool IsEventSelectableByTime(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        bool hasSeen = progress.State >= LiveOpsEventState.Started && progress.IsCustomValue(LiveOpsEventProgress.BannerShown);
        int more = hasSeen ? LiveOpsController.ShowFinishUiTime : record.IsOldUser ? 0 : -config.duration_min;
        return !(FindStart(config, progress)?.AddSeconds((long)config.duration + more) < LiveOpsTimeManager.Now);
    }

    /// <summary>Whether the player is still new enough for an event for new players.</summary>
    private bool IsStartEventPossible(LiveopsEventConditionsMeta conditions) =>
        (conditions.max_days_after_install <= 0 || (LiveOpsTimeManager.Now.Date - record.InstallDate.Date).Days <= conditions.max_days_after_install)
        && (conditions.max_sessions_after_install <= 0 || game.SessionNumber <= conditions.max_sessions_after_install);

    /// <summary>Marks an event as finished that is not the current one.</summary>
    private void MarkAsFinished(LiveOpsEventConfig config, LiveOpsEventProgress progress)
    {
        if (progress.State < LiveOpsEventState.Started) progress.State = LiveOpsEventState.Missed;
        else if (progress.State == LiveOpsEventState.Started)
        {
            progress.State = LiveOpsEventState.Lost;
            LiveOpsAnalytics.LiveopsFinish(config, progress, LiveOpsAnalytics.FinishReason.timeout);
            Report(LiveOpsAnalytics.AnalyticsEventState.state_completed, "time", segment: 0);
        }
        Report(LiveOpsAnalytics.AnalyticsEventState.state_finished, progress.IsCustomValue(LiveOpsEventProgress.BannerShown) ? "hidden" : "skipped");
        record.SetEventFinished(config.id, progress, config.start_event);

        void Report(LiveOpsAnalytics.AnalyticsEventState state, string message, int segment = -1) =>
            LiveOpsAnalytics.LiveOpsState(config.analytics_id ?? "", config.id, segment, state, message);
    }

    /// <summary>Whether the player may take part in an event. NotNow can change later; NotForPlayer and TooLate are final.</summary>
    private enum AdmissionResult { MayTakePart, NotNow, NotForPlayer, TooLate }
}
