/*
 * Follows the picture of a level through the menu, the level and the result screen, and checks
 * frame by frame that something complete is visible. The constructor prepares a menu in which one
 * level is already won. Tests then start a flight with `Tap` or a request, and advance the game
 * with `Follow` or `StepUntil`, whose conditions also contain assertions and so run once per step.
 * `ReadSlowly` stretches loading, so that states which would pass in a moment can be observed.
 * `AlphaOf` and `IsFlying` tell what can be seen.
 */
using System.IO.Compression;
using Twinsight.DailyChallenge;

namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests the picture of a level that flies from screen to screen.</summary>
public sealed class FlyingPrintTests : IDisposable
{
    private readonly GameStage _stage = new();

    /// <summary>
    /// Runs before each test case. The previews are on the server before the first start, and the
    /// second start, after the win, leads to the menu, where two seconds let it finish opening.
    /// </summary>
    public FlyingPrintTests()
    {
        SmallLevels.ServePreviews(_stage.Server);
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.Game.StepSeconds(2);
    }

    private static bool IsFlying => FlyingPrint.Current != null;

    /// <summary>
    /// Searched on each use, as the menu is built anew when the player returns. Premium levels are
    /// excluded because they can have the same index, and `First` throws if the cell is missing.
    /// </summary>
    private ScrollItemLevelPreview Cell => _stage.All<ScrollItemLevelPreview>().First(static item => item.Level is { Index: 1, IsPremium: false });

    /// <summary>
    /// The scale shows how far the tick has appeared, from 0 to 1. It is null if the cell or the
    /// tick doesn't exist, so a comparison with 0 fails for a missing tick.
    /// </summary>
    private float? Tick => Cell.Node.GetBelow<LevelCell>()?.Tick?.Scale.X;

    public void Dispose() => _stage.Dispose();

    /// <summary>There must be no gap, no second copy and no empty background.</summary>
    [Fact]
    public void The_picture_stays_visible_on_its_way_from_the_menu_to_the_level_to_the_result_and_back()
    {
        Tap(Cell.Node);
        // The end of the flight alone is not enough: the level's own pictures must be ready to
        // take over.
        Follow(() => _stage.All<GameImagesController>().Exists(static images => images.IsInit) && !IsFlying);
        _stage.Game.StepSeconds(1);

        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference();
        _stage.Game.StepUntil(static () => IsFlying);
        // Both pictures start their flight from their places in the level.
        var lay = _stage.All<GameImagesController>()[0].Prints.Select(static print => print.Node.ToScreen(print.Node.Rect.Middle).X).Order().ToList();
        var rise = _stage.All<FlyingPrint>().Select(static print => print.Node.Position.X).Order().ToList();
        // Both lists are sorted, so left is compared with left. With pictures at 200 and 600, the
        // tolerance is 100, and a common start from the middle at 400 would be 200 off and fail.
        Assert.Equal(lay, rise, (then, now) => Math.Abs(then - now) < (lay[1] - lay[0]) / 4);
        Follow(() => _stage.All<WinPage>().Count > 0 && !IsFlying);
        _stage.Game.StepSeconds(3);

        _stage.Game.Tap("Buttons/Menu");
        Follow(() => _stage.Screen == "MainScreenLibrary");
        // The flying picture carries the medal that was won.
        _stage.Game.StepSeconds(0.3);
        var token = Cell.Node.GetBelow<LevelCell>()!.Token?.Get<Image>()?.Picture; // each item has a cell
        Assert.Same(token, FlyingPrint.Current?.Node.Find("Mark")?.Get<Image>()?.Picture);
        // Without this check, the comparison above would also pass if neither the cell nor the
        // flying picture had a medal.
        Assert.NotNull(token);
        // The tick appears only when the picture has arrived.
        Assert.Equal(0, Tick);
        Follow(() => !IsFlying);
        Assert.Equal(1, AlphaOf(Cell.Node.GetBelow<LevelCell>()!.Print)); // each item has a cell
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, Tick);
        Assert.Empty(_stage.All<FlyingPrint>());
        // The layer for the flying pictures is removed too.
        Assert.DoesNotContain(_stage.Game.App.Root.Children.SelectMany(static scene => scene.Children), static node => node.Name == "Flying print");
    }

    /// <summary>The won picture stays until the next one is loaded, however long that takes, and doesn't return when the player clicks again.</summary>
    [Theory]
    [InlineData(GameModeType.Default)]
    [InlineData(GameModeType.Daily)]
    [InlineData(GameModeType.Default, 1.5)]
    [InlineData(GameModeType.Default, 0, 0.12)]
    [InlineData(GameModeType.Default, 0, 0.25)]
    public void The_next_level_flies_in_while_the_won_one_flies_out(GameModeType mode, double reading = 0, double again = 0)
    {
        Open(mode);
        string won = _stage.Get<GameModeController>().Actual!.Id; // set, because a level is being played
        _stage.Win();
        _stage.Game.StepSeconds(8);
        ReadSlowly(reading);
        var button = Tap(_stage.Game.Find("Buttons/Next"));
        // The second click hits the same spot 0.12 or 0.25 seconds after the first, while the
        // change of screens is under way.
        if (again > 0)
        {
            _stage.Game.StepSeconds(again);
            _stage.Game.TapAt(button);
        }
        // Collects over all frames whether two pictures were in flight while the result page still
        // existed. Without it, the test would pass even if the pictures flew one after the other.
        bool wereBothSeen = false;
        Follow(() =>
        {
            var (flying, pages) = (_stage.All<FlyingPrint>().Count, _stage.All<WinPage>());
            wereBothSeen |= flying == 2 && pages.Count > 0;
            // While pictures fly, the page's own print must be transparent, or the player would
            // see a second copy of it.
            if (flying > 0) Assert.All(pages, static page => Assert.Equal(0, AlphaOf(page.Print.Node)));
            return _stage.Screen == "GameScreen" && !IsFlying;
        });
        Assert.True(wereBothSeen);
        Assert.NotEqual(won, _stage.Get<GameModeController>().Actual?.Id);
    }

    /// <summary>This includes the loading screen of the next level.</summary>
    [Fact]
    public void The_animals_in_the_background_stay_the_same_on_the_way_to_the_next_level()
    {
        Open(GameModeType.Default);
        _stage.Win();
        _stage.Game.StepSeconds(8);
        ReadSlowly(1.5);
        Tap(_stage.Game.Find("Buttons/Next"));
        // Proves at the end that the loading screen did appear. If loading were too quick for it,
        // the check of the backgrounds would leave out the case that this test is about.
        bool wasLoading = false;
        Follow(() =>
        {
            wasLoading |= _stage.Screen == "LoadLevel";
            Assert.All(_stage.All<ScreenBackground>(), static background => Assert.Equal(LandscapeAnimals.Searching, background.Animals));
            return _stage.Screen == "GameScreen" && !IsFlying;
        });
        Assert.True(wasLoading);
    }

    /// <summary>
    /// The first text is valid JSON with a null in place of the slots, and the second isn't JSON at
    /// all, so both the reading and the use of the layout are tested.
    /// </summary>
    [Theory]
    [InlineData("""{"skins":{"slots":null}}""")]
    [InlineData("{")]
    public void A_damaged_next_level_does_not_block_the_player_after_a_win(string damaged)
    {
        _stage.Expect(nameof(DamagedLevelException));
        Open(GameModeType.Default);
        _stage.Win();
        _stage.Game.StepSeconds(8);
        // All stored levels are damaged, so it doesn't matter which one comes next.
        foreach (string file in Directory.EnumerateFiles(Path.Combine(_stage.Game.App.Files.DataFolder, "levels"), "*.zip"))
        {
            // `ZipArchiveMode.Create` doesn't replace an existing file but throws, so the old one
            // has to go first.
            File.Delete(file);
            using var zip = ZipFile.Open(file, ZipArchiveMode.Create);
            // Declared after the archive and therefore disposed before it, which writes the
            // buffered text into the entry while the archive is still open.
            using var layout = new StreamWriter(zip.CreateEntry("level.json").Open());
            layout.Write(damaged);
        }
        Tap(_stage.Game.Find("Buttons/Next"));
        // The level is downloaded again.
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen" && !IsFlying);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.6)]
    public void A_level_without_a_cell_in_the_menu_opens_without_an_empty_background(double reading)
    {
        ReadSlowly(reading);
        _stage.Get<DailyChallengeAppStateSender>().RequestLevelStart(DateHelper.Now, PlayClickSource.calendar);
        // The condition is checked on each step until the level is there. Without a cell, no
        // picture has to fly from the menu, so an opaque afterimage may fill the screen instead.
        _stage.Game.StepUntil(() =>
        {
            Assert.True(IsFlying || _stage.All<Afterimage>().Exists(static image => AlphaOf(image.Node) == 1), "Only the background is visible.");
            Assert.All(_stage.All<MagnifierAnimation>(), static sign => Assert.Equal(0, AlphaOf(sign.Node.Parent!))); // the sign's window
            return _stage.Screen == "GameScreen";
        });
    }

    /// <summary>Everything on the screen must move on from its current place.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(0)]
    [InlineData(4)]
    [InlineData(12)]
    public void Nothing_jumps_when_a_level_is_left_while_its_pictures_fly_in(int frames)
    {
        Tap(Cell.Node);
        _stage.Game.StepUntil(() => (Scenes)_stage.Game.App.Scenes.Active.Number == Scenes.Game);
        // Counts from the moment the game scene becomes active: -1 presses Escape at once, 0 after
        // one frame and 12 after thirteen.
        _stage.Game.Step(frames + 1);
        using var before = _stage.Game.TakePicture();
        _stage.Game.Type(Key.Escape);
        using var after = _stage.Game.TakePicture();
        // Compares every eighth pixel in both directions and counts those whose red value differs
        // by more than 40. At most a twentieth may change: of 6000 samples, 300. Small movements
        // stay below this, but a picture that jumps does not.
        int changed = 0, all = 0;
        for (int y = 0; y < before.Height; y += 8)
            for (int x = 0; x < before.Width; x += 8, all++)
                if (Math.Abs(before.GetPixel(x, y).Red - after.GetPixel(x, y).Red) > 40) changed++;
        Assert.InRange(changed, 0, all / 20);
        // The interrupted flight must also come to its end in the menu.
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary" && !IsFlying);
    }

    [Fact]
    public void A_level_without_a_cell_in_the_menu_stays_visible_until_the_menu_has_opened()
    {
        Open(GameModeType.Daily);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() =>
        {
            // With no cell to land in, no picture may set out for the menu. The level itself or
            // its opaque afterimage has to cover the background instead.
            Assert.False(IsFlying);
            bool isSeen = _stage.Screen == "GameScreen" || _stage.All<Afterimage>().Exists(static image => AlphaOf(image.Node) == 1);
            Assert.True(isSeen || _stage.Screen == "MainScreenLibrary", "Only the background is visible.");
            return _stage.Screen == "MainScreenLibrary";
        });
        _stage.Game.StepSeconds(1);
        // The afterimage is only a bridge and must be removed once the menu is open.
        Assert.Empty(_stage.All<Afterimage>());
    }

    /// <summary>After any interruption, the player must get to a complete screen.</summary>
    [Theory]
    [InlineData("resize", "GameScreen")]
    [InlineData("click again", "GameScreen")]
    [InlineData("escape", "MainScreenLibrary")]
    [InlineData("no file", "Alert")]
    public void Nothing_is_left_over_when_the_flight_is_interrupted(string what, string screen)
    {
        if (what == "no file")
        {
            // The level has to be missing on the disk and on the server, or it would simply be
            // downloaded again. The server's keys are copied first, because the loop removes
            // entries from the collection that it searches.
            foreach (string file in Directory.EnumerateFiles(Path.Combine(_stage.Game.App.Files.DataFolder, "levels"), "*.zip")) File.Delete(file);
            foreach (string file in _stage.Server.Files.Keys.Where(static file => file.EndsWith(".zip", StringComparison.Ordinal)).ToArray())
                _stage.Server.Files.Remove(file);
        }
        var place = Tap(Cell.Node);
        _stage.Game.StepSeconds(0.2);
        // Makes sure that the interruption below really meets a flight.
        Assert.True(IsFlying);
        if (what == "resize") _stage.Game.App.Screen.Resize(new Vector2(700, 1100), 1);
        if (what == "click again") _stage.Game.TapAt(place);
        if (what == "escape")
        {
            // The other interruptions happen in the menu's part of the flight; this one waits for
            // the level's screen and leaves from there.
            _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
            _stage.Game.Type(Key.Escape);
        }
        _stage.Game.StepSeconds(8);
        Assert.Equal(screen, _stage.Screen);
        Assert.Empty(_stage.All<FlyingPrint>());
        // A print that was hidden in favour of the flying picture must be fully visible again, in
        // the level as well as in the cells of the menu.
        foreach (var print in _stage.All<Print>().Select(static print => print.Node).Concat(_stage.All<LevelCell>().Select(static cell => cell.Print)))
            Assert.Equal(1, AlphaOf(print));
    }

    /// <summary>Otherwise the picture would change its size abruptly when it splits into two.</summary>
    [Theory]
    [InlineData(720, 960)]
    [InlineData(1280, 960)]
    [InlineData(1000, 560)]
    public void The_picture_flies_into_the_level_in_the_size_that_it_has_there(int width, int height)
    {
        _stage.Game.App.Screen.Resize(new Vector2(width, height), 1);
        _stage.Game.StepSeconds(1);
        // The delay keeps the single picture on the screen for longer, so that it can reach its
        // final size before the level is ready.
        ReadSlowly(1);
        Tap(Cell.Node);
        var middle = Vector2.Zero;
        _stage.Game.StepUntil(() =>
        {
            // Matches only while exactly one picture flies. After the split there are two, so
            // `middle` keeps the last size before it. If no picture was ever seen, it stays zero
            // and the comparison below fails.
            if (_stage.All<FlyingPrint>() is [{ } print]) middle = print.Node.Size;
            return _stage.All<GameImagesController>().Exists(static images => images.IsInit) && !IsFlying;
        });
        var level = _stage.All<GameImagesController>()[0].Prints[0].Node.Size;
        Assert.Equal(level.X, middle.X, 0.5f);
        Assert.Equal(level.Y, middle.Y, 0.5f);
    }

    /// <summary>The fade must have its normal length even if a click has ended the celebration.</summary>
    [Theory]
    [InlineData("Next")]
    [InlineData("Menu")]
    public void The_result_screen_fades_out_even_if_it_is_left_at_once(string button)
    {
        Open(GameModeType.Default);
        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference();
        // The click in the corner comes 0.6 seconds after the last find, in the middle of the
        // celebration. The button is then pressed in the first frame in which the buttons are
        // opaque and usable.
        _stage.Game.StepSeconds(0.6);
        _stage.Game.TapAt(new Vector2(20));
        _stage.Game.StepUntil(() => _stage.All<WinPage>() is [{ } page] && page.Buttons.GetOrAdd<Group>() is { Alpha: 1, Interactable: true });
        _stage.Game.Tap("Buttons/" + button);
        float seen = 1;
        Follow(() =>
        {
            if (_stage.All<WinPage>().Count == 0) return true;
            // What remains visible of the page is 1 minus the alpha of the covers. From one frame
            // to the next it may fall by at most 0.3 and may not rise: from 1 to 0.75 passes, from
            // 1 to 0.6 fails as too abrupt.
            float now = 1 - _stage.All<ScreenCover>().Sum(static cover => AlphaOf(cover.Node));
            Assert.InRange(now, seen - 0.3f, seen);
            seen = now;
            return false;
        });
        // The last value before the page disappeared must be 0, so the page was fully covered when
        // it was removed.
        Assert.Equal(0, seen);
    }

    /// <summary>
    /// The daily level is requested in the way the calendar does it, and the others go through the
    /// stage. Both return only when the level can be played.
    /// </summary>
    private void Open(GameModeType mode)
    {
        if (mode != GameModeType.Daily)
        {
            _stage.OpenLevel(mode);
            return;
        }
        _stage.Get<DailyChallengeAppStateSender>().RequestLevelStart(DateHelper.Now, PlayClickSource.calendar);
        _stage.WaitForLevel();
    }

    /// <summary>Delays everything that comes from other threads by filling the queue of the main thread, which handles one entry per frame.</summary>
    private void ReadSlowly(double seconds)
    {
        // With 0 seconds, nothing is posted and the game runs at its normal speed. Otherwise the
        // empty entries stand in line before the results of loading, one for each frame of the
        // wanted delay.
        _stage.Game.IsSlow = seconds > 0;
        for (double at = 0; at < seconds; at += Headless.Frame) _stage.Game.App.MainThread.Post(static () => { });
    }

    /// <summary>
    /// A node without a group counts as opaque. Only the node's own group is read, so a faded
    /// parent isn't noticed.
    /// </summary>
    private static float AlphaOf(Node print) => print.Get<Group>()?.Alpha ?? 1;

    /// <summary>
    /// Returns the place of the click, so that a test can click there again after the node has
    /// moved or gone.
    /// </summary>
    private Vector2 Tap(Node node)
    {
        var place = node.ToScreen(node.Rect.Middle);
        _stage.Game.TapAt(place);
        return place;
    }

    /// <summary>Steps until the picture has arrived, and checks that every frame shows it.</summary>
    private void Follow(Func<bool> hasArrived)
    {
        _stage.Game.StepUntil(() =>
        {
            // An ad that opens on the way would hold up the change of screens, so it is closed
            // before the frame is judged.
            _stage.Panels.CloseAd(true);
            bool isThere = _stage.All<Print>().Exists(static print => print.Node.ActiveInTree && AlphaOf(print.Node) == 1);
            // The menu is exempt, as it may be showing other parts of itself while the picture is
            // not in flight.
            Assert.True(IsFlying || isThere || _stage.Screen == "MainScreenLibrary", $"The picture is not visible on '{_stage.Screen}'.");
            // Asked last, so the frame in which the picture arrives is checked as well.
            return hasArrived();
        });
    }
}
