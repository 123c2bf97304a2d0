/*
 * Each test builds a layout from short piece descriptions, spoils one thing in it, and expects
 * Generate to throw DamagedLevelException.
 */
namespace Twinsight.Game.Tests;

/// <summary>Tests that damaged and malicious level layouts are rejected.</summary>
public sealed class GeneratorTests
{
    /// <summary>
    /// Covers a parent folder with either kind of slash, and an absolute path.
    /// </summary>
    [Theory]
    [InlineData("../secret A 300 200 100 100")]
    [InlineData("..\\secret A 300 200 100 100")]
    [InlineData("/etc/passwd A 300 200 100 100")]
    public void A_piece_whose_name_leads_out_of_the_level_folder_is_rejected(string piece) =>
        Assert.Throws<DamagedLevelException>(() => Generate(LevelStage.Layout(piece)));

    [Fact]
    public void A_layout_needs_one_background_and_at_least_one_difference()
    {
        // The layout without pieces has a background but no difference. Below, slot 0 is the
        // background, so adding it again gives two, and slot 1 is the cup, whose layer is then
        // changed to an unknown one.
        Assert.Throws<DamagedLevelException>(() => Generate(LevelStage.Layout()));
        var twice = LevelStage.Layout("cup A 300 200 100 100");
        twice.skins.slots.Add(twice.skins.slots[0]);
        Assert.Throws<DamagedLevelException>(() => Generate(twice));
        var unknown = LevelStage.Layout("cup A 300 200 100 100");
        unknown.skins.slots[1].layer = "LayerCMiddle";
        Assert.Throws<DamagedLevelException>(() => Generate(unknown));
    }

    /// <summary>
    /// The first three rows spoil the layer or the position at a usable scale, the last two keep a
    /// good piece and spoil the scale. NaN needs its own row because every ordered comparison with
    /// it is false.
    /// </summary>
    [Theory]
    [InlineData("cup T 300 200 100 100")]
    [InlineData("cup A -5000 200 100 100")]
    [InlineData("cup A 300 2000000000 100 100")]
    [InlineData("cup A 300 200 100 100", 0)]
    [InlineData("cup A 300 200 100 100", float.NaN)]
    public void A_level_that_can_never_be_won_or_is_won_at_once_is_rejected(string piece, float scale = 0.01f)
    {
        var layout = LevelStage.Layout(piece);
        layout.scale = scale;
        Assert.Throws<DamagedLevelException>(() => Generate(layout));
    }

    /// <summary>
    /// The result is discarded, so the exception has to leave ManualInitialize directly for
    /// Assert.Throws to see it.
    /// </summary>
    private static void Generate(PsdLevel layout)
    {
        using var game = new Headless();
        _ = new LevelGenerator(new GeneratorSettings(), null!).ManualInitialize(new Level("/levels/test", false, 1), layout); // no picture is loaded
    }
}
