/*
 * Shows the settings sheet, passes changed switches on to the settings or the device, and opens
 * further sheets or the tutorial. Fill sets the switches, the visible rows and the region's
 * wording, while Refresh sets the two names that can change in the sheets for language and way to
 * play. OnSubscribe connects the rows and also listens for unread messages and focus changes,
 * which OnUnsubscribe ends. Leaving for a level unsubscribes first, then covers the window, and
 * only then quits the open level and requests the new one.
 */
namespace Twinsight.Game;

/// <summary>The settings: switches, and rows that open the help, the first level and information about the game.</summary>
public sealed class SettingsWindowController : AbstractWindowController<SettingsWindowView>, IOpen<SettingsWindowSettings>
{
    /// <summary>
    /// The key of a stored flag that is set at the first unread message and isn't cleared in this
    /// class.
    /// </summary>
    private const string MessagesKey = "zendesk_ticket_button";

    private readonly SettingsManager _settingsManager = ProjectContext.Require<SettingsManager>();
    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly DevicePrefsService _data = ProjectContext.Require<DevicePrefsService>();
    private readonly ZendeskHelper _support = ProjectContext.Require<ZendeskHelper>();
    private readonly QuorvaneUtils _utils = ProjectContext.Require<QuorvaneUtils>();

    /// <summary>
    /// Tells LeaveForLevel whether a level has to be quit, and is handed on to the about window,
    /// whose Done button needs it to find the way back.
    /// </summary>
    private WindowSource _source;

    public override string ScreenId => "Settings";

    public static SettingsWindowView Build(Node window)
    {
        var sheet = PopupFrame.PutSheet(window, "settings_title", CommonTexts.Done);
        return new SettingsWindowView(RowGroup.Put(sheet.Column), RowGroup.Put(sheet.Column), RowGroup.Put(sheet.Column), ScreenCover.Put(window));
    }

    public void Open(SettingsWindowSettings value) => _source = value.Source;

    protected override void Fill()
    {
        ProjectContext.Require<EventsCounter>().IncrementSingle(Counters.OpenSettingsCount, 1);
        _analytics.SendSettingsShown();
        // Sets the row and its badge from the count known now, because the observer is registered
        // separately in OnSubscribe.
        ZendeskUnreadMessageUpdate(_support.CountUnreadMessages);
        // The view creates these switches with fixed states, such as sound on and dark mode off,
        // so the stored values have to replace them here.
        _view.Sound.SetStartValue(_settingsManager.Sound);
        _view.Music.SetStartValue(_settingsManager.Music);
        _view.Vibration.SetStartValue(_settingsManager.Vibration);
        _view.DarkMode.SetStartValue(_settingsManager.DarkMode);
        _view.Vibration.Node.Active = VibrationController.GetSupportVibration();
        // The switch is offered if the device has a window and the layout isn't the phone's. Its
        // state isn't set here, because PutFullScreen takes it from the device.
        _view.FullScreen.Node.Active = App.Current.Device.HasWindow && !Measures.IsPhone;
        UpdateRegion();
    }

    protected override void Refresh()
    {
        _view.Language.SetText(LanguageWindow.Current);
        _view.Way.SetText(WayToPlayWindow.NameOf(WayToPlayWindow.Current));
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = Back;
        _support.ObserveUnreadMessages(ZendeskUnreadMessageUpdate);
        _utils.AppController.LumenFocusChanged += OnFocusChanged;
        _view.Cover.Remove();
        _view.Sound.Subscribe(ChangeSound);
        _view.Music.Subscribe(ChangeMusic);
        _view.Vibration.Subscribe(ChangeVibration);
        _view.DarkMode.Subscribe(ChangeDarkMode);
        _view.FullScreen.Subscribe(static isOn => App.Current.Device.IsFullScreen = isOn);
        _view.Language.Button.Subscribe(OpenLanguage);
        _view.Way.Button.Subscribe(OpenWays);
        _view.Help.Subscribe(OpenHelp);
        _view.Messages.Subscribe(NewMessage);
        _view.Tutorial.Subscribe(Tutor);
        _view.About.Subscribe(ClickAbout);
        _view.PrivacyPreferences.Subscribe(_utils.ShowPrivacyPreferences);
        _view.PrivacyRights.Subscribe(_utils.ShowPrivacyRights);
    }

    protected override void OnUnsubscribe()
    {
        _support.Reset();
        // The event's publisher holds a reference to this controller until the handler is removed.
        // If it stayed, focus changes would go on updating the view of a closed window.
        _utils.AppController.LumenFocusChanged -= OnFocusChanged;
    }

    /// <summary>Updates the row for messages, which stays visible once the player has received an answer.</summary>
    private void ZendeskUnreadMessageUpdate(int count)
    {
        // The flag is written once and then decides whether the row is visible. A count of 2 shows
        // the row with 2 on its badge; a later count of 0 keeps the row and sets the badge to 0.
        if (count > 0 && !_data.GetBool(MessagesKey)) _data.SetBool(MessagesKey, true);
        _view.SetZendeskButtonActive(_data.GetBool(MessagesKey), count);
    }

    private void UpdateRegion() => _view.SetRegion(_utils.GetRegion());

    private void OnFocusChanged(bool focused)
    {
        // The region is read again when focus returns, as it may have changed in the meantime.
        // Losing focus changes nothing.
        if (focused) UpdateRegion();
    }

    private void ChangeSound(bool isOn)
    {
        SendSwitch("sound_effects", "opt_sounds", isOn);
        _settingsManager.Sound = isOn;
    }

    private void ChangeMusic(bool isOn)
    {
        SendSwitch("music", "opt_music", isOn);
        _settingsManager.Music = isOn;
    }

    private void ChangeVibration(bool isOn)
    {
        SendSwitch("haptic", "g_opt_haptic", isOn);
        _settingsManager.Vibration = isOn;
    }

    private void ChangeDarkMode(bool isOn)
    {
        // Set the theme first, because the last report contains the current one.
        _settingsManager.DarkMode = isOn;
        _analytics.SendSettingsAction("dark_mode" + Suffix(isOn));
        _analytics.SendScreenAction("dark_mode", isOn ? "on" : "off");
        _analytics.SendThemeCustomization();
    }

    /// <summary>
    /// Sends two reports with the same suffix. Switching music off, for example, sends the action
    /// "music_off" and the screen "opt_music_off".
    /// </summary>
    private void SendSwitch(string action, string screen, bool isOn)
    {
        _analytics.SendSettingsAction(action + Suffix(isOn));
        Show(screen + Suffix(isOn));
    }

    private static string Suffix(bool isOn) => isOn ? "_on" : "_off";

    private void Show(string screen) => _analytics.SendScreenShow(screen, "settings");

    private void OpenHelp()
    {
        _analytics.SendSettingsAction("support_opened");
        Show("more_screen_help");
        _support.ShowHelpCenter();
    }

    private void NewMessage()
    {
        _analytics.SendSettingsAction("new_message");
        Show("more_screen_new_message");
        _support.ShowUserTickets();
    }

    private void ClickAbout()
    {
        _analytics.SendSettingsAction("about_game");
        _utils.AppController.AppSettingsAboutPressed();
        // Passes on the source of the settings, not the settings themselves, so that Done can
        // close both windows and return to the right screen.
        _manager.Open<AboutWindowController, AboutWindowSettings>(new AboutWindowSettings(_source), SettingsSheets.Forward);
    }

    private void OpenLanguage() => _manager.Open<LanguageWindow>(SettingsSheets.Forward);

    private void OpenWays() => _manager.Open<WayToPlayWindow>(SettingsSheets.Forward);

    private void Tutor() => LeaveForLevel("tutorial", static () =>
        ProjectContext.Require<GameModeController>().PlayRequest(GameModeType.Tutorial, GameStartSource.Settings, DifficultySelectorState.None));

    /// <summary>Closes the settings, and a level that may be open below them, to start another level.</summary>
    /// <param name="action">The name of the choice in analytics.</param>
    /// <param name="play">Requests the new level.</param>
    private void LeaveForLevel(string action, Action play)
    {
        _analytics.SendSettingsAction(action);
        // Stops input during the fade of 0.3 seconds, so that another press can't request a second
        // level or open a sheet.
        Unsubscribe();
        _view.Cover.HideWindow(0.3f, () =>
        {
            // Quitting saves the differences found in the open level, if the game keeps progress in levels.
            if (_source == WindowSource.Game) ProjectContext.GetInstance<GameController>()?.Quit();
            // Set after the old level has been quit and before the new one is requested, so that
            // the new start already finds its source.
            _analytics.StartSource = "settings";
            play();
        });
    }

    private void Back()
    {
        Show("opt_screen_back");
        _manager.Back(Measures.IsPhone ? new WindowSwipeTransitionBack(ESwipeAnimationType.DownUp, 0.4f) : null);
    }
}

/// <summary>The arguments for opening the settings: the screen from which they are opened.</summary>
public sealed record SettingsWindowSettings(WindowSource Source);

/// <summary>The screens from which the settings can be opened.</summary>
public enum WindowSource { None, Menu, Game }

/// <summary>The view of the settings: three groups of rows.</summary>
public sealed class SettingsWindowView(RowGroup switches, RowGroup help, RowGroup game, ScreenCover cover) : AbstractWindowView
{
    private static readonly SKColor Night = new(0x65, 0x55, 0xA8), Sky = new(0x2F, 0x8F, 0xCB), Plum = new(0x8E, 0x7A, 0x9C);

    /// <summary>
    /// Created by the first call of SetZendeskButtonActive and reused by later ones, so that
    /// repeated updates change one badge instead of adding more.
    /// </summary>
    private Badge? _unread;

    /// <summary>
    /// Property initializers run in the order of their declaration, and each one adds its row to a
    /// group. Moving a property therefore moves its row within the group.
    /// </summary>
    public SimpleToggle Sound { get; } = switches.Switch("sound", Tone.Coral, "settings_sound", isOn: true);

    public SimpleToggle Music { get; } = switches.Switch("music", Tone.Violet, "settings_music", isOn: true);

    public SimpleToggle Vibration { get; } = switches.Switch("vibration", Tone.HoneyLip, "settings_vibration", isOn: true);

    public SimpleToggle DarkMode { get; } = switches.Switch("moon", Night, "settings_dark_mode", isOn: false);

    public SimpleToggle FullScreen { get; } = PutFullScreen(switches);

    public RowValue Language { get; } = switches.Value("globe", Tone.Teal, "settings_language");

    /// <summary>The row for the way to play.</summary>
    public RowValue Way { get; } = switches.Value("puzzle", Tone.Coral, "settings_ways");

    public SimpleButton Help { get; } = help.Link("help", Tone.Teal, "settings_help");

    public SimpleButton Messages { get; } = help.Link("chat", Tone.Rose, "settings_messages");

    /// <summary>The row that starts the first level again.</summary>
    public SimpleButton Tutorial { get; } = help.Link("hand", Sky, "settings_how_to_play");

    public SimpleButton About { get; } = game.Link("info", Plum, "settings_about");

    public SimpleButton PrivacyPreferences { get; } = game.Link("shield", Plum, "common_privacy_preferences");

    public SimpleButton PrivacyRights { get; } = game.Link("document", Plum, "common_privacy_rights");

    public ScreenCover Cover => cover;

    private static SimpleToggle PutFullScreen(RowGroup switches)
    {
        // The state comes from the device, not from the stored settings. The watcher added to the
        // row's node keeps it current from then on.
        var row = switches.Switch("full-screen", Sky, "settings_full_screen", App.Current.Device.IsFullScreen);
        row.Node.Add(new FullScreenWatcher(row));
        return row;
    }

    /// <param name="isActive">Whether the row for messages is visible.</param>
    /// <param name="unread">The number of unread messages.</param>
    public void SetZendeskButtonActive(bool isActive, int unread)
    {
        Messages.Node.Active = isActive;
        _unread ??= RowGroup.PutBadge(Messages);
        _unread.Count = unread;
    }

    /// <summary>Sets the name of the privacy preferences, which the law prescribes in some regions.</summary>
    public void SetRegion(QuorRegion region) =>
        PrivacyPreferences.SetText(region == QuorRegion.US_CA ? "common_do_not_sell" : "common_privacy_preferences");

    /// <summary>Updates the switch when full screen is changed by a key or by the desktop.</summary>
    private sealed class FullScreenWatcher(SimpleToggle toggle) : Component
    {
        /// <summary>
        /// The state of the device when last seen. Comparing with this instead of the switch means
        /// that the switch is written when the device changes, not in each frame in which the two
        /// differ, for example just after a press.
        /// </summary>
        private bool _isFull = toggle.State;

        protected override void OnUpdate()
        {
            bool isFull = App.Current.Device.IsFullScreen;
            if (isFull == _isFull) return;
            // If a key ends full screen, false meets a stored true, and both the field and the
            // switch become false. The next update finds them equal and returns early.
            _isFull = toggle.State = isFull;
        }
    }
}
