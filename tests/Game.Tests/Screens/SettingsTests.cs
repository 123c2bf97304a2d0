namespace Twinsight.Game.Tests.Screens;

public sealed class SettingsTests : IDisposable
{
    private readonly GameStage _stage = new() { Menu = "classic" };

    public void Dispose() => _stage.Dispose();

    private SettingsWindowView View => _stage.Game.App.Find<SettingsWindowView>()!; // the tests open it first

    [Fact]
    public void Switches_hold_at_once_and_after_the_next_start()
    {
        ComeToMenu();
        OpenSettings();
        View.Sound.Press();
        View.Music.Press();
        View.DarkMode.Press();
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, ThemeManager.ThemeStatic);
        var sheet = _stage.Game.Find("Sheet");
        _stage.Game.TapAt(sheet.ToScreen(sheet.Rect.Min + new Vector2(60, 8)));
        _stage.Game.StepSeconds(1);
        Assert.Equal("Settings", _stage.Screen);
        // Beside the sheet.
        _stage.Game.TapAt(new Vector2(20));
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreen", _stage.Screen);
        ComeToMenu();
        OpenSettings();
        Assert.Equal((false, false, true), (View.Sound.State, View.Music.State, View.DarkMode.State));
        Assert.Equal(1, ThemeManager.ThemeStatic);
    }

    [Fact]
    public void The_switch_for_full_screen_does_what_the_key_does_and_follows_it()
    {
        var screen = new WindowedDevice();
        _stage.Device = screen;
        ComeToMenu();
        OpenSettings();
        View.FullScreen.Press();
        Assert.True(screen.IsFullScreen);
        _stage.Game.StepSeconds(1);
        screen.IsFullScreen = false;
        _stage.Game.StepSeconds(1);
        Assert.False(View.FullScreen.State);
        // What has no window has no such switch.
        _stage.Device = null;
        ComeToMenu();
        OpenSettings();
        Assert.False(View.FullScreen.Node.ActiveInTree);
    }

    [Fact]
    public void Help_leads_to_the_support_desk()
    {
        ComeToMenu();
        OpenSettings();
        _stage.Game.Tap("help");
        _stage.Game.StepSeconds(1);
        Assert.Equal(PanelPage.Support, _stage.Panels.Pages.LastOrDefault());
    }

    [Fact]
    public void A_chosen_language_holds_at_once_and_at_the_next_starts()
    {
        Assert.Equal("English", LanguageAtNextStart());
        Choose("de");
        Assert.Equal(("Deutsch", "Soundeffekte"), (Language(), View.Sound.Node.GetBelow<Text>()?.Content));
        Assert.Equal("Deutsch", LanguageAtNextStart());
        // What the program is started with is for this once.
        Assert.Equal("Español", LanguageAtNextStart("es"));
        Assert.Equal("Deutsch", LanguageAtNextStart());
        Choose("system");
        Assert.Equal("English", Language());
        Assert.Equal("English", LanguageAtNextStart());

        string LanguageAtNextStart(string? only = null)
        {
            _stage.Device = new Device { OnlyLanguage = only };
            ComeToMenu();
            OpenSettings();
            return Language();
        }

        string Language() => View.Language.Node.Find("Value")?.Get<Text>()?.Content ?? "";
    }

    [Fact]
    public void As_the_system_is_what_the_system_speaks()
    {
        _stage.Device = new GermanDevice();
        ComeToMenu();
        OpenSettings();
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
    public void A_running_level_goes_on_in_the_new_language()
    {
        _stage.Start();
        _stage.OpenLevel();
        OpenSettings();
        _stage.Game.Tap("globe");
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("es");
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("GameScreen", _stage.Screen);
        Assert.Contains(_stage.Game.Find("Top").AllBelow<Text>(), text => text.Content == "Nivel 1");
    }

    [Fact]
    public void A_theme_that_the_program_is_started_with_is_for_this_once()
    {
        ComeToMenu();
        _stage.Device = new Device { OnlyDark = true };
        ComeToMenu();
        OpenSettings();
        Assert.Equal((1, true), (ThemeManager.ThemeStatic, View.DarkMode.State));
        _stage.Device = new Device();
        ComeToMenu();
        Assert.Equal(0, ThemeManager.ThemeStatic);
        // Who switches it meanwhile has chosen.
        _stage.Device = new Device { OnlyDark = false };
        ComeToMenu();
        OpenSettings();
        View.DarkMode.Press();
        _stage.Device = new Device();
        ComeToMenu();
        Assert.Equal(1, ThemeManager.ThemeStatic);
    }

    [Fact]
    public void From_a_running_level_the_way_leads_back_to_it()
    {
        _stage.Start();
        _stage.OpenLevel();
        OpenSettings();
        View.About.Button.Press();
        _stage.Game.StepSeconds(1);
        Assert.Equal("About", _stage.Screen);
        _stage.Game.App.Find<AboutWindowView>()!.Done.Button.Press(); // it is on top
        _stage.Game.StepSeconds(1);
        Assert.Equal(("GameScreen", true), (_stage.Screen, _stage.Get<GameModeController>().IsPlayingLevel));
        Assert.False(_stage.Get<TimerManager>().Get(GameController.SecondsTimer)?.IsPause);
        // What may cover the menu must not cover a level.
        Assert.False(_stage.Get<MainMenuSceneHelper>().NeedCrossPromo);
    }

    [Fact]
    public void Done_leads_to_the_menu_that_is_open_though_the_configuration_has_chosen_another_one()
    {
        ComeToMenu();
        OpenSettings();
        View.About.Button.Press();
        _stage.Game.StepSeconds(1);
        DevicePrefsManager.IsLibraryMode ^= true;
        _stage.Game.App.Find<AboutWindowView>()!.Done.Button.Press(); // it is on top
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Get<WindowsManager>().GetTop() is MainMenuControllerBase { IsSubscribed: true });
    }

    [Fact]
    public void How_to_play_is_shown_in_the_first_level_and_leads_to_the_menu()
    {
        _stage.Start();
        _stage.Win();
        _stage.OpenLevel();
        _stage.TapDifference();
        var level = _stage.Get<GameModeController>().Actual;
        OpenSettings();
        // It was cleared away when it was won.
        SmallLevels.Bring(_stage.Game.App.Files.DataFolder);
        View.Tutorial.Button.Press();
        View.Tutorial.Button.Press();
        _stage.Game.StepUntil(() => _stage.Get<GameModeController>() is { Mode: GameModeType.Tutorial, IsPlayingLevel: true });
        string left = Assert.Single(_stage.Events, static line => line.StartsWith("g_game_quit", StringComparison.Ordinal));
        Assert.Contains("\"reason\":\"back\"", left, StringComparison.Ordinal);
        // That is where the lesson was begun, not the level that was left for it.
        Assert.DoesNotContain("\"placement\":\"settings\"", left, StringComparison.Ordinal);
        Assert.InRange(_stage.Get<LevelProgressProvider>().Service.LevelProgress(level), 0.01f, 0.99f);
        _stage.WaitForLevel();
        _stage.Win();
        _stage.Game.StepSeconds(5);
        _stage.Game.Tap("Next");
        _stage.Game.StepUntil(() => _stage.Get<WindowsManager>().GetTop() is MainMenuControllerBase);
    }

    [Fact]
    public void The_way_to_the_messages_stays_once_there_was_an_answer()
    {
        ComeToMenu();
        OpenSettings();
        Assert.False(View.Messages.Node.Active);
        Answer("2");
        Assert.Equal((true, "2"), (View.Messages.Node.Active, Badge()));
        Answer("0");
        Assert.Equal((true, null), (View.Messages.Node.Active, Badge()));

        // What was read there is read in the menu below too.
        Leave();
        Answer("2");
        Assert.Equal("2", MenuBadge());
        OpenSettings();
        Answer("0");
        Leave();
        Assert.Null(MenuBadge());

        void Answer(string count) => ((INativeTarget)_stage.Game.App.Find<QuorZendeskAndroid>()!).Call("OnUnreadMessagesCount", count); // the game has made it

        void Leave()
        {
            _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(1);
        }

        string? Badge() => View.Messages.Node.GetBelow<Badge>()?.Node.GetBelow<Text>()?.Content;

        string? MenuBadge() => _stage.All<MainMenuView>().Single().Settings.Node.GetBelow<Badge>()?.Node.GetBelow<Text>()?.Content;
    }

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
        _stage.Game.Tap("gear");
        _stage.Game.StepUntil(() => _stage.Screen == "Settings");
        for (int frame = 0; frame < 60; frame++)
        {
            // The dusk lies over all of the menu while they come.
            Assert.All(_stage.All<Veil>(), static veil => Assert.InRange(veil.Node.ToScreen(veil.Node.Rect.Min).Length(), 0, 1));
            _stage.Game.Step();
        }
    }
}
