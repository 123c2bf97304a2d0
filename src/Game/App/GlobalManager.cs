namespace Twinsight.Game;

/// <summary>Counts the player's sessions, reports a level that was cut off by the end of the program, and deletes all saved data on request.</summary>
public sealed class GlobalManager
{
    private const string LastSessionKey = "LastSessionTime", EveryDayKey = "SessionEveryDay";

    private readonly IDataService _dataService;
    private readonly EventsCounter _eventsCounter;
    private readonly GameEventSystem _gameEvents;
    private readonly TwinsightAnalytics _analytics;
    private readonly QuorvaneUtils _utils;
    private readonly DownloadContentController _catalogues;
    private readonly IDataProvider _dataProvider;

    public GlobalManager(IDataService dataService, EventsCounter eventsCounter, GameEventSystem gameEvents, TwinsightAnalytics analytics, QuorvaneUtils utils,
        DownloadContentController catalogues, IDataProvider dataProvider)
    {
        (_dataService, _eventsCounter, _gameEvents, _analytics) = (dataService, eventsCounter, gameEvents, analytics);
        (_utils, _catalogues, _dataProvider) = (utils, catalogues, dataProvider);
        if (!dataService.HasKey(AppSessionsHelper.FirstSessionKey)) dataService.SetDate(AppSessionsHelper.FirstSessionKey, DateHelper.Now);
    }

    public void Initialize()
    {
        _catalogues.AllLoaded.Then(ReportInterruptedLevel);
        _utils.AppController.SessionStateChanged += OnSessionStateChanged;
        // The device raises the event on its own thread, while the game may be reading the data to delete.
        _utils.AppController.RemoveUserData += done => LumenMainThreadDispatcher.EnqueueStatic(() => UtilsOnRemoveUserData(done));
    }

    /// <summary>Counts a session when it starts, and reports every change to the game.</summary>
    public void SessionStateChange(QuorSessionState state)
    {
        int count = _eventsCounter.GetSingle(Counters.SessionCount);
        switch (state)
        {
            case QuorSessionState.started:
                _eventsCounter.SetSingle(Counters.SessionCount, ++count);
                UpdateDailyStreak(DateHelper.Now);
                break;
            case QuorSessionState.merged or QuorSessionState.may_stop or QuorSessionState.stopped:
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(state), state, "A session doesn't have this state.");
        }
        _gameEvents.SessionStateChange(state, count);
    }

    /// <summary>Reports the level that was being played when the program last ended, if there was one.</summary>
    private void ReportInterruptedLevel()
    {
        if (_dataService.GetInt(PlayedLevelRecord.IsPlaying) != 1) return;
        _dataService.SetInt(PlayedLevelRecord.IsPlaying, 0);
        if (_dataProvider.GetValue<Level?>(PlayedLevelRecord.Level, null) is not { } level) return;
        _analytics.SendGameQuitEvent("close_app", level, Number(PlayedLevelRecord.Stage), Number(PlayedLevelRecord.FinishedCount),
            (GameModeType)Number(PlayedLevelRecord.Mode), Number(PlayedLevelRecord.Count), Number(PlayedLevelRecord.CountTotal),
            _dataService.GetString(PlayedLevelRecord.Source));

        int Number(string key) => _dataService.GetInt(key);
    }

    /// <summary>Deletes all saved data, then calls <paramref name="done"/>.</summary>
    public void UtilsOnRemoveUserData(Action? done)
    {
        WipeDataHelper.WipeAllData();
        done?.Invoke();
    }

    private void OnSessionStateChanged(QuorSessionState state)
    {
        // The end of a session is reported on the device's thread. The start must be counted immediately, before other code reads the number.
        if (state is QuorSessionState.may_stop or QuorSessionState.stopped) LumenMainThreadDispatcher.EnqueueStatic(() => SessionStateChange(state));
        else SessionStateChange(state);
    }

    /// <summary>Saves whether the player has played on every day so far. After a missed day this stays false.</summary>
    private void UpdateDailyStreak(DateTime now)
    {
        var last = _dataService.GetDate(LastSessionKey, now);
        _dataService.SetDate(LastSessionKey, now);
        bool leftOut = last.AddDays(2).Date == now.Date || (now - last).TotalDays >= 2;
        _dataService.SetBool(EveryDayKey, !leftOut && _dataService.GetBool(EveryDayKey, true));
    }
}
