/*
 * Operates the settings window as a player would and checks that choices work at once, survive a
 * restart and lead back to the right screen. ComeToMenu starts the game again while the stage
 * keeps what was saved, so calling it twice in a test stands for a restart. OpenSettings then
 * opens the window, which View needs. A test replaces the stage's Device before a start to give
 * start options, system languages or a window.
 */
namespace Twinsight.Game.Tests.Screens;

public sealed class SettingsTests : IDisposable
{
    private readonly GameStage _stage = new() { Menu = "classic" };

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Searched on each use, because a restart replaces the window and a kept reference would
    /// belong to the game before.
    /// </summary>
    private SettingsWindowView View => _stage.Game.App.Find<SettingsWindowView>()!; // the tests open it first

    [Fact]
    public void Switches_work_at_once_and_are_saved()
    {
        ComeToMenu();
        OpenSettings();
        View.Sound.Press();
        View.Music.Press();
        View.DarkMode.Press();
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, ThemeManager.ThemeStatic);
        var sheet = _stage.Game.Find("Sheet");
        // A point inside the sheet, 60 to the right of its corner and 8 below it. A click there
        // must leave the settings open.
        _stage.Game.TapAt(sheet.ToScreen(sheet.Rect.Min + new Vector2(60, 8)));
        _stage.Game.StepSeconds(1);
        Assert.Equal("Settings", _stage.Screen);
        // A click beside the sheet closes the settings.
        _stage.Game.TapAt(new Vector2(20));
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreen", _stage.Screen);
        ComeToMenu();
        OpenSettings();
        // Sound and music were on and the dark mode off, so one press each gives false, false and
        // true. The values come from a new window after a restart, so they must have been saved.
        Assert.Equal((false, false, true), (View.Sound.State, View.Music.State, View.DarkMode.State));
        Assert.Equal(1, ThemeManager.ThemeStatic);
    }

    [Fact]
    public void The_switch_for_full_screen_does_the_same_as_the_key_and_shows_the_current_state()
    {
        var screen = new WindowedDevice();
        _stage.Device = screen;
        ComeToMenu();
        OpenSettings();
        View.FullScreen.Press();
        Assert.True(screen.IsFullScreen);
        _stage.Game.StepSeconds(1);
        // Changes the state without the switch, as the key would. The switch must follow by
        // itself.
        screen.IsFullScreen = false;
        _stage.Game.StepSeconds(1);
        Assert.False(View.FullScreen.State);
        // A device without a window has no such switch.
        _stage.Device = null;
        ComeToMenu();
        OpenSettings();
        Assert.False(View.FullScreen.Node.ActiveInTree);
    }

    [Fact]
    public void Help_opens_the_support_page()
    {
        ComeToMenu();
        OpenSettings();
        _stage.Game.Tap("help");
        _stage.Game.StepSeconds(1);
        Assert.Equal(PanelPage.Support, _stage.Panels.Pages.LastOrDefault());
    }

    [Fact]
    public void A_chosen_language_is_used_at_once_and_after_a_restart()
    {
        Assert.Equal("English", LanguageAtNextStart());
        Choose("de");
        // The second text belongs to a row that was already visible, so the open window must have
        // been translated as well.
        Assert.Equal(("Deutsch", "Soundeffekte"), (Language(), View.Sound.Node.GetBelow<Text>()?.Content));
        Assert.Equal("Deutsch", LanguageAtNextStart());
        // A language given as a start option is used only for that start.
        Assert.Equal("Español", LanguageAtNextStart("es"));
        Assert.Equal("Deutsch", LanguageAtNextStart());
        Choose("system");
        Assert.Equal("English", Language());
        Assert.Equal("English", LanguageAtNextStart());

        // Restarts with or without a language option and returns the name shown in the settings.
        // It leaves them open, which Choose relies on.
        string LanguageAtNextStart(string? only = null)
        {
            _stage.Device = new Device { LanguageOverride = only };
            ComeToMenu();
            OpenSettings();
            return Language();
        }

        // A missing text gives an empty string, so the comparison fails with both values in its
        // message.
        string Language() => View.Language.Node.Find("Value")?.Get<Text>()?.Content ?? "";
    }

    [Fact]
    public void The_system_language_is_that_of_the_computer()
    {
        _stage.Device = new GermanDevice();
        ComeToMenu();
        OpenSettings();
        // Another language is chosen first, so that going back to the system's language is a real
        // change. The result is Deutsch because de comes first in the list of GermanDevice.
        foreach (var (code, language) in (ReadOnlySpan<(string, string)>)[("es", "Español"), ("system", "Deutsch")])
        {
            Choose(code);
            Assert.Equal(language, View.Language.Node.Find("Value")?.Get<Text>()?.Content);
        }
    }

    /// <summary>Chooses a language in the settings.</summary>
    private void Choose(string code)
    {
        _stage.Game.Tap("globe");
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap(code);
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
    }

    private sealed class GermanDevice : Device
    {
        protected override IReadOnlyList<string> FindLanguages() => ["de", "en"];
    }

    [Fact]
    public void A_level_in_progress_continues_in_the_new_language()
    {
        _stage.Start();
        _stage.OpenLevel();
        OpenSettings();
        _stage.Game.Tap("globe");
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("es");
        // The first Escape closes the list of languages, the second one the settings.
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("GameScreen", _stage.Screen);
        Assert.Contains(_stage.Game.Find("Top").AllBelow<Text>(), text => text.Content == "Nivel 1");
    }

    [Fact]
    public void A_theme_given_as_a_start_option_is_used_only_for_that_start()
    {
        ComeToMenu();
        _stage.Device = new Device { DarkOverride = true };
        ComeToMenu();
        OpenSettings();
        Assert.Equal((1, true), (ThemeManager.ThemeStatic, View.DarkMode.State));
        _stage.Device = new Device();
        ComeToMenu();
        // The option was on for the last start and the saved value was not changed, so the light
        // theme is back.
        Assert.Equal(0, ThemeManager.ThemeStatic);
        // A change in the settings is saved, even if the game was started with a theme option.
        _stage.Device = new Device { DarkOverride = false };
        ComeToMenu();
        OpenSettings();
        View.DarkMode.Press();
        // The game begins anew with the same start options when the player chooses another way to play.
        ComeToMenu();
        // The device still asks for the light theme, but the player's later choice must win over
        // it.
        Assert.Equal(1, ThemeManager.ThemeStatic);
        _stage.Device = new Device();
        ComeToMenu();
        // Without an option, the saved choice alone decides.
        Assert.Equal(1, ThemeManager.ThemeStatic);
    }

    [Fact]
    public void The_settings_and_their_windows_lead_back_to_the_level_in_progress()
    {
        _stage.Start();
        _stage.OpenLevel();
        OpenSettings();
        View.About.Button.Press();
        _stage.Game.StepSeconds(1);
        Assert.Equal("About", _stage.Screen);
        _stage.Game.App.Find<AboutWindowView>()!.Done.Button.Press(); // its window is open
        _stage.Game.StepSeconds(1);
        Assert.Equal(("GameScreen", true), (_stage.Screen, _stage.Get<GameModeController>().IsPlayingLevel));
        // Also fails if the timer is missing, as a null is not accepted as false.
        Assert.False(_stage.Get<TimerManager>().Get(GameController.SecondsTimer)?.IsPause);
        // An ad for other games may open over the menu, but not over a level.
        Assert.False(_stage.Get<MainMenuSceneHelper>().NeedCrossPromo);
    }

    [Fact]
    public void Done_leads_to_the_open_menu_even_if_the_configuration_has_chosen_another_one()
    {
        ComeToMenu();
        OpenSettings();
        View.About.Button.Press();
        _stage.Game.StepSeconds(1);
        // Switches the saved kind of menu while the other one is open, as a new configuration may
        // do.
        DevicePrefsManager.IsLibraryMode ^= true;
        _stage.Game.App.Find<AboutWindowView>()!.Done.Button.Press(); // its window is open
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Get<WindowsManager>().GetTop() is MainMenuControllerBase { IsSubscribed: true });
    }

    [Fact]
    public void How_to_play_opens_the_tutorial_which_leads_to_the_menu()
    {
        _stage.Start();
        _stage.Win();
        _stage.OpenLevel();
        _stage.TapDifference();
        // Kept before the tutorial takes its place as the actual level, as its progress is checked
        // below.
        var level = _stage.Get<GameModeController>().Actual;
        OpenSettings();
        // The tutorial's file was deleted after the win, so write it again.
        SmallLevels.Install(_stage.Game.App.Files.DataFolder);
        View.Tutorial.Button.Press();
        // The second press comes before any frame has passed. It must not leave the level twice,
        // which Single checks below.
        View.Tutorial.Button.Press();
        _stage.Game.StepUntil(() => _stage.Get<GameModeController>() is { Mode: GameModeType.Tutorial, IsPlayingLevel: true });
        string left = Assert.Single(_stage.Events, static line => line.StartsWith("g_game_quit", StringComparison.Ordinal));
        Assert.Contains("\"reason\":\"back\"", left, StringComparison.Ordinal);
        // The settings are where the tutorial was started, not the level that the player has left.
        Assert.DoesNotContain("\"placement\":\"settings\"", left, StringComparison.Ordinal);
        // One difference was found, so the level is neither untouched nor complete, and leaving it
        // must keep that progress.
        Assert.InRange(_stage.Get<LevelProgressProvider>().Service.LevelProgress(level), 0.01f, 0.99f);
        _stage.WaitForLevel();
        _stage.Win();
        _stage.Game.StepSeconds(5);
        _stage.Game.Tap("Next");
        _stage.Game.StepUntil(() => _stage.Get<WindowsManager>().GetTop() is MainMenuControllerBase);
    }

    [Fact]
    public void The_row_for_messages_stays_once_there_was_an_answer()
    {
        ComeToMenu();
        OpenSettings();
        Assert.False(View.Messages.Node.Active);
        Answer("2");
        Assert.Equal((true, "2"), (View.Messages.Node.Active, Badge()));
        Answer("0");
        // With no unread messages the badge goes but the row stays, so the player can still reach
        // the answer.
        Assert.Equal((true, null), (View.Messages.Node.Active, Badge()));

        // The menu's badge also shows that messages were read in the settings.
        Leave();
        Answer("2");
        Assert.Equal("2", MenuBadge());
        OpenSettings();
        Answer("0");
        Leave();
        Assert.Null(MenuBadge());

        // Calls the target in the way the platform reports a new count, which arrives as text.
        void Answer(string count) => ((INativeTarget)_stage.Game.App.Find<QuorZendeskAndroid>()!).Call("OnUnreadMessagesCount", count); // the game has created it

        void Leave()
        {
            _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(1);
        }

        // Null if there is no badge, which is how the tests see that it was removed.
        string? Badge() => View.Messages.Node.GetBelow<Badge>()?.Node.GetBelow<Text>()?.Content;

        string? MenuBadge() => _stage.All<MainMenuView>().Single().Settings.Node.GetBelow<Badge>()?.Node.GetBelow<Text>()?.Content;
    }

    /// <summary>
    /// One start may end on another screen than the menu, as for a new player, and then a second
    /// one follows. Callers can use it both for the first start and for a restart.
    /// </summary>
    private void ComeToMenu()
    {
        _stage.Start();
        if (_stage.Screen != "MainScreen") _stage.Start();
        _stage.Game.StepSeconds(1);
    }

    private sealed class WindowedDevice : Device
    {
        public override bool HasWindow => true;
    }

    private void OpenSettings()
    {
        // The gear is found in the menu as well as in a level, so tests use this method from both.
        _stage.Game.Tap("gear");
        _stage.Game.StepUntil(() => _stage.Screen == "Settings");
        for (int frame = 0; frame < 60; frame++)
        {
            // The dark layer covers the whole menu while the settings open.
            Assert.All(_stage.All<PopupBackdrop>(), static backdrop => Assert.InRange(backdrop.Node.ToScreen(backdrop.Node.Rect.Min).Length(), 0, 1));
            _stage.Game.Step();
        }
    }
}
