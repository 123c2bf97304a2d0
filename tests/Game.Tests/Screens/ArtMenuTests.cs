/*
 * Plays the game headless from the art menu: a test taps, drags or types, lets game time pass, and
 * reads the screen name, the picture cells and the collected keys. ShowMenu puts the player at a
 * chosen picture, or ComeFromAlbum does so by way of the library menu; WaitForLevel and
 * WaitForMenu then follow the player into a level and back. By default a picture of pieces pays 9
 * keys and a picture in the menu costs 5, which is where many of the expected numbers come from.
 */
using Twinsight.Game.Tests.Pictavo;

namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests how a player uses the art menu.</summary>
public sealed class ArtMenuTests : IDisposable
{
    private PiecesStage? _begun;

    /// <summary>
    /// Created on first use, so that ComeFromAlbum can assign a library stage before; a stage made
    /// earlier would be replaced without being disposed.
    /// </summary>
    private PiecesStage _pieces => _begun ??= new PiecesStage();

    private GameStage _stage => _pieces.Stage;

    private PaintpairHelper Keys => _stage.Get<PaintpairHelper>();

    /// <summary>
    /// Looked up on each use, because loading the menu again can build a new view.
    /// </summary>
    private MainMenuPaintpairView View => _stage.Game.App.Root.GetBelow<MainMenuPaintpairView>()
        ?? throw new InvalidOperationException("The art menu is not open.");

    public void Dispose() => _pieces.Dispose();

    [Fact]
    public void The_first_pictures_are_free_and_a_hand_points_at_them()
    {
        ShowMenu(won: 1);
        Assert.False(View.PlayPictavoLevel.Node.ActiveInTree);
        Assert.True(CellOf(1).Node.GetBelow<FingerTutorial>()?.Node.ActiveInTree);
        var playable = _stage.All<PaintpairCellView>().Where(static cell => cell.Node.GetBelow<LevelCell>()?.Play != null);
        Assert.Equal([1], playable.Select(static cell => cell.Level?.Index));
        float place = CellOf(1).KeyPosition.X;
        // Dragging away and clicking the locked picture 2 must leave the menu open with picture 1
        // back in its old place.
        _stage.Game.Drag("Pictures", new Vector2(-300, 0));
        Click(2);
        _stage.Game.StepSeconds(1);
        Assert.Equal(("MainScreenPaintpair", place), (_stage.Screen, CellOf(1).KeyPosition.X));
        Click(1);
        WaitForLevel(GameModeType.Default, 1);
        _stage.Win();
        _stage.Game.StepSeconds(6);
        _stage.Game.Tap("Next");
        WaitForMenu();
        // The next picture needs keys, so the hand points at the button for earning some.
        _stage.Game.StepSeconds(2);
        Assert.True(View.PlayPictavoLevel.Node.GetBelow<FingerTutorial>()?.Node.ActiveInTree);
        Assert.Equal(_stage.Game.App.Screen.Size.X / 2, CellOf(2).KeyPosition.X, 1f);
    }

    [Fact]
    public void The_tab_scrolls_to_the_next_picture_even_if_the_window_is_resized_meanwhile()
    {
        ShowMenu(won: 6);
        _stage.Game.Drag("Pictures", new Vector2(600, 0));
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("Main");
        // Short enough for the scroll to be still running when the window changes size.
        _stage.Game.StepSeconds(0.2);
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Game.StepSeconds(1);
        var next = CellOf(6).Node;
        // This is the middle of the resized screen: the scroll must not end at a target computed
        // for the old width.
        Assert.Equal(_stage.Game.App.Screen.Size.X / 2, next.ToScreen(next.Rect.Middle).X, 1f);
    }

    [Fact]
    public void All_visible_pictures_are_loaded_in_the_first_frame_of_the_menu()
    {
        SmallLevels.ServePreviews(_stage.Server);
        ShowMenu(won: 5);
        _stage.Open();
        // Stops in the first frame that shows the menu; further steps would let pictures that load
        // late slip through.
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenPaintpair");
        var cells = _stage.All<PaintpairCellView>().FindAll(IsInView);
        Assert.InRange(cells.Count, 3, 5);
        Assert.All(cells, static cell => Assert.NotNull(cell.Node.GetBelow<LevelCell>()?.Picture));

        // A cell counts if any part of it is between the left and right edges of the screen. The
        // pattern always matches and only names the width.
        bool IsInView(PaintpairCellView cell) => _stage.Game.App.Screen.Size.X is var width
            && cell.Node.ToScreen(cell.Node.Rect.Max).X > 0 && cell.Node.ToScreen(cell.Node.Rect.Min).X < width;
    }

    [Fact]
    public void A_completed_picture_gives_keys_that_open_the_next_level()
    {
        ShowMenu(won: 2);
        _pieces.Open();
        // CurrentGroup is null once the last group is placed; each placement gets 1.6 seconds
        // before the next.
        while (_pieces.Play.CurrentGroup != null)
        {
            _pieces.PlaceGroup();
            _stage.Game.StepSeconds(1.6);
        }
        _pieces.WaitFor("WinScreenPaintpair");
        _stage.Game.StepSeconds(2);
        Assert.Equal("+9", _stage.Game.Find("key-gold").GetAbove<Group>()?.Node.GetBelow<Text>()?.Content);
        _stage.Game.Tap("Next");
        _pieces.WaitFor("MainScreenPaintpair");
        _stage.Game.StepSeconds(6);
        // Of the 9 keys, 5 complete picture 2 and 4 go on to picture 3.
        Assert.Equal((5, 4), (Keys.GetTwsLevelKeys(CellOf(2).Level!).Collected, Keys.GetTwsLevelKeys(CellOf(3).Level!).Collected)); // each cell shows a level
        Assert.Equal((1, 0), (_pieces.Completed, View.Keys.Count));
    }

    [Fact]
    public void Keys_fly_into_the_next_picture_and_the_rest_into_the_one_after_it()
    {
        ShowMenu(won: 2);
        Keys.ReceiveKeysFromPictavoLevel();
        ReturnToMenu();
        Assert.Equal(9, View.Keys.Count);
        // Keys land one by one: with 6 left of 9, 3 are in picture 2, which needs 5.
        _stage.Game.StepUntil(() => View.Keys.Count == 6);
        Assert.Equal((3, 5), Keys.GetTwsLevelKeys(CellOf(2).Level!)); // the cell shows a level
        _stage.Game.StepSeconds(4);
        Assert.Equal((0, 0), (View.Keys.Count, Keys.NotDistributedKeys));
        Assert.Equal((true, 4), (Keys.IsLevelOpen(CellOf(2).Level!), Keys.GetTwsLevelKeys(CellOf(3).Level!).Collected)); // both cells show a level
        Assert.Equal(1, CellOf(2).Node.GetBelow<LevelCell>()?.Next?.Alpha);
        // The opened picture is now the main button, so Enter starts it.
        _stage.Game.Type(Key.Enter);
        WaitForLevel(GameModeType.Default, 2);
    }

    [Fact]
    public void Ten_keys_fly_out_of_view_and_the_others_are_distributed_at_once()
    {
        ShowMenu(won: 2);
        for (int i = 0; i < 8; i++) Keys.ReceiveKeysFromPictavoLevel();
        ReturnToMenu();
        int inView = _stage.All<PaintpairCellView>().Count(static cell => cell.Level?.Index >= 2);
        var (middle, left) = (CellOf(2).KeyPosition, View.Keys.Count);
        // Follows the single flights: 5 keys for each cell counted above, then 9 of the ten that
        // go out of view. With 3 cells it ends at 72 - 15 - 9 = 48 keys, and the rest is then gone
        // within a second.
        while (left > 72 - 5 * inView - 9)
        {
            _stage.Game.StepUntil(() => View.Keys.Count < left);
            // Exactly one key fewer each time, and the pictures must not scroll along.
            Assert.Equal((left - 1, middle), (View.Keys.Count, CellOf(2).KeyPosition));
            left--;
        }
        _stage.Game.StepSeconds(1);
        Assert.Equal((0, 0), (View.Keys.Count, Keys.NotDistributedKeys));
        var ladder = _stage.Get<LevelsContent>().TwsLevels!.levels!; // the menu has loaded the ladder
        // 72 keys are 14 pictures of 5 and 2 left over, so pictures 2 to 15 are full and picture
        // 16 holds 2.
        Assert.Equal(2, Keys.GetTwsLevelKeys(ladder[2 + 14]).Collected);
    }

    [Fact]
    public void Keys_are_distributed_even_if_the_player_does_not_wait_for_the_animation()
    {
        ShowMenu(won: 2);
        Keys.ReceiveKeysFromPictavoLevel();
        ReturnToMenu();
        // Two of the 9 keys have landed, so leaving the menu now must hand out the other 7 without
        // their flight.
        _stage.Game.StepUntil(() => View.Keys.Count == 7);
        _stage.Game.Tap("gear");
        _stage.Game.StepSeconds(1);
        Assert.Equal(0, Keys.NotDistributedKeys);
        _stage.Get<WindowsManager>().GoBack();
        _stage.Game.StepSeconds(1);
        Assert.Equal(4, Keys.GetTwsLevelKeys(CellOf(3).Level!).Collected); // the cell shows a level
        Assert.Equal(1, CellOf(2).Node.GetBelow<LevelCell>()?.Next?.Alpha);
    }

    [Fact]
    public void A_picture_can_be_played_while_its_keys_are_still_flying()
    {
        ShowMenu(won: 2);
        Keys.ReceiveKeysFromPictavoLevel();
        ReturnToMenu();
        // Only 2 of the 5 keys for picture 2 have landed, yet the click must open it.
        _stage.Game.StepUntil(() => View.Keys.Count == 7);
        Click(2);
        WaitForLevel(GameModeType.Default, 2);
        Assert.Equal(0, Keys.NotDistributedKeys);
    }

    [Fact]
    public void A_downloaded_picture_can_be_replayed_offline_even_if_the_next_one_is_missing()
    {
        ShowMenu(won: 2);
        var (paths, missing) = (_stage.Get<UidResolver>(), _stage.Get<DefaultProgressManager>().FindActualLevel()!); // the ladder has many more levels
        File.Delete(paths.GetPath(DownloadLevelController.UidOf(missing), DownloadSource.LocalData));
        (_stage.Game.App.Http.ReachabilityOverride, _stage.Server.Failure) = (Reachability.None, new HttpRequestException("There is no network."));
        // With its keys in place, only the missing file can stop the picture.
        Keys.SetLevelOpen(missing);
        Click(2);
        _stage.Game.StepUntil(() => _stage.Screen == "Alert");
        _stage.Game.StepSeconds(1);
        _stage.Get<WindowsManager>().GoBack();
        _stage.Game.StepSeconds(1);
        Click(1);
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("Popup/Buttons/Button");
        WaitForLevel(GameModeType.Replay, 1);
    }

    [Fact]
    public void A_player_who_switches_to_the_art_menu_is_welcomed_once_and_gets_keys_for_seven_pictures()
    {
        ComeFromAlbum(won: 4);
        // The popups explain the first keys, how to earn more, and the coins that became hints.
        foreach (string title in (string[])["Your first keys", "Pictures open with keys", "Your coins are hints now"])
        {
            _stage.Game.StepSeconds(1);
            // The three popups share one screen name, so the title tells which one is open.
            Assert.Equal(("PaintpairWelcome", true), (_stage.Screen, _stage.All<Text>().Exists(text => text.Content == title)));
            _stage.Game.Tap("Popup/Buttons/Button");
        }
        // Seven pictures take 35 keys; at 30 the first picture is full.
        _stage.Game.StepUntil(() => View.Keys.Count == 30);
        _stage.Game.StepUntil(() => View.Keys.Count == 0);
        _stage.Game.StepSeconds(3);
        var ladder = _stage.Get<LevelsContent>().TwsLevels!.levels!; // the menu has loaded the ladder
        Assert.Equal([4, 5, 6, 7, 8, 9, 10], ladder.Where(level => level.Index >= 4 && Keys.IsLevelOpen(level)).Select(level => level.Index));
        ReturnToMenu();
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreenPaintpair", _stage.Screen);
    }

    [Fact]
    public void A_player_who_switches_before_playing_the_free_pictures_sees_the_keys_fly_to_later_ones()
    {
        ComeFromAlbum(won: 1);
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Escape);
        // Picture 1 is free, so the first 5 of the 35 keys go to picture 2.
        _stage.Game.StepUntil(() => View.Keys.Count == 30);
        Assert.True(Keys.IsLevelOpen(CellOf(2).Level!)); // the cell shows a level
        Assert.Equal((true, false), (View.Keys.Node.ActiveInTree, View.PlayPictavoLevel.Node.ActiveInTree));
        Click(1);
        WaitForLevel(GameModeType.Default, 1);
        Assert.Equal(0, Keys.NotDistributedKeys);
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void Only_a_player_with_too_few_keys_for_the_next_picture_is_shown_how_to_earn_some(int keys, bool isLed)
    {
        // Sets what a picture of pieces pays, before the game starts: 4 keys leave picture 2 one
        // short, so the hand appears, and 5 open it.
        _stage.Config["paintpair_keys_per_level"] = keys;
        ShowMenu(won: 2);
        Keys.ReceiveKeysFromPictavoLevel();
        ReturnToMenu();
        _stage.Game.StepSeconds(4);
        Assert.Equal(isLed, View.PlayPictavoLevel.Node.GetBelow<FingerTutorial>()?.Node.ActiveInTree == true);
    }

    [Fact]
    public void A_click_on_a_picture_without_enough_keys_says_so()
    {
        ShowMenu(won: 2);
        Click(3);
        _stage.Game.StepSeconds(1);
        Assert.Equal("not_enough_keys", _stage.Screen);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreenPaintpair", _stage.Screen);
        // A picture that has its keys but is not the next one only shows a tooltip.
        Keys.SetLevelOpen(CellOf(3).Level!); // the cell shows a level
        Click(3);
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Game.App.Root.GetBelow<TooltipView>()?.Node.ActiveInTree);
        // A picture at the edge scrolls into view first. If the player has gone on by then, no tooltip appears.
        Keys.SetLevelOpen(CellOf(4).Level!); // the cell shows a level
        // Click would aim at the middle of the preview, which may be off the screen, so this taps
        // 9 units inside the right edge.
        _stage.Game.TapAt(new Vector2(_stage.Game.App.Screen.Size.X - 9, CellOf(4).Node.ToScreen(CellOf(4).Node.Rect.Middle).Y));
        _stage.Game.StepSeconds(0.1);
        // Comes while the pictures are still scrolling, so the tooltip that was due must be given
        // up.
        Click(1);
        _stage.Game.StepSeconds(0.3);
        Assert.Equal(("replay_level_popup", null), (_stage.Screen, _stage.Game.App.Root.GetBelow<TooltipView>()));
    }

    /// <summary>The next picture to play is far away from the replayed one.</summary>
    [Fact]
    public void After_a_replayed_picture_the_keyboard_focus_is_on_that_picture_again()
    {
        ShowMenu(won: 25);
        Keys.SetLevelOpen(CellOf(25).Level!); // the cell shows a level
        _stage.Start();
        // After the start the menu is at picture 25, and a picture that far away may have no cell,
        // so CellOf(3) could throw.
        View.Pictures.JumpTo(_stage.Get<LevelsContent>().TwsLevels!.levels![3]); // the menu has loaded the ladder
        _stage.Game.StepSeconds(1);
        var focus = _stage.Game.App.Input.Focus;
        focus.Set(CellOf(3).Node.GetBelow<Control>());
        // The first Enter clicks the picture, the second confirms the replay popup.
        _stage.Game.Type(Key.Enter);
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Enter);
        WaitForLevel(GameModeType.Replay, 3);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        // Escape has interrupted the level; one step down is the choice that leads back to the
        // menu.
        _stage.Game.Type(Key.Down);
        _stage.Game.Type(Key.Enter);
        WaitForMenu();
        _stage.Game.StepSeconds(1);
        Assert.Same(CellOf(3), focus.Control?.Node.GetAbove<PaintpairCellView>());
    }

    [Theory]
    [InlineData("main")]
    [InlineData("not_enough_keys")]
    public void Every_button_for_earning_keys_opens_a_picture_of_pieces(string placement)
    {
        ShowMenu(won: 2);
        if (placement == "main") _stage.Game.Tap("Earn keys");
        else
        {
            // Without keys, picture 3 opens the popup not_enough_keys, whose button is the other
            // way in.
            Click(3);
            _stage.Game.StepSeconds(1);
            _stage.Game.Tap("Popup/Buttons/Button");
        }
        _pieces.WaitFor("game_screen_pictavo");
        // The space ends the event's name, so longer names that begin with g_game_start do not
        // match.
        Assert.Contains(_stage.Events,
            e => e.StartsWith("g_game_start ", StringComparison.Ordinal) && e.Contains($"\"placement\":\"{placement}\"", StringComparison.Ordinal));
    }

    [Fact]
    public void Escape_while_a_picture_of_pieces_loads_returns_to_the_menu()
    {
        ShowMenu(won: 2);
        _pieces.Forget(1);
        _stage.Server.IsSlow = true;
        _stage.Game.Tap("Earn keys");
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Type(Key.Escape);
        // The held answers come only after Escape and must not open the picture that was given up.
        _stage.Server.IsSlow = false;
        while (_stage.Server.WaitingCount > 0) _stage.Server.AnswerNext();
        _stage.Game.StepSeconds(5);
        Assert.Equal(("MainScreenPaintpair", (int)Scenes.Menu), (_stage.Screen, _stage.Game.App.Scenes.Active.Number));
        // The abandoned load must not block a second try.
        _stage.Game.Tap("Earn keys");
        _pieces.WaitFor("game_screen_pictavo");
    }

    /// <summary>Switches to the art menu after some levels of the library menu.</summary>
    private void ComeFromAlbum(int won)
    {
        _begun = new PiecesStage("library");
        ShowMenu(won);
        // Only players who began with an older version see the welcome popups.
        var saved = _stage.Get<DevicePrefsService>();
        // Written between the two starts, so that the second one finds an old player who has not
        // been moved over yet.
        saved.SetString("FirstInstallVersion", "3.4.0");
        saved.SetBool("has_migrated_to_paintpair2", false);
        saved.SetBool("was_paintpair_welcome_shown2", false);
        _stage.Menu = "art";
        _stage.Start();
    }

    /// <summary>
    /// Makes the picture whose Index is won the next one to play. The position is set through a
    /// service of the running game, and the second start builds the menu from it.
    /// </summary>
    private void ShowMenu(int won)
    {
        _stage.Start();
        _stage.Get<DefaultProgressManager>().DebugSetPosition(won);
        _stage.Start();
        _stage.Game.StepSeconds(1);
    }

    private void ReturnToMenu(string screen = "MainScreenPaintpair")
    {
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        // The old menu may still report the awaited name, so some time passes before the first
        // check.
        _stage.Game.StepSeconds(0.2);
        _stage.Game.StepUntil(() => _stage.Screen == screen);
    }

    /// <summary>
    /// Each check also closes an ad, so the wait does not hang behind one.
    /// </summary>
    private void WaitForMenu() => _stage.Game.StepUntil(() =>
    {
        // An ad may come first.
        _stage.Panels.CloseAd(true);
        return _stage.Screen == "MainScreenPaintpair";
    });

    private void WaitForLevel(GameModeType mode, int index)
    {
        _stage.Game.StepUntil(() =>
        {
            // An ad may come first.
            _stage.Panels.CloseAd(true);
            // IsPlayingLevel alone is not enough: the images must be ready before a test acts in
            // the level.
            return _stage.Get<GameModeController>().IsPlayingLevel && _stage.Get<GameController>() is { ImageStatuses.Count: > 0 } level
                && level.GameWindow.GameImagesController.IsInit;
        });
        _stage.Game.StepSeconds(1);
        Assert.Equal((mode, index), (_stage.Get<GameModeController>().Mode, _stage.Get<GameModeController>().Actual?.Index));
    }

    /// <summary>
    /// The middle of the preview must be on the screen, or the tap misses it.
    /// </summary>
    private void Click(int index)
    {
        var node = CellOf(index).Preview.Node;
        _stage.Game.TapAt(node.ToScreen(node.Rect.Middle));
    }

    /// <summary>
    /// Throws if no cell shows that picture, for example before the list has scrolled near it.
    /// </summary>
    private PaintpairCellView CellOf(int index) => _stage.Game.App.Root.AllBelow<PaintpairCellView>().First(cell => cell.Level?.Index == index);
}
