namespace Twinsight.LiveOps;

/// <summary>Judges who may take part in an event, and when. Only <see cref="Admit"/> acts on that.</summary>
internal sealed class EventAdmission(EventsRecord record, ILiveOpsAppStateSender game)
{
    // A day after the install counts from this hour on.
    private const int FirstHour = 7;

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

    /// <summary>
    /// Judges whether the player may take part, or go on, and notes what follows: who comes too late,
    /// or is not meant, is done with the event for good.
    /// </summary>
    /// <param name="current">The event that the player has now; -1 for none.</param>
    public bool Admit(LiveOpsEventConfig config, LiveOpsEventProgress progress, int current)
    {
        // How late one may come depends on how long one has the game.
        if (FindStart(config, progress) != null) record.MarkIfOldUser(game.InstallDate);
        var judgement = Judge(config, progress, current);
        if (judgement == Judgement.TooLate) Finish(config, progress);
        if (judgement == Judgement.NotForPlayer) Finish(config, LiveOpsEventProgress.GetStartProgress(config));
        if (judgement != Judgement.MayTakePart) return false;
        // From now on it does not matter any more how new he is.
        if (config.start_event && current == -1 && progress.SetCustomValue(LiveOpsEventProgress.StartEvent, null))
            record.Events.SetProgress(config.id, progress);
        return true;
    }

    /// <summary>When the event began for the player, or begins for all; null when it waits for him.</summary>
    private static DateTime? FindStart(LiveOpsEventConfig config, LiveOpsEventProgress progress) =>
        progress.State >= LiveOpsEventState.Started ? LiveOpsTimeManager.FromLiveopsLong(progress.StartTimeLong)
        : config.GetStartDate(out var start) ? start
        : null;

    private Judgement Judge(LiveOpsEventConfig config, LiveOpsEventProgress progress, int current)
    {
        if (!IsEventSelectableByTime(config, progress)) return Judgement.TooLate;
        if (!config.start_event || current == config.id) return Judgement.MayTakePart;
        if (current != -1) return Judgement.NotNow;
        if (progress.IsCustomValue(LiveOpsEventProgress.StartEvent)) return Judgement.MayTakePart;
        if (record.IsOldUser || record.FinishedEvents.Any(static ev => ev.State != LiveOpsEventState.Missed)) return Judgement.NotForPlayer;
        return IsStartEventPossible(config.GetConditionsMeta()) ? Judgement.MayTakePart : Judgement.NotNow;
    }

    /// <summary>Whether there is enough time left for the event.</summary>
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

    /// <summary>The player is done with an event that he does not have now.</summary>
    private void Finish(LiveOpsEventConfig config, LiveOpsEventProgress progress)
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

    /// <summary>What keeps a player away now may pass; the other reasons stay.</summary>
    private enum Judgement { MayTakePart, NotNow, NotForPlayer, TooLate }
}
