/*
 * Checks how the player's event counter separates counts by level, mode and round, what a new
 * attempt clears, and what happens without a level. The tests count through Increment and read
 * back through Get, or directly from the player's data, where each count lies under a key made of
 * counter name, level address and a mode suffix.
 */
namespace Twinsight.Game.Tests;

public sealed class EventsCounterTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly NewPlayer _player = new();
    private readonly Level _level = new("/levels/kitchen", false, 1);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Counts_of_a_level_are_kept_per_mode_and_per_random_round()
    {
        // The round number becomes part of the key for random games, hence the ending Random_2.
        // The tutorial gets _0 because no round was set for it, the daily mode has no number, and
        // a count without a mode has no suffix.
        _player.Data.SetInt("RandomGame.CycleNumber.", 2);
        _player.Counter.Increment(Counters.MissesCount, _level, GameModeType.Random, 1);
        _player.Counter.Increment(Counters.MissesCount, _level, GameModeType.Tutorial, 2);
        _player.Counter.Increment(Counters.MissesCount, _level, GameModeType.Daily, 3);
        _player.Counter.Increment(Counters.MissesCount, _level, 4);
        string[] keys = ["/levels/kitchenRandom_2", "/levels/kitchenTutorial_0", "/levels/kitchenDaily", "/levels/kitchen"];
        Assert.Equal([1, 2, 3, 4], keys.Select(key => _player.Data.GetInt("MissesCount" + key)));
        // Moving to round 3 changes the key, so the count reads 0 although the old value was not
        // erased.
        _player.Data.SetInt("RandomGame.CycleNumber.", 3);
        Assert.Equal(0, _player.Counter.Get(Counters.MissesCount, _level, GameModeType.Random));
        // There is no total for this counter, and returning 0 would be misleading.
        Assert.Throws<ArgumentException>(() => _player.Counter.GetSingle(Counters.MissesCount));
    }

    [Fact]
    public void A_new_attempt_resets_only_the_counts_of_its_own_mode()
    {
        _player.Counter.Increment(Counters.HintsCount, _level, GameModeType.Replay, 1);
        _player.Counter.Increment(Counters.HintsCount, _level, GameModeType.Default, 1);
        _player.Counter.Increment(Counters.Attempts, _level, GameModeType.Replay, 1);
        // The reset clears the hints of the replay but keeps its number of attempts, which has to
        // grow from one attempt to the next.
        _player.Counter.ResetAllCountersForLevel(_level, GameModeType.Replay);
        int Count(Counters counter, GameModeType mode) => _player.Counter.Get(counter, _level, mode);
        Assert.Equal((0, 1, 1),
            (Count(Counters.HintsCount, GameModeType.Replay), Count(Counters.HintsCount, GameModeType.Default), Count(Counters.Attempts, GameModeType.Replay)));
    }

    [Fact]
    public void Without_a_level_nothing_is_counted()
    {
        // A null level is accepted by both overloads: the increment is dropped and reading gives 0
        // instead of an exception.
        _player.Counter.Increment(Counters.HintsCount, null, 1);
        _player.Counter.Increment(Counters.HintsCount, null, GameModeType.Default, 1);
        Assert.Equal((0, 0), (_player.Counter.Get(Counters.HintsCount, null), _player.Counter.Get(Counters.HintsCount, null, GameModeType.Default)));
    }
}
