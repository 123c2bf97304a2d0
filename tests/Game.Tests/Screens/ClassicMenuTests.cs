/*
 * Checks what the play button, the pictures and the difficulty popup show and start while levels
 * are present, missing or being downloaded. ComeToMenu wins the first level and restarts, so that
 * level 2 is next. A test then sets how the server behaves and calls Lose, which deletes a level
 * and starts its download, so this order matters. ReadButton tells what the button says and
 * whether it can be pressed. SwitchSelectorOn and ChooseDifficulty prepare the tests that need the
 * choice of difficulty.
 */
namespace Twinsight.Game.Tests.Screens;

public sealed class ClassicMenuTests : IDisposable
{
    /// <summary>
    /// Tests of other menus set Menu again before their first Start.
    /// </summary>
    private readonly GameStage _stage = new() { Menu = "classic" };

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_play_button_shows_the_state_of_the_next_level()
    {
        ComeToMenu();
        Assert.Equal(("Level 2", true), ReadButton());
        _stage.Game.Tap("Play");
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        _stage.Game.StepSeconds(1);
        // One find is enough to make this a begun level, which adds Continue to the button.
        _stage.TapDifference();
        _stage.Game.Type(Key.Escape);
        WaitForMenu();
        Assert.Equal(("Continue, Level 2", true), ReadButton());

        var level = Next;
        // A slow server holds its answer back until AnswerNext, so the state during the download
        // lasts long enough to be read.
        _stage.Server.IsSlow = true;
        Lose(level);
        Assert.Equal(("On its way…", false), ReadButton());
        _stage.Server.IsSlow = false;
        _stage.Server.AnswerNext();
        _stage.Game.StepSeconds(0.5);
        // Continue is back after the download, so the progress in a level outlives the loss of its
        // file.
        Assert.Equal(("Continue, Level 2", true), ReadButton());

        (_stage.Game.App.Http.ReachabilityOverride, _stage.Server.Failure) = (Reachability.None, new HttpRequestException("There is no network."));
        Lose(level);
        // The button can still be pressed without a network, but it leads to an alert.
        Assert.Equal(("Get the level", true), ReadButton());
        _stage.Game.Tap("Play");
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Get<WindowsManager>().IsOpened<AlertPopupController>());
    }

    [Fact]
    public void On_a_phone_the_play_button_has_the_same_width_in_every_window()
    {
        (_stage.Size, _stage.DotsPerInch) = (new Vector2(450, 800), 160);
        ComeToMenu();
        var button = _stage.Game.App.Find<LevelButton>()!.Node; // every classic menu has a play button
        float width = button.Width;
        foreach (var size in (ReadOnlySpan<Vector2>)[new(800, 450), new(700, 480), new(500, 480), new(860, 360)])
        {
            _stage.Game.App.Screen.Resize(size, 1);
            _stage.Game.Step(2);
            // The size stands on both sides so that a failed assertion names the window it
            // happened in.
            Assert.Equal((size, width), (size, button.Width));
        }
        _stage.Game.Tap("Play");
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
    }

    [Fact]
    public void The_pictures_in_the_menu_start_the_level_that_they_show()
    {
        ComeToMenu();
        _stage.Press(_stage.All<LevelPrints>().Single().Button);
        _stage.WaitForLevel();
        Assert.Equal(GameModeType.Default, _stage.Get<GameModeController>().Mode);
        _stage.Game.Type(Key.Escape);
        WaitForMenu();

        // The slow server keeps the level missing, so the press below has nothing to start.
        _stage.Server.IsSlow = true;
        Lose(Next);
        _stage.Press(_stage.All<LevelPrints>().Single().Button);
        _stage.Game.StepSeconds(1);
        // The level is still being downloaded.
        Assert.Equal("MainScreen", _stage.Screen);
    }

    [Fact]
    public void The_play_button_shows_the_progress_of_the_download_even_after_a_popup()
    {
        ComeToMenu();
        _stage.Server.IsSlow = true;
        Lose(Next);
        // The alert comes in the middle of the download, so the button must still have the right
        // state when the menu returns.
        _stage.Get<MainMenuUIResolver>().ShowAlert(AlertMessageType.NoInternet, "MainScreen");
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal(("On its way…", false), ReadButton());
        _stage.Server.IsSlow = false;
        _stage.Server.AnswerNext();
        _stage.Game.StepSeconds(0.5);
        // There is no Continue here, because the level hasn't been begun.
        Assert.Equal(("Level 2", true), ReadButton());
    }

    [Fact]
    public void A_level_that_the_server_does_not_have_is_skipped()
    {
        ComeToMenu();
        var level = Next;
        // Removed before Lose, so the new download asks for a file that isn't there. The button
        // still says Level 2, as the number is the player's place on the ladder, but the level
        // that opens has another id.
        _stage.Server.Files.Remove(level.ContentUrl + ".zip");
        Lose(level);
        Assert.Equal(("Level 2", true), ReadButton());
        _stage.Game.Tap("Play");
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        Assert.NotEqual(level.Id, _stage.Get<GameModeController>().Actual?.Id);
    }

    [Theory]
    [InlineData(false, 60)]
    [InlineData(true, 10)]
    public void A_level_that_did_not_fit_on_a_full_disk_is_downloaded_when_there_is_space(bool isNetworkGone, double seconds)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has a file that is always full.");
        _stage.Expect("can't be written");
        ComeToMenu();
        // The first attempt to write the file removes the link to the full device.
        File.CreateSymbolicLink(_stage.Game.App.Files.DataFolder + Next.ContentUrl + ".zip.new", "/dev/full");
        // The link has to be there first, since Lose starts the download that writes the .zip.new
        // file.
        Lose(Next);
        _stage.Game.StepSeconds(1);
        Assert.Equal(("On its way…", false), ReadButton());
        if (isNetworkGone)
        {
            // The second attempt fails for lack of a network. The failure is taken back
            // afterwards, so that a later attempt can succeed.
            _stage.Server.Failure = new HttpRequestException("There is no network.");
            Lose(Next);
            _stage.Server.Failure = null;
        }
        // The game has to try again by itself in this time: within 60 seconds after a full disk,
        // but within 10 after a lost network.
        _stage.Game.StepSeconds(seconds);
        Assert.Equal(("Level 2", true), ReadButton());
    }

    [Fact]
    public void After_the_last_level_a_random_one_follows_if_there_is_a_network()
    {
        ComeToMenu();
        // The catalogue is loaded before the menu opens.
        int all = _stage.Get<LevelsContent>().TwsLevels!.levels!.Count;
        // A progress equal to the number of levels puts the player behind the last one. With 30
        // levels the button below says Level 31.
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, all);
        _stage.Game.App.Http.ReachabilityOverride = Reachability.None;
        _stage.Game.Tap("Play");
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Get<WindowsManager>().IsOpened<AlertPopupController>());
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        _stage.Game.App.Http.ReachabilityOverride = null;
        _stage.Start();
        Assert.Equal(($"Level {all + 1}", true), ReadButton());
        _stage.Game.Tap("Play");
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        Assert.Equal(GameModeType.Random, _stage.Get<GameModeController>().Mode);
    }

    [Fact]
    public void After_a_win_the_play_button_shows_the_next_level()
    {
        ComeToMenu();
        _stage.OpenLevel();
        _stage.Win();
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        WaitForMenu();
        // ComeToMenu has won level 1, and this test level 2.
        Assert.Equal(("Level 3", true), ReadButton());
        _stage.Server.IsSlow = true;
        Lose(Next);
        Assert.Equal(("On its way…", false), ReadButton());
    }

    [Fact]
    public void After_a_win_the_button_shows_when_a_failed_download_has_started_again()
    {
        ComeToMenu();
        _stage.OpenLevel();
        _stage.Win();
        _stage.Game.StepSeconds(6);
        _stage.Server.Failure = new HttpRequestException("There is no network.");
        Lose(Next, ELevelButtonPlacement.Win);
        Assert.Equal(("Get the level", true), ReadButton());
        (_stage.Server.Failure, _stage.Server.IsSlow) = (null, true);
        // Nothing is pressed: the download starts again by itself within ten seconds, and the slow
        // server then holds it in that state.
        _stage.Game.StepSeconds(10);
        Assert.Equal(("On its way…", false), ReadButton());
    }

    [Theory]
    [InlineData("classic")]
    [InlineData("library")]
    [InlineData("art")]
    public void Every_menu_shows_a_text_in_the_place_of_the_events_while_there_are_none(string menu)
    {
        _stage.Menu = menu;
        _stage.Start();
        _stage.Win();
        // The first start led into a level; after its win this one opens the menu.
        _stage.Start();
        _stage.Game.StepSeconds(1);
        Assert.Equal("Something is brewing…", _stage.All<ComingSoonLiveOpsBanner>().Single(soon => soon.Node.ActiveInTree).Node.GetBelow<Text>()?.Content);
    }

    [Fact]
    public void Only_the_first_click_on_a_difficulty_counts()
    {
        ChooseDifficulty();
        var choices = _stage.Game.App.Find<DifficultySelectorView>()!; // its popup is open
        Assert.Equal(["How awake are you?", "Easy", "Medium", "Hard", "Back"], _stage.Game.Find("Popup").AllBelow<Text>().Select(static text => text.Content));
        // Both presses come before the next frame, so no closing animation can keep the second one
        // away.
        choices.Easy.Button.Press();
        choices.Hard.Button.Press();
        _stage.Game.Step(5);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        // The count of 1 shows that no second level was opened behind the first.
        Assert.Equal((DifficultySelectorState.Easy, 1),
            (_stage.Get<GameModeController>().DifficultySelectorState, _stage.Get<EventsCounter>().GetSingle(Counters.DefaultLevelOpenCount)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Both_pictures_of_the_next_level_are_shown(bool hasDifficulties)
    {
        if (hasDifficulties) ChooseDifficulty();
        else ComeToMenu();
        _stage.Game.StepSeconds(1);
        Assert.All(_stage.All<LevelPrints>().Single().Node.AllBelow<Print>(), static print => Assert.NotNull(print.Image.Picture));
    }

    [Fact]
    public void The_ladder_of_a_difficulty_skips_a_level_that_the_server_does_not_have()
    {
        // Removed before the first start, so the server lacks the level from the beginning.
        _stage.Server.Files.Remove("/levels/level1.zip");
        ChooseDifficulty();
        _stage.Game.App.Find<DifficultySelectorView>()!.Easy.Button.Press(); // its popup is open
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        Assert.Equal(("/levels/level2", DifficultySelectorState.Easy),
            (_stage.Get<GameModeController>().Actual?.Id, _stage.Get<GameModeController>().DifficultySelectorState));
    }

    [Fact]
    public void A_player_who_has_not_chosen_a_difficulty_continues_with_easy_levels()
    {
        SwitchSelectorOn();
        _stage.OpenLevel(GameModeType.Tutorial);
        var modes = _stage.Get<GameModeController>();
        List<string?> played = [];
        // The first win is that of the tutorial, so three rounds open level1, level2 and level3.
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
    public void Menus_without_a_choice_of_difficulty_have_a_single_ladder(string menu)
    {
        _stage.Menu = menu;
        SwitchSelectorOn();
        _stage.OpenLevel(GameModeType.Tutorial);
        _stage.Win();
        _stage.OpenLevel();
        // Although the selector is switched on, level1 follows the tutorial without a question.
        Assert.Equal("/levels/level1", _stage.Get<GameModeController>().Actual?.Id);
    }

    /// <summary>
    /// The first start is needed to know the game's folder. The group written there takes effect at
    /// the second start.
    /// </summary>
    private void SwitchSelectorOn()
    {
        _stage.Start();
        File.WriteAllText(Path.Combine(_stage.Game.App.Files.Folder, "platform.json"), """{"AbGroups": {"levels_chain": "ab_levels_chain_selector"}}""");
        _stage.Start();
    }

    /// <summary>
    /// Ends with the popup of the difficulties open, which the search for DifficultySelectorView
    /// relies on.
    /// </summary>
    private void ChooseDifficulty()
    {
        SwitchSelectorOn();
        WaitForMenu();
        _stage.Game.Tap("Play");
        _stage.Game.StepSeconds(1);
        Assert.Equal("ActionSheet", _stage.Screen);
    }

    private Level Next => _stage.Get<DefaultProgressManager>().FindActualLevel()!; // the ladder has more levels than these tests play

    /// <summary>
    /// The first start of a new player leads into a level. Winning it and starting again opens the
    /// menu with level 2 as the next one.
    /// </summary>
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

    /// <summary>Deletes a level from the disk and lets the game download it again.</summary>
    private void Lose(Level level, ELevelButtonPlacement placement = ELevelButtonPlacement.Main)
    {
        // Only the local file goes. OnUpdateJsonContent then makes the game request the level
        // again, so the server's behaviour must be set before. If the server isn't slow, half a
        // second is enough to have the level back when Lose returns.
        File.Delete(_stage.Get<UidResolver>().GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData));
        _stage.Get<PreloadController>().OnUpdateJsonContent(_stage.Get<LevelsContent>());
        _stage.Get<LevelsButtonController>().SetPlacement(placement);
        _stage.Game.StepSeconds(0.5);
    }

    private (string Words, bool CanPress) ReadButton()
    {
        var button = _stage.Game.App.Find<LevelButton>()!; // every classic menu has a play button
        // Continue and the level's number are separate texts; joined they read "Continue, Level
        // 2".
        return (string.Join(", ", button.Node.AllBelow<Text>().Select(text => text.Content)), button.Node.Get<SimpleButton>()!.Interactable);
    }
}
