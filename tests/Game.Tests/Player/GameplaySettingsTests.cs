/*
 * Checks how remote settings are limited and turned into coin rewards and level stages. Each test
 * writes raw values into a new player's data, then reads them back through RemoteValues or the
 * player's rules.
 */
namespace Twinsight.Game.Tests;

public sealed class GameplaySettingsTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly NewPlayer _player = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("coins_reward_levels", 1)]
    [InlineData("coins_reward", 0)]
    [InlineData("hint_coins_cost", 0)]
    [InlineData("live_coins_cost", 0)]
    [InlineData("time_coins_cost", 0)]
    [InlineData("prem_lvls_cost", 0)]
    [InlineData("paintpair_keys_per_level", 0)]
    [InlineData("paintpair_keys_for_migration", 0)]
    [InlineData("paintpair_free_hints", 0)]
    public void Negative_remote_values_become_the_smallest_allowed_ones(string key, int smallest)
    {
        _player.Data.SetInt(key, -3);
        // Single fails on a missing or repeated key, so each tested setting must also be listed
        // exactly once as a SavedInt.
        Assert.Equal(smallest, RemoteValues.All.OfType<SavedInt>().Single(value => value.Key == key).Value);
    }

    /// <summary>
    /// The stored number counts the wins before the current one: 7 of 8 pays, 6 and 8 do not. In a
    /// row of 1 every win is the last, so it pays even with 1 stored.
    /// </summary>
    [Theory]
    [InlineData(8, 6, 0)]
    [InlineData(8, 7, 17)]
    [InlineData(8, 8, 0)]
    [InlineData(3, 5, 0)] // the configuration has shortened the row
    [InlineData(1, 1, 17)]
    public void Coins_are_given_for_the_last_win_of_a_row(int row, int won, int coins)
    {
        // The rules are created before the settings are written, so they must read them when
        // asked.
        var rules = _player.Rules();
        _player.Data.SetInt("coins_reward_levels", row);
        _player.Data.SetInt("winscreen_progress_levels", won);
        Assert.Equal((coins, 1f / row), (rules.NextCoinsReward, rules.CoinsRewardProgressStep));
    }

    /// <summary>
    /// Level indexes start at 0, so with "10,20" index 9 ends stage 1 and index 10 begins stage 2.
    /// The last size repeats: stage 3 has 20 more levels and ends at 50. One bad entry discards the
    /// whole text: "10,x" puts index 5 in stage 2 of the defaults, which ends at 5 + 8 = 13.
    /// </summary>
    [Theory]
    [InlineData("10,20", 0, 1, 10, 10)]
    [InlineData("10,20", 9, 1, 10, 10)]
    [InlineData("10,20", 10, 2, 20, 30)]
    [InlineData("10,20", 30, 3, 20, 50)]
    [InlineData("10,20", 50, 4, 20, 70)]
    // If the text has any error, the default stages of 5, 8, 10, 10 ... levels apply.
    [InlineData("", 4, 1, 5, 5)]
    [InlineData("10,x", 5, 2, 8, 13)]
    [InlineData("10,0", 13, 3, 10, 23)]
    [InlineData("10,", 23, 4, 10, 33)]
    public void Levels_are_grouped_in_stages(string configured, int levelIndex, int stage, int levels, int upToItsEnd)
    {
        _player.Data.SetString("level_stages", configured);
        var rules = _player.Rules();
        Assert.Equal((stage, levels, upToItsEnd), (rules.GetStage(levelIndex), rules.GetStageLevels(stage), rules.GetUnlockedLevels(stage)));
    }
}
