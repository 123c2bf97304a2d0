namespace Twinsight.Game.Tests.Screens;

public sealed class ClassicMenuTests : IDisposable
{
    private readonly GameStage _stage = new() { Menu = "classic" };

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_play_button_says_how_the_next_level_stands()
    {
        ComeToMenu();
        Assert.Equal(("Level 2", true), ReadButton());
        _stage.Game.Tap("Play");
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        _stage.Game.StepSeconds(1);
        _stage.TapDifference();
        _stage.Game.Type(Key.Escape);
        WaitForMenu();
        Assert.Equal(("Continue, Level 2", true), ReadButton());

        var level = Next;
        _stage.Server.IsSlow = true;
        Lose(level);
        Assert.Equal(("On its way…", false), ReadButton());
        _stage.Server.IsSlow = false;
        _stage.Server.Answer();
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(("Continue, Level 2", true), ReadButton());

        (_stage.Game.App.Http.Pretended, _stage.Server.Failure) = (Reachability.None, new HttpRequestException("There is no network."));
        Lose(level);
        Assert.Equal(("Get the level", true), ReadButton());
        _stage.Game.Tap("Play");
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Get<WindowsManager>().IsOpened<AlertPopupController>());
    }

    [Fact]
    public void On_a_phone_the_play_button_is_as_wide_as_ever_in_a_window_of_any_shape()
    {
        (_stage.Size, _stage.DotsPerInch) = (new Vector2(450, 800), 160);
        ComeToMenu();
        var button = _stage.Game.App.Find<LevelButton>()!.Node; // every classic menu has one
        float width = button.Width;
        foreach (var size in (ReadOnlySpan<Vector2>)[new(800, 450), new(700, 480), new(500, 480), new(860, 360)])
        {
            _stage.Game.App.Screen.Resize(size, 1);
            _stage.Game.Step(2);
            Assert.Equal((size, width), (size, button.Width));
        }
        _stage.Game.Tap("Play");
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
    }

    [Fact]
    public void The_pictures_play_the_level_that_they_show()
    {
        ComeToMenu();
        _stage.Press(_stage.All<LevelPrints>().Single().Button);
        _stage.WaitForLevel();
        Assert.Equal(GameModeType.Default, _stage.Get<GameModeController>().Mode);
        _stage.Game.Type(Key.Escape);
        WaitForMenu();

        _stage.Server.IsSlow = true;
        Lose(Next);
        _stage.Press(_stage.All<LevelPrints>().Single().Button);
        _stage.Game.StepSeconds(1);
        // It is on its way.
        Assert.Equal("MainScreen", _stage.Screen);
    }

    [Fact]
    public void The_play_button_follows_the_download_also_after_a_popup()
    {
        ComeToMenu();
        _stage.Server.IsSlow = true;
        Lose(Next);
        _stage.Get<MainMenuUIResolver>().ShowAlert(AlertMessageType.NoInternet, "MainScreen");
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal(("On its way…", false), ReadButton());
        _stage.Server.IsSlow = false;
        _stage.Server.Answer();
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(("Level 2", true), ReadButton());
    }

    [Fact]
    public void A_level_that_no_server_has_is_passed_over()
    {
        ComeToMenu();
        var level = Next;
        _stage.Server.Files.Remove(level.ContentUrl + ".zip");
        Lose(level);
        Assert.Equal(("Level 2", true), ReadButton());
        _stage.Game.Tap("Play");
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        Assert.NotEqual(level.Id, _stage.Get<GameModeController>().Actual?.Id);
    }

    [Fact]
    public void A_level_that_a_full_disk_refused_comes_when_there_is_room()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has a file that is always full.");
        ComeToMenu();
        // The first try takes it away.
        File.CreateSymbolicLink(_stage.Game.App.Files.DataFolder + Next.ContentUrl + ".zip.new", "/dev/full");
        Lose(Next);
        _stage.Game.StepSeconds(1);
        Assert.Equal(("On its way…", false), ReadButton());
        _stage.Game.StepSeconds(60);
        Assert.Equal(("Level 2", true), ReadButton());
    }

    [Fact]
    public void After_the_last_level_a_random_one_comes_if_there_is_a_network()
    {
        ComeToMenu();
        // the catalogue came before the menu
        int all = _stage.Get<LevelsContent>().TwsLevels!.levels!.Count;
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, all);
        _stage.Game.App.Http.Pretended = Reachability.None;
        _stage.Game.Tap("Play");
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Get<WindowsManager>().IsOpened<AlertPopupController>());
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        _stage.Game.App.Http.Pretended = null;
        _stage.Start();
        Assert.Equal(($"Level {all + 1}", true), ReadButton());
        _stage.Game.Tap("Play");
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        Assert.Equal(GameModeType.Random, _stage.Get<GameModeController>().Mode);
    }

    [Fact]
    public void After_a_win_the_play_button_speaks_of_the_level_that_comes_now()
    {
        ComeToMenu();
        _stage.OpenLevel();
        _stage.Win();
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        WaitForMenu();
        Assert.Equal(("Level 3", true), ReadButton());
        _stage.Server.IsSlow = true;
        Lose(Next);
        Assert.Equal(("On its way…", false), ReadButton());
    }

    [Theory]
    [InlineData("classic")]
    [InlineData("library")]
    [InlineData("art")]
    public void The_place_of_the_events_is_not_empty_while_there_are_none(string menu)
    {
        _stage.Menu = menu;
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.Game.StepSeconds(1);
        Assert.Equal("Something is brewing…", _stage.All<ComingSoonLiveOpsBanner>().Single(soon => soon.Node.ActiveInTree).Node.GetBelow<Text>()?.Content);
    }

    [Fact]
    public void One_press_on_a_difficulty_is_enough()
    {
        ChooseDifficulty();
        var choices = _stage.Game.App.Find<DifficultySelectorView>()!; // it is on top
        Assert.Equal(["How awake are you?", "Easy", "Medium", "Hard", "Back"], _stage.Game.Find("Popup").AllBelow<Text>().Select(static text => text.Content));
        choices.Easy.Button.Press();
        choices.Hard.Button.Press();
        _stage.Game.Step(5);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        Assert.Equal((DifficultySelectorState.Easy, 1),
            (_stage.Get<GameModeController>().DifficultySelectorState, _stage.Get<EventsCounter>().GetSingle(Counters.DefaultLevelOpenCount)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Both_pictures_of_the_next_level_are_to_be_seen(bool hasDifficulties)
    {
        if (hasDifficulties) ChooseDifficulty();
        else ComeToMenu();
        _stage.Game.StepSeconds(1);
        Assert.All(_stage.All<LevelPrints>().Single().Node.AllBelow<Print>(), static print => Assert.NotNull(print.Image.Picture));
    }

    [Fact]
    public void A_ladder_goes_on_after_a_level_that_no_server_has()
    {
        _stage.Server.Files.Remove("/levels/level1.zip");
        ChooseDifficulty();
        _stage.Game.App.Find<DifficultySelectorView>()!.Easy.Button.Press(); // it is on top
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        Assert.Equal(("/levels/level2", DifficultySelectorState.Easy),
            (_stage.Get<GameModeController>().Actual?.Id, _stage.Get<GameModeController>().DifficultySelectorState));
    }

    [Fact]
    public void Whoever_has_chosen_no_difficulty_yet_goes_on_with_an_easy_level()
    {
        SwitchSelectorOn();
        _stage.OpenLevel(GameModeType.Tutorial);
        var modes = _stage.Get<GameModeController>();
        List<string?> played = [];
        for (int i = 0; i < 3; i++)
        {
            _stage.Win();
            _stage.Game.StepSeconds(6);
            _stage.Game.Tap("Buttons/Next");
            _stage.Game.StepUntil(() => modes.IsPlayingLevel);
            _stage.WaitForLevel();
            played.Add(modes.Actual?.Id);
        }
        Assert.Equal(["/levels/level1", "/levels/level2", "/levels/level3"], played);
    }

    [Theory]
    [InlineData("library")]
    [InlineData("art")]
    public void Where_nobody_can_choose_a_difficulty_there_is_one_ladder(string menu)
    {
        _stage.Menu = menu;
        SwitchSelectorOn();
        _stage.OpenLevel(GameModeType.Tutorial);
        _stage.Win();
        _stage.OpenLevel();
        Assert.Equal("/levels/level1", _stage.Get<GameModeController>().Actual?.Id);
    }

    private void SwitchSelectorOn()
    {
        _stage.Start();
        File.WriteAllText(Path.Combine(_stage.Game.App.Files.Folder, "platform.json"), """{"AbGroups": {"levels_chain": "ab_levels_chain_selector"}}""");
        _stage.Start();
    }

    private void ChooseDifficulty()
    {
        SwitchSelectorOn();
        WaitForMenu();
        _stage.Game.Tap("Play");
        _stage.Game.StepSeconds(1);
        Assert.Equal("ActionSheet", _stage.Screen);
    }

    private Level Next => _stage.Get<DefaultProgressManager>().FindActualLevel()!; // the small ladder is long

    private void ComeToMenu()
    {
        _stage.Start();
        _stage.Win();
        _stage.Start();
        WaitForMenu();
    }

    private void WaitForMenu()
    {
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreen");
        _stage.Game.StepSeconds(1);
    }

    /// <summary>Takes a level off the disk, and lets the program fetch it anew.</summary>
    private void Lose(Level level)
    {
        File.Delete(_stage.Get<UidResolver>().GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData));
        _stage.Get<PreloadController>().OnUpdateJsonContent(_stage.Get<LevelsContent>());
        _stage.Get<LevelsButtonController>().SetPlacement(ELevelButtonPlacement.Main);
        _stage.Game.StepSeconds(0.5);
    }

    private (string Words, bool CanPress) ReadButton()
    {
        var button = _stage.Game.App.Find<LevelButton>()!; // every classic menu has one
        return (string.Join(", ", button.Node.AllBelow<Text>().Select(text => text.Content)), button.Node.Get<SimpleButton>()!.Interactable);
    }
}
