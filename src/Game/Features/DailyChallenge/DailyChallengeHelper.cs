namespace Twinsight.Game;

/// <summary>Reminds the player of the daily challenge after a number of won levels.</summary>
public sealed class DailyChallengeHelper
{
    private const string GroupKey = "AB_DAILY_REMINDER_GROUP", ShownKey = "DailyChallengeController_calendar_opened_popup";
    private const string OffGroup = "ab_daily_reminder_off", OneButtonGroup = "ab_daily_reminder_forced", OneTimeGroup = "ab_daily_f_one_time";

    private readonly IDataService _dataService;
    private readonly TwinsightAnalytics _analytics;
    private DateTime _day = DateHelper.Now.Date;
    private int _wins;
    private bool _isShown;

    public DailyChallengeHelper(GameEventSystem gameEvents, IDataService dataService, TwinsightAnalytics analytics)
    {
        (_dataService, _analytics) = (dataService, analytics);
        gameEvents.WinGameEvent += (_, mode) =>
        {
            if (GameMode.Of(mode).IsLadder) _wins++;
        };
        gameEvents.SessionStateChangeEvent += OnStartNewSession;
    }

    private string Group => _dataService.GetString(GroupKey);

    /// <summary>Returns whether to show the reminder now. After returning true, it returns false for the rest of the day.</summary>
    public bool IsNeedDailyReminder()
    {
        if (_isShown || Group == OffGroup || !ApplicationUtils.IsInternetConnection) return false;
        if (_dataService.GetDate(DailyChallengeAppStateSender.LastStartKey, DateTime.MinValue).Date == DateHelper.Now.Date) return false;
        int wins = RemoteValues.DailyReminderWins.Value;
        // A negative number switches the reminder off.
        if (wins < 0 || _wins < wins || Group == OneTimeGroup && _dataService.GetBool(ShownKey)) return false;
        _isShown = true;
        _dataService.SetBool(ShownKey, true);
        return true;
    }

    /// <summary>Opens the reminder on top of the current window.</summary>
    /// <param name="onClose">Called when the player declines and stays here.</param>
    public void OpenDailyReminderPopup(WindowsManager windows, Action onClose)
    {
        var settings = new DailyReminderPopupSettings
        {
            IsOneButtonDailyReminder = Group is OneButtonGroup or OneTimeGroup,
            SendEventAction = isWanted =>
            {
                if (!isWanted) onClose();
            },
        };
        windows.OpenOverBlur(windows => windows.Open<DailyReminderPopupController, DailyReminderPopupSettings>(settings, isPopup: true));
        _analytics.SendScreenShow("daily_reminder", "game");
    }

    private void OnStartNewSession(QuorSessionState state, int count)
    {
        if (state != QuorSessionState.started || _day == DateHelper.Now.Date) return;
        (_day, _wins, _isShown) = (DateHelper.Now.Date, 0, false);
    }
}
