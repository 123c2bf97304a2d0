/*
 * Checks which taps count as finds, where the marks are placed and sized, and how finds lead to a
 * win. Most tests lay out pieces on a LevelStage, tap them and read the stars, lives and statuses;
 * two measure DifferenceMiddle directly on drawn bitmaps. Positions are pixels of the layout, 100
 * of which make one unit of the world. A win is reported only after the window's animation, so
 * tests step 2 seconds before they expect it.
 */
namespace Twinsight.Game.Tests;

public sealed class TapTests
{
    /// <summary>
    /// The columns are at 200, 500, 800 and 1100, which the test of the marks' order relies on. The
    /// first two must stay on their own as a smaller level for the last test.
    /// </summary>
    private static readonly string[] Seven = ["cat A 200 200 100 100", "cup A 500 200 100 100", "hat B 800 200 100 100", "key A 1100 200 100 100",
        "map B 200 600 100 100", "owl A 500 600 100 100", "sun B 800 600 100 100"];

    [Fact]
    public void A_tap_finds_things_that_only_one_of_the_pictures_shows()
    {
        using var stage = new LevelStage(LevelStage.Layout("cup A 300 200 100 100", "hat B 900 600 100 100", "frame T 800 100 100 100"));
        // The cup is white on picture A, while the same place of picture B shows the blue ground.
        Assert.Equal((SKColors.White, SKColors.Blue), (stage.ColorAt(300, 200, 0), stage.ColorAt(300, 200, 1)));
        Assert.Equal((SKColors.Blue, SKColors.Red), (stage.ColorAt(900, 600, 0), stage.ColorAt(900, 600, 1)));
        Assert.Equal((SKColors.Lime, SKColors.Lime), (stage.ColorAt(800, 100, 0), stage.ColorAt(800, 100, 1)));
        // The layout has three pieces, but one of them is on both pictures.
        Assert.Equal(2, stage.Level.SceneImages.Count);

        // The cup can't be seen on this picture, but a tap at its place still finds it. The second
        // tap on the found cup is free.
        stage.Tap(300, 200, panel: 1);
        stage.Tap(300, 200);
        Assert.Equal((1, 3), (stage.Window.Stars, stage.Window.Lives));
        // The frame is the same on both pictures, so tapping it is a miss and costs a heart.
        stage.Tap(800, 100);
        Assert.Equal((1, 2), (stage.Window.Stars, stage.Window.Lives));
    }

    /// <summary>
    /// Half the counted size is 100 x 50, so 130 is 30 pixels outside and 85 is 35, which still
    /// count; 40 is too far. At the corner the direct distance matters: 25 and 25 are about 35 away
    /// and count, while 30 and 30 are about 42 away and don't.
    /// </summary>
    [Theory]
    // A difference of 200 x 40 pixels counts as 200 x 100 for a tap.
    [InlineData(-130, 0, true)]
    [InlineData(-140, 0, false)]
    [InlineData(0, 85, true)]
    [InlineData(0, 90, false)]
    [InlineData(125, 75, true)]
    [InlineData(130, 80, false)]
    public void A_tap_beside_a_difference_finds_it_only_from_close_by(float x, float y, bool isFound)
    {
        using var stage = new LevelStage(LevelStage.Layout("cup A 600 400 200 40", "hat B 1200 600 100 100"));
        stage.Tap(600 + x, 400 + y);
        Assert.Equal(isFound, stage.Level.ImageStatuses["cup"]);
    }

    /// <summary>
    /// The ground reaches from 0 to 1600. The first piece covers -90 to 10 and the second 1590 to
    /// 1690, so only 10 pixels of each are on it, and the taps hit the middle of those. The third
    /// is wider than the ground and is tapped near its left edge.
    /// </summary>
    [Theory]
    [InlineData(-40, 100, 5)]
    [InlineData(1640, 100, 1595)]
    [InlineData(800, 1700, 5)]
    public void A_difference_that_extends_beyond_the_picture_is_found_where_it_is_visible(int middle, int width, float tapped)
    {
        using var stage = new LevelStage(LevelStage.Layout($"cup A {middle} 400 {width} 100", "hat B 800 600 100 100"));
        stage.Tap(tapped, 400);
        Assert.True(stage.Level.ImageStatuses["cup"]);
    }

    [Fact]
    public void A_tap_on_overlapping_differences_finds_one_of_them_and_that_of_picture_B_first()
    {
        // The point (620, 400) lies within the first three pieces. The sun is far away and keeps
        // the level from being won.
        using var stage = new LevelStage(
            LevelStage.Layout("cup A 600 400 200 200", "cat A 620 400 200 200", "hat B 640 400 200 200", "sun B 1300 700 100 100"));
        List<string> order = [];
        for (int i = 0; i < 3; i++)
        {
            stage.Tap(620, 400);
            // Single fails unless the tap found exactly one new difference. The cat comes last
            // although its middle is exactly at the tapped point, so the nearest middle doesn't
            // decide.
            order.Add(stage.Level.ImageStatuses.Single(s => s.Value && !order.Contains(s.Key)).Key);
        }
        Assert.Equal(["hat", "cup", "cat"], order);
    }

    [Fact]
    public void The_ring_is_centred_on_the_balloon_and_not_on_the_middle_of_its_string()
    {
        using var game = new Headless();
        using var balloon = new SKBitmap(new SKImageInfo(40, 120, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        // The balloon is 40 x 40 pixels at the top, and its string is 2 pixels wide and 80 long.
        // The middle of the whole image is 60 pixels from the top, that of the balloon 20, hence
        // 0.4 units higher than the sprite's 2.
        balloon.Erase(SKColors.Red, new SKRectI(0, 0, 40, 40));
        balloon.Erase(SKColors.Red, new SKRectI(19, 40, 21, 120));
        var sprite = new Node("Balloon").Add(new Sprite(new Texture(SKImage.FromBitmap(balloon))));
        sprite.Node.Position = new Vector2(3, 2);
        var middle = DifferenceMiddle.Of(sprite);
        Assert.InRange(middle.X, 2.98f, 3.02f);
        // The balloon's own middle is at 2.4.
        Assert.InRange(middle.Y, 2.3f, 2.4f);
    }

    /// <summary>A thing that has another place on the other picture changes two places, with nothing between them.</summary>
    [Theory]
    [InlineData(60, 0, 0)]
    [InlineData(160, 0, 0)]
    [InlineData(60, 120, 60)]
    public void The_ring_surrounds_both_places_of_a_moved_thing(int height, int otherTop, int otherHeight)
    {
        using var game = new Headless();
        // The full height from the top of the first place to the bottom of the second, such as 120
        // + 60 = 180. Without a second place it is just the height.
        int reach = Math.Max(height, otherTop + otherHeight);
        using var moved = new SKBitmap(new SKImageInfo(60, reach, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        moved.Erase(SKColors.Red, new SKRectI(0, 0, 60, height));
        moved.Erase(SKColors.Red, new SKRectI(0, otherTop, 60, otherTop + otherHeight));
        var (middle, size) = DifferenceMiddle.Around(new Node("Bird").Add(new Sprite(new Texture(SKImage.FromBitmap(moved)))));
        // The node is at the origin and the shapes are symmetric, so the middle must be there too,
        // even when it falls into the gap.
        Assert.InRange(middle.Length(), 0, 0.02f);
        // A thing in one place keeps the normal ring even if it is 160 high. For two places that
        // reach over 180 pixels, the ring must be 180 to 270 wide, a size of about 1.3 to 1.9.
        if (otherTop == 0) Assert.Equal(1, size);
        // A ring of normal size is 140 wide.
        else Assert.InRange(140 * size, reach, 1.5f * reach);
    }

    [Fact]
    public void After_the_last_find_the_marks_are_animated_from_left_to_right()
    {
        using var stage = new LevelStage(LevelStage.Layout(Seven));
        // The order is mixed on purpose: marks in the order of the finds would fail the check
        // below.
        foreach (string name in new[] { "sun", "cat", "key", "cup", "map", "owl" }) stage.Find(name);
        stage.Find("hat");
        // After the last find the level is decided, so a miss costs no heart, although the
        // animation still runs and the outcome is empty.
        stage.Miss();
        Assert.Equal((7, 3, ""), (stage.Window.Stars, stage.Window.Lives, stage.Outcome));
        // The left edge of picture A is at -28, so adding 28 gives the column in units: 200 pixels
        // become 2.
        Assert.Equal([2, 2, 5, 5, 8, 8, 11], stage.Window.Celebrated.Select(mark => MathF.Round(mark.Node.Position.X + 28)));
        stage.Game.StepSeconds(2);
        Assert.Equal("won", stage.Outcome);
    }

    [Fact]
    public void Differences_with_the_same_name_on_both_pictures_are_found_together()
    {
        using var stage = new LevelStage(LevelStage.Layout("cat A 300 300 100 100", "bird A 600 300 100 100", "bird B 900 300 100 100"));
        stage.Find("cat");
        // Taps only the bird of picture A. The one of picture B is found with it, so two taps
        // light three stars but leave two marks.
        stage.Find("bird");
        stage.Game.StepSeconds(2);
        Assert.Equal(("won", 3, 2), (stage.Outcome, stage.Window.Stars, stage.Window.Celebrated.Count));
    }

    [Fact]
    public void Differences_with_the_same_name_light_no_more_stars_than_the_level_has()
    {
        // The names and the URL come from the tutorial's settings, because the level is played in
        // tutorial mode.
        var tutorial = new TutorialSettings();
        string first = tutorial.ImageOneStepName, twice = tutorial.ImageThreeStepName;
        using var stage = new LevelStage(LevelStage.Layout($"{first} A 300 300 100 100", $"{twice} A 600 300 100 100", $"{twice} B 600 300 100 100"),
            url: tutorial.LevelUrl, mode: GameModeType.Tutorial);
        stage.Leave();
        // The number is read when the level opens, so it is set between leaving and opening. The
        // layout has three pieces, but the stars must stop at 2.
        stage.Player.Data.SetInt("tutor_diffcount", 2);
        stage.Open();
        stage.Find(first);
        stage.Find(twice);
        stage.Game.StepSeconds(2);
        Assert.Equal(("won", 2), (stage.Outcome, stage.Window.Stars));
    }

    [Fact]
    public void A_reopened_level_keeps_its_finds_and_lives()
    {
        using var stage = new LevelStage(LevelStage.Layout(Seven));
        stage.Find("cup");
        stage.Find("hat");
        stage.Find("owl");
        stage.Miss();
        stage.Leave();
        stage.Open();
        // Three finds and one miss were made before leaving. The new window and controller can
        // only know them from the saved progress.
        Assert.Equal((3, 2, 3), (stage.Window.Stars, stage.Window.Lives, stage.Level.ClickObjects.Count));
        Assert.Equal(["cup", "hat", "owl"], stage.Level.ImageStatuses.Where(s => s.Value).Select(s => s.Key).Order());
        // The restored finds must count towards the win, so the other four are enough.
        foreach (string name in new[] { "cat", "key", "map", "sun" }) stage.Find(name);
        stage.Game.StepSeconds(2);
        Assert.Equal("won", stage.Outcome);
    }

    [Fact]
    public void A_level_that_is_complete_when_it_opens_is_won()
    {
        using var stage = new LevelStage(LevelStage.Layout(Seven));
        stage.Find("cat");
        stage.Find("cup");
        stage.Leave();
        // The new layout has only the two differences that are already found.
        stage.Open(LevelStage.Layout(Seven[..2]));
        // No tap follows: the level must notice by itself that nothing is left to find, and still
        // show both marks.
        stage.Game.StepSeconds(2);
        Assert.Equal(("won", 2, 2), (stage.Outcome, stage.Window.Stars, stage.Window.Celebrated.Count));
    }
}
