/*
 * Checks the windows that lie over other screens, such as alerts, the blurred layer and questions,
 * and also the splash screen. ComeToMenu brings the game to the menu; a test then opens popups
 * through WindowsManager, Alert or a failed save and answers them with keys, taps or direct
 * presses. The game advances in the steps that a test asks for, so it can be disturbed in the
 * middle of an opening, a closing or a loading screen.
 */
namespace Twinsight.Game.Tests.Screens;

public sealed class CommonPopupTests : IDisposable
{
    private readonly GameStage _stage = new() { Menu = "classic" };

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Looked up at each use, so a restart of the game can't leave a test with the manager from
    /// before.
    /// </summary>
    private WindowsManager Windows => _stage.Get<WindowsManager>();

    [Theory]
    [InlineData("Popup/Buttons/Button")]
    [InlineData("")]
    [InlineData("Escape")]
    public void An_alert_closes_together_with_the_dark_layer_behind_it(string way)
    {
        ComeToMenu();
        _stage.Get<MainMenuUIResolver>().ShowAlert(AlertMessageType.NoInternet, "MainScreen");
        _stage.Game.StepSeconds(1);
        Assert.True(Windows.IsOpened<AlertPopupController>());
        // An empty way means a tap beside the popup, on the dark layer; otherwise the text is the
        // path of the button.
        if (way == "Escape") _stage.Game.Type(Key.Escape);
        else if (way.Length > 0) _stage.Game.Tap(way);
        else _stage.Game.TapAt(new Vector2(20, 400));
        _stage.Game.StepSeconds(1);
        Assert.False(Windows.IsOpened<AlertPopupController>() || Windows.IsOpened<BlurBackController>());
        // The menu is on top again and must listen once more, otherwise it would be visible but
        // not react.
        Assert.True(Windows.GetTop()?.IsSubscribed);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_popup_opens_even_if_Escape_is_pressed_meanwhile(int frames)
    {
        ComeToMenu();
        int opened = 0;
        Windows.Open<BlurBackController, BlurBackSettings>(new BlurBackSettings { OnOpen = () => opened++, AutoClose = false }, isPopup: true);
        // With 0 the first Escape comes before the popup has had a single frame, with 1 just after
        // it.
        _stage.Game.Step(frames);
        // Each press takes two frames.
        for (int i = 0; i < 15; i++) _stage.Game.Type(Key.Escape);
        // The 30 frames of presses must neither cancel the opening nor repeat its callback.
        Assert.Equal(1, opened);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_popup_requested_while_another_one_opens_or_closes_is_not_lost(bool isGoing)
    {
        ComeToMenu();
        Alert.Show(AlertMessageType.NoInternet);
        // Without this block the request meets an alert that is just opening, as no frame has
        // passed since Show. With it the alert is open and has begun to close.
        if (isGoing)
        {
            _stage.Game.StepSeconds(1);
            _stage.Game.Type(Key.Escape);
        }
        int opened = 0;
        Windows.OpenOverBlur(_ => opened++);
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, opened);
    }

    [Fact]
    public void Alerts_requested_together_are_shown_one_after_another()
    {
        ComeToMenu();
        Alert.Show(AlertMessageType.NoDiskSpace);
        Alert.Show(AlertMessageType.SomethingWrong);
        _stage.Game.StepSeconds(1);
        // An alert that is already waiting is not shown twice.
        Alert.Show(AlertMessageType.NoDiskSpace);
        // The game reports this when the disk is full.
        _stage.Game.App.Saves.WriteFailed.Raise();
        // The titles follow the order of the requests, with the failed save last. A second "No
        // room left" would still cover the menu after the loop.
        foreach (string title in new[] { "No room left", "Something went wrong", "Not saved" })
        {
            _stage.Game.StepSeconds(1);
            Assert.Contains(_stage.All<Text>(), text => text.Content == title);
            _stage.Game.Type(Key.Escape);
        }
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreen", _stage.Screen);
    }

    [Fact]
    public void After_an_alert_the_popup_below_it_still_has_its_blurred_background()
    {
        ComeToMenu();
        _stage.OpenLevel();
        _stage.Game.Tap("gear");
        _stage.Game.StepSeconds(1);
        Alert.Show(AlertMessageType.NoDiskSpace);
        _stage.Game.StepSeconds(1);
        Assert.Equal("Alert", _stage.Screen);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("Settings", _stage.Screen);
        // A view without a Group has no alpha and counts as visible.
        Assert.Contains(_stage.All<BlurBackView>(), static view => view.Node.Get<Group>() is not { Alpha: 0 });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void When_nothing_can_be_saved_the_player_is_told_once_and_sees_the_folder(bool isPlaying)
    {
        ComeToMenu();
        if (isPlaying) _stage.OpenLevel();
        string folder = _stage.Game.App.Files.Folder;
        // The file can't be written, because a folder has the name of its temporary file.
        Directory.CreateDirectory(Path.Combine(folder, "preferences.json.new"));
        // A changed preference makes the game save, and this save fails.
        _stage.Game.App.Preferences.SetInt("anything", 1);
        _stage.Game.StepUntil(() => Windows.IsOpened<AlertPopupController>());
        _stage.Game.StepSeconds(1);
        // The long path may be wrapped in the alert, so line breaks are removed before the search.
        Assert.Contains(_stage.All<Text>(), text => text.Content.Replace("\n", "").Contains(folder));
        var timers = _stage.Get<TimerManager>();
        // In the menu there is no level timer, and the check below compares null with null. In a
        // level it shows that the clock stands still under the alert.
        float? played = timers.Get(GameController.SecondsTimer)?.ActualDelay;
        _stage.Game.StepSeconds(1);
        Assert.Equal(played, timers.Get(GameController.SecondsTimer)?.ActualDelay);
        _stage.Game.Type(Key.Escape);
        // Long enough for the alert to come back, which it must not do although the folder is
        // still in the way.
        _stage.Game.StepSeconds(20);
        Assert.False(Windows.IsOpened<AlertPopupController>());
        // More than 15 of the 20 seconds must count, which leaves room for the alert to close
        // first.
        if (isPlaying) Assert.True(timers.Get(GameController.SecondsTimer)?.ActualDelay > played + 15);
        Directory.Delete(Path.Combine(folder, "preferences.json.new"));
    }

    [Theory]
    // Before the first screen, and during the splash screen.
    [InlineData("")]
    [InlineData("SplashScreen")]
    public void A_failed_save_during_the_start_is_reported_in_the_menu(string when)
    {
        ComeToMenu();
        // After ComeToMenu the next start leads to the menu. Open is used here and not Start,
        // because the test has to stop at an early screen.
        _stage.Open();
        _stage.Game.StepUntil(() => _stage.Screen == when);
        _stage.Game.App.Saves.WriteFailed.Raise();
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreen");
        _stage.Game.StepSeconds(2);
        Assert.True(Windows.IsOpened<AlertPopupController>());
    }

    [Fact]
    public void A_failed_save_while_a_level_loads_is_reported_in_the_level()
    {
        ComeToMenu();
        // Requested directly, so that the test can stop while the level is still loading.
        _stage.Get<GameModeController>().PlayRequest(GameModeType.Default, GameStartSource.Default, DifficultySelectorState.None);
        _stage.Game.StepUntil(() => _stage.Screen == "LoadLevel");
        _stage.Game.App.Saves.WriteFailed.Raise();
        // Filled statuses are the sign here that the level has its images.
        _stage.Game.StepUntil(() => _stage.Get<GameController>().ImageStatuses.Count > 0);
        _stage.Game.StepSeconds(1);
        Assert.Equal("Alert", _stage.Screen);
        _stage.Game.Type(Key.Escape);
        _stage.WaitForLevel();
    }

    [Fact]
    public void An_alert_uses_the_given_texts_and_those_of_its_type_for_the_rest()
    {
        ComeToMenu();
        Assert.Equal("Something went wrong, OK, Help", Read(new AlertPopupSettings { AlertMessageType = AlertMessageType.SomethingWrong }));
        var custom = new AlertContent { LocalizationTitleKey = "settings_title" };
        // Only the title is replaced; the OK button still comes from the type NoVideo.
        Assert.Equal("Settings, OK", Read(new AlertPopupSettings { AlertMessageType = AlertMessageType.NoVideo, CustomContent = custom }));

        string Read(AlertPopupSettings settings)
        {
            Windows.Open<AlertPopupController, AlertPopupSettings>(settings, isPopup: true);
            _stage.Game.StepSeconds(1);
            var words = _stage.Game.Find("Popup").AllBelow<Text>().Select(text => text.Content).ToList();
            // The texts come in the order title, explanation, buttons.
            words.RemoveAt(1); // leave out the long explanation
            // Closes this alert, so that the next Read finds only its own popup.
            Windows.Back();
            _stage.Game.StepSeconds(1);
            return string.Join(", ", words);
        }
    }

    [Fact]
    public void A_question_is_answered_only_once()
    {
        ComeToMenu();
        var answers = new List<string>();
        Ask();
        _stage.Game.Type(Key.Escape);
        Assert.Equal(["yes"], answers);

        var view = _stage.Game.App.Find<YesNoPopupView>()!; // its popup is open
        Assert.Equal(["Leave?", "You come back to it later.", "Stay", "Leave"], _stage.Game.Find("Popup").AllBelow<Text>().Select(static text => text.Content));
        view.No.Button.Press();
        view.No.Button.Press();
        _stage.Game.Step();
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(0.15);
        Assert.Equal(["yes"], answers);
        _stage.Game.StepSeconds(0.1);
        Assert.Equal(["yes", "no"], answers);

        void Ask()
        {
            // The yes of this question is Stay, so Escape, which answers yes, keeps the player in
            // place.
            Windows.Open<YesNoPopupController, YesNoSettings>(new YesNoSettings
            {
                Title = "Leave?", Text = "You come back to it later.", YesText = "Stay", NoText = "Leave",
                OnYes = () => answers.Add("yes"), OnNo = () => answers.Add("no"), NeedFadeBack = true,
            }, isPopup: true);
            _stage.Game.StepSeconds(1);
        }
    }

    [Fact]
    public void The_splash_screen_cannot_be_skipped_and_ends_by_itself()
    {
        _stage.Open();
        _stage.Panels.Choose(PanelChoice.Accept);
        _stage.Game.StepUntil(() => _stage.Screen == "SplashScreen");
        var splash = _stage.Get<WindowsManager>();
        _stage.Game.Type(Key.Escape);
        // Escape has been pressed, yet 0.2 seconds before its end the splash must still be there.
        // Then it has to go without any input.
        _stage.Game.StepSeconds(Splash.Seconds - 0.2);
        Assert.Equal("SplashScreen", _stage.Screen);
        _stage.Game.StepUntil(() => !splash.IsOpened<SplashLoadWindowController>(), 2);
    }

    [Fact]
    public void While_user_actions_are_disabled_neither_mouse_nor_keys_reach_the_game()
    {
        ComeToMenu();
        var input = new Node("Input").Add(new UserInputHelper());
        bool isMinimised = false;
        // The flag shows whether Escape has got through to the game while the menu is the top
        // screen.
        Windows.OnEscape = () => isMinimised = true;
        input.EnableUserActions(false);
        input.EnableUserActions(false);
        _stage.Game.Type(Key.Escape);
        _stage.Game.TapAt(new Vector2(48, 44));
        _stage.Game.StepSeconds(1);
        Assert.Equal(("MainScreen", false), (_stage.Screen, isMinimised));
        // Destroying the node gives the input back in one go, although it was disabled twice.
        input.Node.DestroyNow();
        _stage.Game.Type(Key.Escape);
        Assert.True(isMinimised);
    }

    private void ComeToMenu()
    {
        // The first start of a new player leads into a level, the second one to the menu, even
        // without a win.
        _stage.Start();
        _stage.Start();
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreen");
        _stage.Game.StepSeconds(1);
    }
}
