/*
 * Plays through changes of screen and checks what is visible on the way, not just at the end. The
 * checks sit inside the condition passed to StepUntil, so they run again and again while the game
 * steps towards the next screen. FirstLevelTransition.Current and FlyingPrint.Current tell whether
 * a picture still lies over the screens. BeginLevel brings a stage into the first normal level,
 * where several tests start.
 */
namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests what is visible while one screen replaces another.</summary>
public sealed class SceneChangeTests : IDisposable
{
    private readonly GameStage _stage = new();

    public SceneChangeTests() => SmallLevels.ServePreviews(_stage.Server);

    public void Dispose() => _stage.Dispose();

    /// <summary>Checks every frame from the consent page through the first level to the menu, and those of the next start.</summary>
    [Fact]
    public void In_Arabic_the_background_has_the_same_direction_on_every_screen()
    {
        _stage.Device = new Device { LanguageOverride = "ar" };
        _stage.OtherPanels = new PlayerPanels();
        // Subscribed before Open, so that the first frames after a launch are checked as well,
        // also for the second Open further down.
        _stage.Launched += () =>
        {
            for (int frame = 0; frame < 5; frame++)
            {
                _stage.Game.Step();
                Look();
            }
        };
        _stage.Open();
        _stage.Game.TapAt(new(20, 20));
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Tap("Accept");
        Watch(() => _stage.Screen == "GameScreen" && FirstLevelTransition.Current == null);
        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference();
        Watch(() => _stage.All<WinPage>().Count > 0 && FlyingPrint.Current == null);
        _stage.Game.StepSeconds(8);
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        Watch(() => _stage.Screen == "MainScreenLibrary");
        _stage.Open();
        Watch(() => _stage.Screen == "MainScreenLibrary");

        // Looks before it asks whether the wait is over, so the last frame is checked too.
        void Watch(Func<bool> isOver) => _stage.Game.StepUntil(() =>
        {
            Look();
            return isOver();
        });

        // M11 is the horizontal scale, and a negative one means that the background is mirrored,
        // as a language written from right to left needs. A frame without a background passes.
        void Look() => Assert.All(_stage.All<ScreenBackground>(), static background => Assert.True(background.Node.ToWorld.M11 < 0, $"'{background.Node.Path}' is mirrored the wrong way."));
    }

    /// <summary>The opening animation still waits for the level, and would cover the menu.</summary>
    [Fact]
    public void A_new_player_who_goes_back_before_the_first_level_has_loaded_sees_the_menu()
    {
        _stage.OtherPanels = new PlayerPanels();
        _stage.Open();
        _stage.Game.TapAt(new(20, 20));
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Tap("Accept");
        _stage.Game.StepUntil(() => _stage.Screen == "LoadLevel");
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        // Leaves time for a transition that is still waiting to show up over the menu.
        _stage.Game.StepSeconds(0.5);
        Assert.Null(FirstLevelTransition.Current);
    }

    /// <summary>On a slow computer, the level's picture is finished only then, and would cover the menu.</summary>
    [Fact]
    public void Going_back_while_a_level_loads_stops_the_wait_for_it()
    {
        // In this menu the screen is called MainScreen, which the wait below expects.
        _stage.Menu = "classic";
        _stage.Start();
        _stage.Start();
        var modes = _stage.Get<GameModeController>();
        modes.PlayRequest(GameModeType.Default, GameStartSource.Default, DifficultySelectorState.None);
        _stage.Game.StepUntil(() => _stage.Screen == "LoadLevel");
        var level = modes.Actual!; // set, because a level is loading
        // Without this check, the last one could pass simply because the level was never being
        // loaded.
        Assert.True(_stage.Get<LevelReader>().IsStarting(level));
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreen");
        Assert.False(_stage.Get<LevelReader>().IsStarting(level));
    }

    [Fact]
    public void The_menu_opens_with_all_its_pictures_even_if_the_window_was_resized()
    {
        BeginLevel();
        // The menu now opens in a window of another size than the one it had when the level began.
        _stage.Game.App.Screen.Resize(new Vector2(1500, 900), 1);
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.All<ScrollItemLevelPreview>().Count > 0);
        // The server has no pictures of the tutorial and of premium levels.
        var levels = _stage.All<ScrollItemLevelPreview>().Where(static item => item.Level is { Index: > 0, IsPremium: false });
        Assert.All(levels, static item => Assert.NotNull(item.Node.GetBelow<LevelCell>()?.Picture));
    }

    [Fact]
    public void A_picture_that_waits_for_the_menu_stays_centred_when_the_window_gets_smaller()
    {
        BeginLevel();
        _stage.Win();
        _stage.Game.StepSeconds(8);
        _stage.Game.Tap("Buttons/Menu");
        _stage.Game.StepUntil(static () => FlyingPrint.Current != null);
        _stage.Game.StepSeconds(0.1);
        _stage.Game.App.Screen.Resize(new Vector2(900, 700), 1);
        _stage.Game.StepUntil(() =>
        {
            if (_stage.Screen == "MainScreenLibrary") return true;
            // Half of the new width of 900 is 450. If the picture vanished before the menu is
            // there, the 0 would fail the check.
            Assert.Equal(450, FlyingPrint.Current?.Node.Position.X ?? 0, 1f);
            return false;
        });
    }

    /// <summary>The order must not depend on how long the frames take.</summary>
    [Theory]
    [InlineData(Headless.Frame)]
    [InlineData(0.1)]
    public void The_result_screen_appears_from_top_to_bottom(double frame)
    {
        BeginLevel();
        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference();
        // Set after the last difference is found, so just the result screen runs with the given
        // frame length.
        _stage.Game.FrameSeconds = frame;
        _stage.Game.StepUntil(() =>
        {
            if (_stage.All<WinPage>() is not [{ } page]) return false;
            float head = page.Title.Node.Parent!.GetOrAdd<Group>().Alpha, buttons = page.Buttons.GetOrAdd<Group>().Alpha; // all are parts of the page
            float[] tiles = [.. page.Tiles.Children.Where(static tile => tile.Active).Select(static tile => tile.GetOrAdd<Group>().Alpha)];
            // No tile may be more visible than the title or less visible than the buttons. With
            // the title at 1 and the buttons at 0, a tile at 0.4 passes; with the buttons at 0.5
            // it fails. The tiles are not compared with one another.
            Assert.All(tiles, tile => Assert.InRange(tile, buttons, head));
            Assert.InRange(buttons, 0, head);
            // Once the buttons are fully visible, the checks above have shown the same for the
            // title and the tiles.
            return tiles.Length > 0 && buttons == 1;
        });
    }

    /// <summary>
    /// Wins the level that a new player gets first and starts again, so that the menu offers the
    /// level with index 1. Returns once that level is ready to play.
    /// </summary>
    private void BeginLevel()
    {
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.Game.StepSeconds(2);
        // First throws if the menu has no such item, so a failure here concerns the menu and not
        // the calling test.
        var next = _stage.All<ScrollItemLevelPreview>().First(static item => item.Level is { Index: 1, IsPremium: false }).Node;
        _stage.Game.TapAt(next.ToScreen(next.Rect.Middle));
        _stage.WaitForLevel();
    }
}
