/*
 * Checks the points, medals and limits of ComboHelper against a stage that plays whole levels.
 * ComboHelper is static, so a test first shapes the state it works from: Ask starts a level with a
 * given number of differences, and WinWith plays one, stores its points and finishes it. Medals
 * are read only after that. Changed combo settings need a Restart of the stage before they are
 * read.
 */
namespace Twinsight.Game.Tests;

public sealed class ComboTests : IDisposable
{
    private readonly ModesStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The most points are 1 + 2 + 3 and so on, with the multiplier stopping at 10: 12 differences
    /// give 55 + 10 + 10 = 75. From 5 to 10 differences, the gold limit matches 90% of the most
    /// points and silver 45%, both rounded up: 28 points give 25.2, so 26, and 12.6, so 13. The
    /// rows for 4 and 12 have the full limits of 25 and 50.
    /// </summary>
    [Theory]
    [InlineData(4, 10, 25, 50)]
    [InlineData(5, 15, 7, 14)]
    [InlineData(6, 21, 10, 19)]
    [InlineData(7, 28, 13, 26)]
    [InlineData(8, 36, 17, 33)]
    [InlineData(9, 45, 21, 41)]
    [InlineData(10, 55, 25, 50)]
    [InlineData(12, 75, 25, 50)]
    public void A_level_with_fewer_differences_needs_fewer_points_for_a_medal(int differences, int most, int silver, int gold)
    {
        Ask(differences);
        Assert.Equal((most, silver, gold),
            (ComboHelper.GetMaxPointsForLevel(), ComboHelper.TokenPoints(TokenType.Silver), ComboHelper.TokenPoints(TokenType.Gold)));
        // Tries both sides of each limit. With 5 differences these are 0, 6, 7, 13 and 14 points:
        // a limit itself already earns its medal, and any win with points below silver earns
        // bronze.
        TokenType[] tokens = [.. new[] { 0, silver - 1, silver, gold - 1, gold }.Select(ComboHelper.GetTokenType)];
        Assert.Equal([TokenType.None, TokenType.Bronze, TokenType.Silver, TokenType.Silver, TokenType.Gold], tokens);
    }

    [Fact]
    public void Combo_settings_out_of_range_are_limited()
    {
        foreach (var key in new[] { "combo_multiplier_min", "combo_multiplier_max", "combo_multiplier_step" }) _stage.Player.Data.SetInt(key, -2);
        _stage.Player.Data.SetFloat("combo_counter_duration", 0);
        _stage.Player.Data.SetFloat("combo_counter_step", -1);
        _stage.Restart();
        Assert.Equal((1, 1, 1), (ComboHelper.MultiplierMin, ComboHelper.MultiplierMax, ComboHelper.MultiplierStep));
        // With the multiplier held at 1, each difference is worth one point, so seven differences
        // give 7.
        Assert.Equal((1, 0.1f, 7), (ComboHelper.CounterDuration, ComboHelper.CounterStep, ComboHelper.CalculateMaxPointsForLevel(7)));
        foreach (var key in new[] { "combo_multiplier_min", "combo_multiplier_max", "combo_multiplier_step" }) _stage.Player.Data.SetInt(key, int.MaxValue);
        _stage.Restart();
        Assert.Equal((50, 50, 50), (ComboHelper.MultiplierMin, ComboHelper.MultiplierMax, ComboHelper.MultiplierStep));
    }

    [Fact]
    public void A_level_keeps_its_best_medal_even_when_its_address_changes()
    {
        DevicePrefsManager.IsLivesMode = true;
        _stage.Win(GameModeType.Tutorial);
        // 50 points reach gold in every row of the table above, and 3 points stay below silver in
        // every row, so the replay further down earns a lower medal.
        var level = WinWith(50);
        Assert.Equal((TokenType.Gold, (TokenType.None, TokenType.Gold)), (ComboHelper.GetLevelToken(level), ComboHelper.TokenForUpdateAnimationNotSafe(level)));
        // The change from no medal to gold has to be marked as shown first; only then does the
        // later check prove that the weaker replay asks for no new animation.
        ComboHelper.TokenUpdateAnimationShown(level);
        _stage.Replays.SetCurrentLevel(level);
        WinWith(3, GameModeType.Replay);
        Assert.Equal((TokenType.Gold, false), (ComboHelper.GetLevelToken(level), ComboHelper.NeedShowUpdateTokenAnimation(level)));
        // Same index, different address: the medal is found by the index.
        Assert.Equal(TokenType.Gold, ComboHelper.GetLevelToken(new Level("/other", false, 1) { Index = level.Index }));
        // The tutorial has no combo; every player who has completed it has its gold medal.
        Assert.Equal(TokenType.Gold, ComboHelper.GetLevelToken(_stage.Tutorial.Actual));
    }

    [Fact]
    public void A_medal_from_a_random_level_belongs_to_its_picture()
    {
        DevicePrefsManager.IsLivesMode = true;
        Assert.Equal(TokenType.Gold, ComboHelper.GetLevelToken(WinWith(50, GameModeType.Random)));
    }

    [Fact]
    public void A_premium_level_has_its_own_medal()
    {
        _stage.Win(GameModeType.Tutorial);
        // The tutorial and four more wins bring the ladder to index 5, which is also the index of
        // the first premium level. The equal indexes are the point of the test, since the two
        // medals must not share a place.
        for (int i = 1; i < 5; i++) _stage.Win();
        var premium = _stage.Premium.First!; // the stage has three premium levels
        _stage.Premium.SetCurrentLevel(premium);
        WinWith(50, GameModeType.Premium);
        var fifth = _stage.Content.TwsLevels!.levels![5]; // the stage has a ladder
        Assert.Equal((5, TokenType.Gold), (premium.Index, ComboHelper.GetLevelToken(premium)));
        Assert.Equal(TokenType.None, ComboHelper.GetLevelToken(fifth));
        // Also confirms that the ladder has really arrived at the level compared with the premium
        // one.
        Assert.Equal(fifth, WinWith(1));
        Assert.Equal((TokenType.Bronze, TokenType.Gold), (ComboHelper.GetLevelToken(fifth), ComboHelper.GetLevelToken(premium)));
    }

    [Fact]
    public void The_combo_bar_waits_until_its_level_has_been_set()
    {
        _stage.Player.Data.SetInt("level_progress_enabled", 1);
        _stage.Restart();
        (int, int, int) told = default;
        // The request comes before any level is set, so the callback has to be held back; three
        // steps pass without an answer.
        ComboHelper.RequestInitData((points, multiplier, timer) => told = (points, multiplier, timer));
        _stage.Game.Step(3);
        Assert.Equal(default, told);
        var begun = _stage.Begun.Service;
        begun.SetLevel(new Level("/1", false, 1), 7, ["cat"], GameModeType.Default);
        begun.UpdateComboCounters(6, 4);
        // The timer value of 1.3 is above its full amount and arrives as 100, not 130.
        begun.UpdateComboTimer(1.3f);
        _stage.Game.Step(2);
        Assert.Equal((6, 4, 100), told);
    }

    private void Ask(int differences)
    {
        _stage.Player.Data.SetInt("game_diffcount", differences);
        _stage.Play();
        // There are 20 things to find, more than any row asks for, so the expected points have to
        // follow the setting and not this number.
        _stage.Modes.SetObjToFind(20);
    }

    /// <summary>Wins a level of seven differences with the given number of points.</summary>
    private Level WinWith(int points, GameModeType mode = GameModeType.Default)
    {
        _stage.Play(mode);
        _stage.Modes.SetObjToFind(7);
        var level = _stage.Modes.Actual!; // Play has set the level
        // Stored after Play, which provides the level, and before FinishGame, so that the win is
        // judged by exactly these points.
        _stage.Player.Counter.Set(Counters.LevelComboPoints, level, points);
        _stage.Modes.FinishGame(true);
        return level;
    }
}
