namespace Twinsight.Game;

/// <summary>Reminds the player of today's challenge, after a level or in the menu.</summary>
public sealed class DailyReminderPopupController : AbstractWindowController<DailyReminderPopupView>, IOpen<DailyReminderPopupSettings>
{
    private const string AnalyticsScreen = "daily_reminder";
    private const float FadeSeconds = 0.2f;

    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly GameModeController _modes = ProjectContext.Require<GameModeController>();

    private DailyReminderPopupSettings _settings = new();

    public override string ScreenId => "DailyReminder";

    public static DailyReminderPopupView Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("calendar", Tone.TealSoft, Tone.TealText), text: "daily_reminder_text");
        var now = Buttons.Primary(popup.Buttons, "daily_reminder_now", "play");
        return new DailyReminderPopupView(now, Buttons.Text(popup.Buttons, "daily_reminder_later"), ScreenCover.Put(window));
    }

    public void Open(DailyReminderPopupSettings value) => _settings = value;

    protected override void Fill() => _view.Later.Node.Active = !_settings.IsOneButtonDailyReminder;

    protected override void OnSubscribe()
    {
        // The window may still be covered after an attempt to start the challenge has failed.
        _view.Cover.Remove();
        _manager.OnEscape = DeclineChallenge;
        _view.Now.Subscribe(AcceptChallenge);
        _view.Later.Subscribe(DeclineChallenge);
    }

    private void AcceptChallenge()
    {
        Unsubscribe();
        _settings.SendEventAction?.Invoke(true);
        _view.Cover.HideWindow(FadeSeconds, () =>
        {
            Send("calendar");
            _analytics.StartSource = "dc_reminder";
            ProjectContext.GetInstance<IMenuDailyChallenge>()?.StartTodaysLevel();
        });
    }

    private void DeclineChallenge()
    {
        Send("close");
        _settings.SendEventAction?.Invoke(false);
        _manager.Back();
    }

    private void Send(string action) => _analytics.SendScreenAction(AnalyticsScreen, action, _modes.Actual, _modes.Stage, _modes.Mode);
}

/// <summary>The arguments for opening the reminder.</summary>
public sealed record DailyReminderPopupSettings
{
    /// <summary>Called with whether the player wants to play today's challenge now.</summary>
    public Action<bool>? SendEventAction { get; init; }

    /// <summary>Whether the button to decline is hidden. The back key still closes the reminder.</summary>
    public bool IsOneButtonDailyReminder { get; init; }
}

/// <summary>The view of the reminder.</summary>
public sealed class DailyReminderPopupView(SimpleButton now, SimpleButton later, ScreenCover cover) : AbstractWindowView
{
    public SimpleButton Now => now;

    public SimpleButton Later => later;

    public ScreenCover Cover => cover;
}
