using static Twinsight.LiveOps.LiveOpsAnalytics;

namespace Twinsight.LiveOps;

/// <summary>Remembers which states of each event were reported to analytics, also for events that the server no longer offers.</summary>
internal sealed class EventStatistics
{
    private const string Key = "liveops_state_2.3";

    private static readonly PerApp<EventStatistics> Existing = new();

    private readonly IDataProvider _data;
    private readonly LiveOpsStateData _saved;

    private EventStatistics(IDataProvider data)
    {
        (_data, _saved) = (data, data.GetValue(Key, new LiveOpsStateData()));
        // Damaged data may contain unknown states, which have no name in analytics.
        _saved.Events.RemoveAll(static ev => !Enum.IsDefined((AnalyticsEventState)ev.State));
    }

    public static EventStatistics? Current => Existing.Value;

    public static void Initialize(IDataProvider data) => Existing.Value = new EventStatistics(data);

    /// <summary>Reports new events, and events that the server no longer offers.</summary>
    /// <param name="currentEventId">The id of the player's current event, whose end is reported when the player sees it; -1 for none.</param>
    /// <param name="fromCache">Whether the list was saved by the last run. It says nothing about events that are gone.</param>
    public void ConfigUpdated(LiveOpsConfig config, bool fromCache, int currentEventId)
    {
        bool isChanged = false;
        var offered = config.content ?? [];
        foreach (var ev in offered)
        {
            if (Find(ev.id) != null) continue;
            _saved.Events.Add(new LiveOpsStateEventData
            {
                Uid = ev.id,
                AnalyticsId = ev.analytics_id ?? "",
                State = (int)AnalyticsEventState.state_new,
                IsStartEvent = ev.start_event,
                FinishDate = ev.GetStartDate(out var start) ? LiveOpsTimeManager.ToLiveOpsLong(start.AddSeconds(ev.duration)) : 0,
            });
            isChanged = true;
            SendState(ev.analytics_id ?? "", ev.id, segment: 0, AnalyticsEventState.state_new, "");
        }
        if (!fromCache)
        {
            foreach (var gone in _saved.Events)
            {
                if (gone.State == (int)AnalyticsEventState.state_disappeared || offered.Exists(ev => ev.id == gone.Uid)) continue;
                ReportRemovedEvent(gone, isCurrent: gone.Uid == currentEventId);
                isChanged = true;
            }
        }
        if (isChanged) Save();
    }

    /// <summary>Records the reported state of an event. A state never goes back to an earlier one.</summary>
    public void RecordState(string analyticsId, int uid, int segment, AnalyticsEventState state)
    {
        if (Find(uid) is not { } known)
            _saved.Events.Add(new LiveOpsStateEventData { Uid = uid, AnalyticsId = analyticsId, State = (int)state, SegmentId = segment });
        else if ((int)state <= known.State && segment == known.SegmentId) return;
        else (known.State, known.SegmentId) = (Math.Max(known.State, (int)state), segment);
        Save();
    }

    public void OnStarted(LiveOpsEvent ev)
    {
        if (Find(ev.Id) is not { } known || known.FinishDate != 0 && known.SegmentId == ev.SegmentId) return;
        if (known.FinishDate == 0) known.FinishDate = ev.Progress.FinishTimeLong;
        known.SegmentId = ev.SegmentId;
        Save();
    }

    private static void ReportRemovedEvent(LiveOpsStateEventData gone, bool isCurrent)
    {
        if (gone.FinishDate <= 0)
        {
            Send((AnalyticsEventState)gone.State, "unpublished");
            return;
        }
        bool isOver = LiveOpsTimeManager.FromLiveopsLong(gone.FinishDate) < LiveOpsTimeManager.Now;
        if (isOver && !isCurrent)
        {
            if (gone.State == (int)AnalyticsEventState.state_active)
            {
                Send(AnalyticsEventState.state_completed, "time");
                gone.State = (int)AnalyticsEventState.state_completed;
            }
            if (gone.State == (int)AnalyticsEventState.state_completed) Send(AnalyticsEventState.state_finished, "hidden");
        }
        gone.State = (int)AnalyticsEventState.state_disappeared;
        Send(AnalyticsEventState.state_disappeared, isOver ? "completed" : "unpublished");

        void Send(AnalyticsEventState state, string message) => SendState(gone.AnalyticsId, gone.Uid, gone.SegmentId, state, message);
    }

    private LiveOpsStateEventData? Find(int uid) => _saved.Events.Find(ev => ev.Uid == uid);

    private void Save() => _data.SetValue(Key, _saved);
}

/// <summary>The saved data of <see cref="EventStatistics"/>.</summary>
internal sealed class LiveOpsStateData
{
    public List<LiveOpsStateEventData> Events { get; set; } = [];
}

/// <summary>The reported state of one event.</summary>
internal sealed class LiveOpsStateEventData
{
    public int Uid { get; set; }

    /// <summary>The number of an <see cref="AnalyticsEventState"/>.</summary>
    public int State { get; set; }

    public int SegmentId { get; set; } = -1;

    /// <summary>The end of the event, in the format of <see cref="LiveOpsTimeManager"/>; 0 when unknown.</summary>
    public long FinishDate { get; set; }

    public bool IsStartEvent { get; set; }

    public string AnalyticsId { get; set; } = "";
}
