/*
 * Runs the pause popup of a level, with toggles for sound, music and vibration and buttons to
 * continue or leave. Build creates the controls, and Open stores the caller's settings, which
 * OnSubscribe and the menu button read later, so it has to run before them. Fill copies the saved
 * values into the toggles. From then on each toggle reports its change through Report and writes
 * it straight to the settings manager. Leaving the level is delegated to the action in the
 * settings record.
 */
namespace Twinsight.Game;

/// <summary>The pause window over a level with a clock.</summary>
public sealed class PauseWindowController : AbstractWindowController<PauseWindowView>, IOpen<PauseWindowSettings>
{
    /// <summary>
    /// Adding and removing the mute must use the same key, or the music would stay muted after the
    /// pause.
    /// </summary>
    private const string MusicMuteReason = "pausewindow";

    private readonly SettingsManager _settingsManager = ProjectContext.Require<SettingsManager>();
    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();

    /// <summary>
    /// Until Open is called, nothing is muted and leaving does nothing, so the field needs no null
    /// check.
    /// </summary>
    private PauseWindowSettings _settings = new(false, static () => { });

    public override string ScreenId => "PauseScreen";

    public static PauseWindowView Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("cat-color", Tone.TealSoft) { IconSize = 88 }, "pause_title");
        var rows = RowGroup.Put(popup.Content);
        return new PauseWindowView(
            rows.Switch("sound", Tone.Coral, "settings_sound", true),
            rows.Switch("music", Tone.Violet, "settings_music", true),
            rows.Switch("vibration", Tone.HoneyLip, "settings_vibration", true),
            Buttons.Primary(popup.Buttons, "pause_continue", "play"),
            Buttons.Secondary(popup.Buttons, "win_main", "home"));
    }

    public void Open(PauseWindowSettings value) => _settings = value;

    protected override void Fill()
    {
        ProjectContext.Require<EventsCounter>().IncrementSingle(Counters.OpenPauseCount, 1);
        _analytics.SendPauseShown();
        _analytics.SendScreenShow("toolbar_pauseOn", "game");
        _view.Sound.SetStartValue(_settingsManager.Sound);
        _view.Music.SetStartValue(_settingsManager.Music);
        _view.Vibration.SetStartValue(_settingsManager.Vibration);
        // The toggle is hidden on a device that can't vibrate; its value is still loaded.
        _view.Vibration.Node.Active = VibrationController.GetSupportVibration();
    }

    protected override void OnSubscribe()
    {
        if (_settings.IsMute) PlaybackController.AddMusicMuteReason(MusicMuteReason);
        SoundsManager.ClearQueue();
        // Escape takes the same path as the continue button, including the unsubscribing.
        _manager.OnEscape = Continue;
        _view.Continue.Subscribe(Continue);
        _view.MainMenu.Subscribe(OnPopupToMainMenu);
        _view.Sound.Subscribe(ChangeSound);
        _view.Music.Subscribe(ChangeMusic);
        _view.Vibration.Subscribe(ChangeVibration);
    }

    protected override void OnUnsubscribe()
    {
        // Reads the same settings as OnSubscribe, so they must not be replaced in between, or the
        // mute reason could be left behind.
        if (_settings.IsMute) PlaybackController.RemoveMusicMuteReason(MusicMuteReason);
    }

    protected override void OnHide(bool playAnimation, Action? onComplete)
    {
        _analytics.SendScreenShow("toolbar_pauseOff", "game");
        base.OnHide(playAnimation, onComplete);
    }

    private void Continue()
    {
        // The handlers are released before the window goes back, so the order matters when adding
        // steps here.
        Unsubscribe();
        _manager.Back();
    }

    private void OnPopupToMainMenu()
    {
        Unsubscribe();
        // With level progress enabled the player leaves at once. Otherwise a question comes first,
        // whose two callbacks either go back or run the leave action.
        if (RemoteValues.LevelProgressEnabled.IsOn) _settings.Leave();
        else _manager.Open<YesNoPopupController, YesNoSettings>(ExitQuestion.CreateSettings(() => _manager.Back(), _settings.Leave));
    }

    private void ChangeSound(bool isOn)
    {
        Report("sounds", "opt_sounds", isOn);
        _settingsManager.Sound = isOn;
    }

    private void ChangeMusic(bool isOn)
    {
        Report("music", "opt_music", isOn);
        _settingsManager.Music = isOn;
    }

    private void ChangeVibration(bool isOn)
    {
        Report("haptic", "g_opt_haptic", isOn);
        _settingsManager.Vibration = isOn;
    }

    private void Report(string action, string screen, bool isOn)
    {
        // The suffix is shared by both events: switching the sound off sends "sounds_off" as the
        // action and "opt_sounds_off" as the screen.
        string state = isOn ? "_on" : "_off";
        _analytics.SendPauseAction(action + state);
        _analytics.SendScreenShow(screen + state, "pause");
    }
}

/// <summary>The arguments for opening the pause window.</summary>
/// <param name="IsMute">Whether the music is muted during the pause.</param>
/// <param name="Leave">Ends the level and opens the menu.</param>
public sealed record PauseWindowSettings(bool IsMute, Action Leave);

/// <summary>The view of the pause window.</summary>
public sealed class PauseWindowView(SimpleToggle sound, SimpleToggle music, SimpleToggle vibration, SimpleButton continueButton, SimpleButton mainMenu)
    : AbstractWindowView
{
    public SimpleToggle Sound => sound;

    public SimpleToggle Music => music;

    public SimpleToggle Vibration => vibration;

    public SimpleButton Continue => continueButton;

    public SimpleButton MainMenu => mainMenu;
}
