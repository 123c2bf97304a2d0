namespace Twinsight.Game.Tests;

public sealed class StartTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Whoever_closes_the_program_in_its_first_splash_is_no_beginner_for_ever()
    {
        _stage.Open();
        _stage.Panels.Choose(PanelChoice.Accept);
        _stage.Game.StepUntil(() => _stage.Screen == "SplashScreen");
        // Nothing is missing that could be there yet.
        Assert.DoesNotContain(_stage.Events, static line => line.StartsWith("game_handled_exception", StringComparison.Ordinal));
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        // Before that no event begins.
        Assert.True(_stage.Get<LiveOpsAppStateSender>().IsTutorialComplete);
    }

    [Fact]
    public void A_won_level_can_be_played_again_without_a_network_from_the_first_day_on()
    {
        _stage.Start();
        _stage.Win();
        _stage.OpenLevel();
        var level = _stage.Get<GameModeController>().Actual!;
        _stage.Win();
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Get<PreloadController>().Exist(level));
    }

    /// <summary>There the game comes to life in many frames, and all servers answer while it does.</summary>
    [Fact]
    public void A_slow_computer_comes_to_the_first_level_and_to_the_menu()
    {
        var failed = new List<string>();
        void Hear(LogLevel level, string text)
        {
            if (level == LogLevel.Error) failed.Add(text);
        }
        Log.Written += Hear;
        _stage.Launched += () => _stage.Game.IsSlow = true;
        _stage.Start();
        _stage.Win();
        _stage.Start();
        Log.Written -= Hear;
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        Assert.Equal([], failed);
    }

    /// <summary>No server here has a tournament or an event.</summary>
    [Fact]
    public void The_first_menu_does_not_wait_for_what_will_never_come()
    {
        (_stage.Pace, _stage.Config["tdg_enabled"]) = (0, 0);
        _stage.Start();
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        // With the second for which the stage looks at the menu.
        Assert.InRange(_stage.Game.App.Clock.RealNow, 0, Splash.Seconds + 2);
    }

    [Fact]
    public void Nothing_begins_before_the_player_agrees()
    {
        _stage.Open();
        Assert.Equal([PanelPage.Consent], _stage.Panels.Pages);
        _stage.Panels.Choose(PanelChoice.Refuse);
        _stage.Game.StepSeconds(5);
        var saved = _stage.Game.App.Preferences;
        Assert.False(saved.Has("FirstSessionTime"));
        Assert.Equal("", _stage.Screen);
        _stage.Panels.Choose(PanelChoice.Accept);
        _stage.Game.StepUntil(() => _stage.Screen == "SplashScreen");
        Assert.True(saved.Has("FirstSessionTime"));
    }

    [Theory]
    [InlineData("ar", 450, 800, 160)]
    [InlineData("de", 450, 800, 160)]
    [InlineData("es", 450, 800, 160)]
    [InlineData("de", 1280, 800, 96)]
    public void The_question_stays_as_it_is_while_its_pages_are_read_and_is_seen_as_a_whole_after_a_refusal(
        string language, int width, int height, int dots)
    {
        (_stage.Size, _stage.DotsPerInch) = (new(width, height), dots);
        (_stage.Device, _stage.OtherPanels) = (new Device { OnlyLanguage = language }, new PlayerPanels());
        _stage.Open();
        _stage.Game.TapAt(new(20, 20));
        _stage.Game.StepSeconds(0.5);
        var words = _stage.Game.Find("Sheet/Words").AllBelow<Text>();
        float[] heights = [.. words.Select(static text => text.PreferredHeight)];
        _stage.Game.Tap("document");
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(heights, words.Select(static text => text.PreferredHeight));
        _stage.Game.Tap("Refuse");
        _stage.Game.StepSeconds(0.5);
        var mark = _stage.All<TwinMark>()[0];
        // The discs fill a little more than half of its height.
        Assert.InRange(mark.Above + 0.2875f * mark.Size, 0, mark.Node.Height / 2);
    }

    [Fact]
    public void Whoever_turns_the_window_while_the_first_level_is_on_its_way_has_both_eyes_where_its_pictures_will_be()
    {
        _stage.OtherPanels = new PlayerPanels();
        _stage.Open();
        _stage.Game.App.Screen.Resize(new Vector2(960, 1280), 1);
        _stage.Game.TapAt(new(20, 20));
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Tap("Accept");
        _stage.Game.StepUntil(() => Opening.Current != null);
        var places = _stage.All<TwinMark>()[0].Places;
        _stage.Game.Step(2);
        Assert.Equal((true, true), (places[0].MidX == places[1].MidX, places[0].Bottom < places[1].Top));
        _stage.Game.App.Screen.Resize(new Vector2(1280, 960), 1);
        _stage.Game.Step(2);
        Assert.Equal((true, true), (places[0].MidY == places[1].MidY, places[0].Right < places[1].Left));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void Whoever_clicks_ahead_in_the_first_minute_never_waits(bool hits, bool hasClock)
    {
        if (hasClock) _stage.Config["timer_seconds"] = 60;
        _stage.OtherPanels = new PlayerPanels();
        _stage.Open();
        // The greeting makes room for the question at once.
        _stage.Game.TapAt(new(20, 20));
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Tap("Accept");
        _stage.Game.StepUntil(() => Opening.Current != null);
        _stage.Game.StepUntil(() =>
        {
            // The discs become windows onto the level only where they have parted to.
            if (Opening.Current?.Node.GetBelow<TwinMark>() is { Opened: > 0 } mark) Assert.Equal(1, mark.Apart);
            return _stage.Screen == "GameScreen" && Opening.Current == null;
        });

        // Two pictures and the first thing to tap; only a clock is seen from the beginning.
        var (dark, level, bar) = (_stage.Get<HintDarkScreen>(), _stage.Get<GameController>(), _stage.All<StatusBarFrame>()[0].Node.Get<Group>()!);
        Assert.Equal((true, hasClock ? 1f : 0f), (dark.State, bar.Alpha));
        if (hits) _stage.TapDifference();
        else _stage.TapNothing();
        // A miss costs a heart, which is seen too.
        Assert.Equal((!hits, 1f), (dark.State, bar.Alpha));
        Assert.Equal(hits ? 1 : 0, level.ImageStatuses.Count(status => status.Value));
        _stage.Game.StepSeconds(2);
        Assert.Equal(!hits, dark.State);
    }

    [Fact]
    public void A_new_player_comes_to_the_first_level_and_the_next_time_to_the_menu()
    {
        _stage.Start();
        Assert.Equal(GameModeType.Tutorial, _stage.Get<GameModeController>().Mode);
        Assert.Equal((1, 1, 1), Saved());
        _stage.Start(TimeSpan.FromHours(3));
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        Assert.Equal((1, 2, 1), Saved());

        (int, int, int) Saved()
        {
            var saved = _stage.Game.App.Preferences;
            return (saved.GetInt("IsTutorComplete"), saved.GetInt("SessionCount"), saved.GetInt("SessionEveryDay"));
        }
    }

    [Fact]
    public void Services_come_to_life_in_the_order_on_which_others_rely()
    {
        _stage.Start();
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
        // New ones may come to life anywhere between them.
        Assert.Equal(expected, ProjectContext.Instance.ServiceNames.Intersect(expected));
    }
}
