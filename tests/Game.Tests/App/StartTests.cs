/*
 * Runs the whole game on a GameStage, from the consent page through the splash screen to the first
 * level or the menu, and checks what the player sees and what gets saved. Where a test answers the
 * consent page itself, it calls Open and then steps the frames; Start goes straight on to a level
 * or the menu. Starting the same stage again continues with what the earlier run saved, which is
 * how the tests tell a new player from a returning one. xUnit makes a new instance for each test
 * case, so no stage is shared between them.
 */
namespace Twinsight.Game.Tests;

public sealed class StartTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_player_who_closes_the_game_in_the_first_splash_screen_gets_the_menu_next_time()
    {
        _stage.Open();
        _stage.Panels.Choose(PanelChoice.Accept);
        // Stops in the splash screen on purpose, so the next start finds consent already given but
        // no level played.
        _stage.Game.StepUntil(() => _stage.Screen == "SplashScreen");
        // Nothing that is not loaded yet may be reported as missing.
        Assert.DoesNotContain(_stage.Events, static line => line.StartsWith("game_handled_exception", StringComparison.Ordinal));
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        // Live events start only when the tutorial counts as complete.
        Assert.True(_stage.Get<LiveOpsAppStateSender>().IsTutorialComplete);
    }

    [Fact]
    public void A_won_level_can_be_replayed_offline_from_the_first_day_on()
    {
        _stage.Start();
        _stage.Win();
        _stage.OpenLevel();
        // The level is noted while it is open, so the check at the end asks for this one, whatever
        // the controller holds after the win.
        var level = _stage.Get<GameModeController>().Actual!;
        _stage.Win();
        // Leaves a second of frames for work that the win sets off before the level is looked up.
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Get<PreloadController>().Exist(level));
    }

    /// <summary>On a slow computer the start takes many frames, and all servers answer during it.</summary>
    [Fact]
    public void A_slow_computer_reaches_the_first_level_and_the_menu_without_errors()
    {
        var failed = new List<string>();
        void Hear(LogLevel level, string text)
        {
            if (level == LogLevel.Error) failed.Add(text);
        }
        Log.Written += Hear;
        // The lambda looks up Game when Launched is raised, so the slow mode reaches the game that
        // is running then and not only the first one.
        _stage.Launched += () => _stage.Game.IsSlow = true;
        _stage.Start();
        _stage.Win();
        _stage.Start();
        // Log.Written is static, so a handler left on it would outlive this test and collect
        // errors of others.
        Log.Written -= Hear;
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        Assert.Equal([], failed);
    }

    /// <summary>The servers of this test have no tournament and no event.</summary>
    [Fact]
    public void The_first_menu_does_not_wait_for_events_that_no_server_has()
    {
        (_stage.DelaySeed, _stage.Config["tdg_enabled"]) = (0, 0);
        // The first start ends in the first level and only the second one in the menu, which is
        // the one to be timed.
        _stage.Start();
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        // Includes the second that the stage waits after the menu has opened.
        Assert.InRange(_stage.Game.App.Clock.RealNow, 0, Splash.Seconds + 2);
    }

    [Fact]
    public void Nothing_is_saved_or_started_before_the_player_agrees()
    {
        _stage.Open();
        Assert.Equal([PanelPage.Consent], _stage.Panels.Pages);
        _stage.Panels.Choose(PanelChoice.Refuse);
        // Five seconds of frames give a start that wrongly ignored the refusal enough time to save
        // something or open a screen.
        _stage.Game.StepSeconds(5);
        var saved = _stage.Game.App.Preferences;
        Assert.False(saved.Has("FirstSessionTime"));
        Assert.Equal("", _stage.Screen);
        // Refusing is not final: a later acceptance in the same run still starts the game and lets
        // it save.
        _stage.Panels.Choose(PanelChoice.Accept);
        _stage.Game.StepUntil(() => _stage.Screen == "SplashScreen");
        Assert.True(saved.Has("FirstSessionTime"));
    }

    [Theory]
    [InlineData("ar", 450, 800, 160)]
    [InlineData("de", 450, 800, 160)]
    [InlineData("es", 450, 800, 160)]
    [InlineData("de", 1280, 800, 96)]
    public void The_consent_page_keeps_its_layout_after_a_document_was_read_and_fits_after_a_refusal(
        string language, int width, int height, int dots)
    {
        (_stage.Size, _stage.DotsPerInch) = (new(width, height), dots);
        (_stage.Device, _stage.OtherPanels) = (new Device { LanguageOverride = language }, new PlayerPanels());
        // Window size, density, language and panels are set before this call, so the page is laid
        // out with them from the beginning.
        _stage.Open();
        _stage.Game.TapAt(new(20, 20));
        _stage.Game.StepSeconds(0.5);
        var words = _stage.Game.Find("Sheet/Words").AllBelow<Text>();
        // The spread into an array measures the texts now. The same query in the assertion below
        // measures them again, after the document has been opened and closed, so a layout that
        // shifted would show as a different height.
        float[] heights = [.. words.Select(static text => text.PreferredHeight)];
        _stage.Game.Tap("document");
        _stage.Game.StepSeconds(0.5);
        // Escape closes the document, which brings the consent page back without an answer having
        // been given.
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(heights, words.Select(static text => text.PreferredHeight));
        _stage.Game.Tap("Refuse");
        _stage.Game.StepSeconds(0.5);
        var logo = _stage.All<AnimatedLogo>()[0];
        // The discs take up a little more than half of the mark's height.
        Assert.InRange(logo.Above + 0.2875f * logo.Size, 0, logo.Node.Height / 2);
    }

    [Fact]
    public void Resizing_the_window_before_the_first_level_moves_both_discs_to_where_the_pictures_will_be()
    {
        _stage.OtherPanels = new PlayerPanels();
        _stage.Open();
        // The window becomes taller than wide while the consent page is still open, so the
        // transition created later has to start from the new size.
        _stage.Game.App.Screen.Resize(new Vector2(960, 1280), 1);
        _stage.Game.TapAt(new(20, 20));
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Tap("Accept");
        _stage.Game.StepUntil(() => FirstLevelTransition.Current != null);
        // Places is read just once. The checks after the second resize use the same variable, so
        // the logo has to update this collection in place; with a new collection for each layout
        // the old places would still be one over the other and the last check would fail.
        var places = _stage.All<AnimatedLogo>()[0].Places;
        _stage.Game.Step(2);
        // In a tall window the discs share a vertical axis and lie one over the other; in the wide
        // window below they share a horizontal axis and lie side by side. Neither pair may
        // overlap.
        Assert.Equal((true, true), (places[0].MidX == places[1].MidX, places[0].Bottom < places[1].Top));
        _stage.Game.App.Screen.Resize(new Vector2(1280, 960), 1);
        _stage.Game.Step(2);
        Assert.Equal((true, true), (places[0].MidY == places[1].MidY, places[0].Right < places[1].Left));
    }

    /// <summary>
    /// The rows cover a hit without a clock, a miss without a clock and a miss with one.
    /// </summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void A_player_who_clicks_early_in_the_first_minute_never_has_to_wait(bool hits, bool hasClock)
    {
        if (hasClock) _stage.Config["timer_seconds"] = 60;
        _stage.OtherPanels = new PlayerPanels();
        _stage.Open();
        // A click replaces the greeting with the consent page at once.
        _stage.Game.TapAt(new(20, 20));
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Tap("Accept");
        // Waits for the transition to appear first, so that its absence in the next wait means it
        // has ended and not that it has yet to begin.
        _stage.Game.StepUntil(() => FirstLevelTransition.Current != null);
        // The condition also checks the discs whenever it is evaluated, so a level that shows too
        // early in any of these frames fails the test, not only a wrong final state.
        _stage.Game.StepUntil(() =>
        {
            // The discs show the level only after they have moved apart completely.
            if (FirstLevelTransition.Current?.Node.GetBelow<AnimatedLogo>() is { Opened: > 0 } logo) Assert.Equal(1, logo.Separation);
            return _stage.Screen == "GameScreen" && FirstLevelTransition.Current == null;
        });

        // At first the player sees only two pictures and the first difference to tap, and the clock if there is one.
        var (dark, level, bar) = (_stage.Get<HintDarkScreen>(), _stage.Get<GameController>(), _stage.All<StatusBarFrame>()[0].Node.Get<Group>()!);
        // The status bar is hidden at first unless it has a clock to show: alpha 0 in the first
        // two rows and 1 in the third.
        Assert.Equal((true, hasClock ? 1f : 0f), (dark.State, bar.Alpha));
        if (hits) _stage.TapDifference();
        else _stage.TapNothing();
        // A miss costs a heart, so the status bar with the hearts appears too.
        Assert.Equal((!hits, 1f), (dark.State, bar.Alpha));
        // Counts the differences marked as found: one after a hit, none after a miss.
        Assert.Equal(hits ? 1 : 0, level.ImageStatuses.Count(status => status.Value));
        // Two seconds later the state must still be the same: a hit has ended the dark screen for
        // good, while a miss leaves it waiting for the first difference.
        _stage.Game.StepSeconds(2);
        Assert.Equal(!hits, dark.State);
    }

    [Fact]
    public void A_new_player_gets_the_first_level_and_the_next_time_the_menu()
    {
        _stage.Start();
        Assert.Equal(GameModeType.Tutorial, _stage.Get<GameModeController>().Mode);
        // The tutorial already counts as complete while its level is still open, so the next start
        // leads to the menu without a win.
        Assert.Equal((1, 1, 1), Saved());
        _stage.Start(TimeSpan.FromHours(3));
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        // Three hours later the session count rises from 1 to 2, while SessionEveryDay stays at 1.
        Assert.Equal((1, 2, 1), Saved());

        (int, int, int) Saved()
        {
            // Preferences are fetched anew on each call, so the values come from the game that is
            // running at that time.
            var saved = _stage.Game.App.Preferences;
            return (saved.GetInt("IsTutorComplete"), saved.GetInt("SessionCount"), saved.GetInt("SessionEveryDay"));
        }
    }

    [Fact]
    public void Services_are_created_in_the_order_that_others_depend_on()
    {
        _stage.Start();
        // Intersect keeps the order of the created services and drops names that are not listed
        // here. With A and B expected, creating A, X, B passes, while B, A or a missing B fails. A
        // service that must come before another therefore has to be added at its right place in
        // this list.
        string[] expected =
        [
            "DevicePrefsService", "GameplaySettings", "GameplaySettingsProvider", "RuntimeJsonProvider", "QuorConfig", "MerchantInventory", "EventsCounter",
            "AppVersionHelper", "AppSessionsHelper", "PaintpairHelper", "MainMenuHelper", "ConfigControllerTws", "SettingsManager", "QuorUtils",
            "QuorvaneUtils", "AppStateHelper", "AdvertiseManager", "DateHelper", "DevicePrefsDataProvider", "VibrationController",

            "AlertContentSettings", "AboutLinks", "Purchases", "GameGlobalSettings", "GeneratorSettings", "CameraControllerSettings", "TutorialSettings",
            "AbTestsHelper", "Trash", "LevelsContent", "TwinsightAnalytics", "PictavoAnalytics", "GameEventSystem", "LumenMainThreadDispatcher",
            "RewardedManagerSettings", "DeepLinkManager", "DeviceTypeProvider", "ZentHelper", "TwinsightThemeManager", "UidResolver", "StorageService",
            "LevelProgressProvider", "DefaultShowImages", "DailyContent", "DailyProgressManager", "DefaultProgressManager", "DifficultySelectorProgressManager",
            "RandomProgressManager", "LiveOpsProgressManager", "TutorialProgressManager", "TodaysGoalsProgressManager", "PremiumProgressManager",
            "ReplayProgressManager", "PictavoProgressManager", "TutorialGameModeStrategy", "DefaultGameModeStrategy", "RandomGameModeStrategy",
            "DailyChallengeGameModeStrategy", "LiveOpsGameModeStrategy", "TodaysGoalsGameModeStrategy", "PremiumGameModeStrategy", "ReplayGameModeStrategy",
            "PictavoEventSystem", "QvrResourceManager", "QvrContentDownloader", "QvrPreviewPacksInfoDownloader",
            "QvrPremiumContentDownloader", "DownloadContentController",
            "LumenWebRequestProvider", "FileSaverManager", "FileLoaderManager", "PriorityLoadManager", "DownloadLevelController", "LevelReader",
            "PreloadController", "PreviewPackLoader", "PreviewPackManager", "PreviewPackPreloader", "QvrPaintpairContentDownloader", "ThemesCatalog",
            "ThemeManager", "LanguageDetector", "LocalizationController", "LocalizationListener", "LocalizationHelper", "PrivacyNotificationManager", "ILocalNotificationProvider", "NotificationSettings", "LocalNotificationManager", "WonCoins", "WinProgressController", "ResourcesProvider", "GameModeController",
            "DailyChallengeHelper", "DailyChallengeAppStateSender", "DailyChallengeController", "IMenuDailyChallenge", "AwardsAdapterEvents", "AwardsManager",
            "IMenuAwards", "QuorZendeskTws", "ZendeskHelper", "SlotsWrapper", "IMenuTournament", "IWinTournament", "RateUsProjectController", "TimerManager",
            "RichFontsController", "LiveOpsController", "LiveOpsUiAdapter", "LiveOpsAppStateSender", "LiveOpsWrapper", "ILevelEvent", "IMenuEvents",
            "ComboHelper", "ComboWinProgressbarController", "TodaysGoalsAppStateSender", "IMenuGoals", "IWinGoals",
            "MainMenuSceneHelper", "GlobalManager", "TwinsightRewardedManager", "GameScreenBackgroundTimeTracker", "LoadingWindow", "MainModel",
            "GamePlayController", "PlayerData", "AbControllerTws",
        ];
        // New services may be created anywhere between these.
        Assert.Equal(expected, ProjectContext.Instance.ServiceNames.Intersect(expected));
    }
}
