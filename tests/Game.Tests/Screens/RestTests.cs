/*
 * Compares pictures of the screen to check that animations leave nothing behind and that an idle
 * menu stops drawing. For single elements, Changes holds named actions that put an element in its
 * start state and then change it with or without animation; Look runs one on a fresh stage and
 * returns the pixels. The other tests run the whole game, comparing the library after a win with
 * the library after a restart, and counting the frames that need drawing.
 */
namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests that an animated change ends in the same picture as a change without an animation.</summary>
public sealed class RestTests
{
    /// <summary>
    /// The flag goes to the last call alone. The start state is set the same way in both runs, so a
    /// difference can only come from the animation.
    /// </summary>
    private static readonly Dictionary<string, Action<Node, bool>> Changes = new()
    {
        ["A life is lost"] = static (screen, moves) => PutLives(screen).Set(2, moves),
        ["A life is given"] = static (screen, moves) => PutLives(screen).Set(4, moves),
        ["A difference is found"] = static (screen, moves) => ComboDifferencesCounter.Put(screen).Set(2, 5, moves),
        ["Another part is chosen"] = static (screen, moves) => PutSegments(screen).SelectControl(1, moves),
        ["Something new is in a part"] = static (screen, moves) => PutSegments(screen).SetControlBadge(1, 3, moves),
        ["A page is turned"] = static (screen, moves) =>
        {
            var dots = PaginatorPanel.Put(screen, 10, currentWidth: 26, gap: 8, static (dot, isCurrent) => dot.In(isCurrent ? Tone.Coral : Tone.Track));
            dots.Show(5, 1);
            dots.Show(5, 3, moves);
        },
    };

    /// <summary>
    /// Built from the keys, so a new entry in Changes becomes a test case by itself.
    /// </summary>
    public static TheoryData<string> Names => new(Changes.Keys);

    [Theory]
    [MemberData(nameof(Names))]
    public void An_animated_change_ends_like_an_instant_one(string change) => Assert.Equal(Look(change, moves: false), Look(change, moves: true));

    [Fact]
    public void Some_time_after_a_win_the_library_looks_the_same_as_after_a_restart()
    {
        using var stage = new GameStage();
        SmallLevels.ServePreviews(stage.Server);
        stage.Start();
        stage.Win();
        stage.OpenLevel();
        stage.Win();
        stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        byte[] after = Look();
        stage.Start();
        byte[] later = Look();
        // An edge may be rounded differently after an animation.
        Assert.InRange(after.Zip(later, static (a, b) => Math.Abs(a - b)).Max(), 0, 16);

        byte[] Look()
        {
            stage.Game.StepUntil(() => stage.Screen == "MainScreenLibrary");
            // Gives the animations of the menu time to end before the picture is taken.
            stage.Game.StepSeconds(12);
            using var picture = stage.Game.TakePicture();
            // Shrinking averages neighbouring pixels, so a slightly shifted edge changes a byte by
            // little and stays within the limit of 16.
            using var small = picture.Resize(new SKSizeI(160, 120), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            return small.Bytes;
        }
    }

    /// <summary>The menu may stay open all day, and drawing frames takes computing time from other programs.</summary>
    [Theory]
    [InlineData("library")]
    [InlineData("classic")]
    [InlineData("art")]
    public void A_menu_draws_no_more_frames_when_the_player_does_nothing(string menu)
    {
        using var stage = new GameStage { Menu = menu };
        stage.Start();
        stage.Start();
        Assert.True(CountPictures() > 50);
        stage.Game.StepSeconds(30);
        // Countdowns may still cause a frame each second.
        Assert.InRange(CountPictures(), 0, 3);
        // Moving the pointer must wake the drawing again, which shows that the menu was idle and
        // not stuck.
        stage.Game.Hover(new Vector2(20, 20));
        Assert.True(CountPictures() > 50);

        int CountPictures()
        {
            int count = 0;
            for (int i = 0; i < 120; i++)
            {
                stage.Game.Step();
                // A frame in which nothing has changed is stepped but not drawn, and does not
                // count.
                if (!stage.Game.App.NeedsDrawing) continue;
                count++;
                using var picture = stage.Game.TakePicture();
            }
            return count;
        }
    }

    private static byte[] Look(string change, bool moves)
    {
        using var stage = new ElementStage();
        Changes[change](new Node("Place", stage.Screen) { Size = new Vector2(400, 60) }, moves);
        // Both runs wait equally long. An animation that takes more than four seconds would still
        // be moving and fail the exact comparison.
        stage.Game.StepSeconds(4);
        using var picture = stage.Game.TakePicture();
        return picture.Bytes;
    }

    private static ComboLivesCounter PutLives(Node screen)
    {
        var lives = ComboLivesCounter.Put(screen);
        // Starts with three lives, so that setting 2 is a loss and setting 4 a gain.
        lives.Set(3, withAnimation: false);
        return lives;
    }

    private static SegmentedControlsV2 PutSegments(Node screen)
    {
        var segments = Segments.Put(screen);
        // Two parts are enough, as the changes act on index 1.
        segments.Init(new SegmentedControlsSetupV2(["A", "B"], static _ => { }, 0, subscribed: true));
        return segments;
    }
}
