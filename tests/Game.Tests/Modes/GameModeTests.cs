/*
 * Checks what the controller of the game modes does around a level: the saved record of an open
 * level, the reported events, the counters, and the fallback to the ladder. The tests drive
 * ModesStage with Play and Win, or call the controller directly where a level ends in another way,
 * and then read the player's data, the counters or the list Told. Many begin by winning the
 * tutorial, so that the ladder continues with /1.
 */
namespace Twinsight.Game.Tests;

public sealed class GameModeTests : IDisposable
{
    private readonly ModesStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_level_is_recorded_as_open_while_it_is_played()
    {
        _stage.Win(GameModeType.Tutorial);
        var data = _stage.Player.Data;
        // Reads through the variable data, not a copy of it, so it follows the assignment after
        // the restart. The empty key is the flag itself; ".count" and ".mode" are stored beside
        // it.
        int Record(string key) => data.GetInt("g_lose.close_app" + key);
        Assert.Equal(0, Record(""));
        _stage.Play();
        _stage.Modes.FindedObj = 3;
        // The level is neither finished nor left before the restart, so its record has to survive
        // with 3 found differences.
        _stage.Restart();
        data = _stage.Player.Data;
        Assert.Equal((1, 3, (int)GameModeType.Default), (Record(""), Record(".count"), Record(".mode")));
        Assert.Equal("/1", new RuntimeJsonProvider().FromJson<Level>(data.GetString("g_lose.close_app.level"))?.Id);
        // A win, a loss and a departure must each clear the record, although Play has just set it
        // again.
        foreach (Action end in new Action[] { () => _stage.Modes.FinishGame(true), () => _stage.Modes.FinishGame(false), () => _stage.Modes.QuitGame("") })
        {
            _stage.Play();
            Assert.Equal((1, true), (Record(""), _stage.Modes.IsPlayingLevel));
            end();
            Assert.Equal((0, false), (Record(""), _stage.Modes.IsPlayingLevel));
        }
    }

    [Fact]
    public void The_end_of_a_level_is_reported_to_all_listeners()
    {
        _stage.Win(GameModeType.Tutorial);
        // Drops the events of the tutorial's win, so that the list holds only what follows.
        _stage.Told.Clear();
        _stage.Win();
        _stage.Play();
        _stage.Modes.FinishGame(false);
        // The lost level /2 is requested again but not started; leaving it at this point still
        // reports a second failure.
        _stage.Modes.PlayRequest();
        _stage.Modes.QuitGame("");
        Assert.Equal(["completed /1", "won /1 in Default", "failed /2", "failed /2"], _stage.Told);
        // A new object with the same address finds the same counts, so they belong to the address
        // and not to the instance.
        var level = new Level("/1", false, 1);
        Assert.Equal((1, 1),
            (_stage.Player.Counter.Get(Counters.LevelCompleteCount, level), _stage.Player.Counter.Get(Counters.Attempts, level, GameModeType.Default)));
        Assert.Equal(1, _stage.Levels.GetLevelCompleteCount(level));
    }

    [Fact]
    public void A_level_that_cannot_be_played_is_skipped_but_does_not_count_as_won()
    {
        _stage.Win(GameModeType.Tutorial);
        Assert.True(_stage.Modes.IsCompletedJustNow);
        _stage.Play();
        // Ends /1 as a level that failed to work. The ladder moves on to /2, yet both completion
        // counts stay 0.
        _stage.Modes.CompleteLevel(true);
        Assert.False(_stage.Modes.IsCompletedJustNow);
        Assert.Equal((0, 0), (_stage.Player.Counter.GetSingle(Counters.DefaultLevelCompleteCount), _stage.Levels.GetLevelCompleteCount("/1", 0)));
        Assert.Equal("/2", _stage.Play());
    }

    /// <summary>
    /// Covers a defined mode and a number that is no mode at all. The player is new, so the ladder
    /// starts with the tutorial's level.
    /// </summary>
    [Theory]
    [InlineData(GameModeType.Pictavo)]
    [InlineData((GameModeType)77)]
    public void A_mode_without_its_own_levels_plays_the_ladder(GameModeType mode)
    {
        _stage.Play(mode);
        Assert.Equal((GameModeType.Default, "/levels/balloon"), (_stage.Modes.Mode, _stage.Modes.Actual?.Id));
    }

    [Fact]
    public void Winning_a_premium_level_does_not_change_the_ladder()
    {
        // Unlocking and purchasing are separate states: the first unlock leaves the level
        // unpurchased. It has to be made the current one before the premium mode can play it.
        var level = _stage.Premium.First!; // the stage has three premium levels
        _stage.Premium.UnlockLevel(level);
        Assert.Equal((true, false), (_stage.Premium.IsUnlocked(level), _stage.Premium.IsPurchased(level)));
        _stage.Premium.PurchaseLevel(level);
        _stage.Premium.UnlockLevel(level);
        _stage.Premium.SetCurrentLevel(level);
        Assert.Equal("/premium/1", _stage.Win(GameModeType.Premium));
        _stage.Restart();
        Assert.Equal((true, false), (_stage.Premium.IsCompleted("/premium/1"), _stage.Premium.IsUnlocked(new Level("/premium/2", false, 1))));
        // The search starts at the second level, index 1, and still returns /premium/1, the one
        // unlocked here.
        Assert.Equal("/premium/1", _stage.Premium.GetNextActual(_stage.Premium.Levels?.levels?[1])?.Id);
        Assert.Equal(0, _stage.Player.Counter.GetSingle(Counters.MainProgress));
    }

    [Theory]
    [InlineData(true, GameModeType.Default, true)]
    [InlineData(true, GameModeType.Daily, false)]
    [InlineData(true, GameModeType.LiveOps, true)]
    [InlineData(true, GameModeType.Pictavo, false)]
    [InlineData(false, GameModeType.Default, false)]
    public void Only_some_modes_have_lives(bool isLivesMode, GameModeType mode, bool hasLives)
    {
        // The flags are static and shared between tests, so all three are set for each row. With
        // lives on in general, Daily and LiveOps differ only because their own flags do; Pictavo
        // has none either way.
        DevicePrefsManager.IsLivesMode = isLivesMode;
        DevicePrefsManager.IsDcLivesMode = false;
        DevicePrefsManager.IsLoLivesMode = true;
        Assert.Equal(hasLives, GameModeHelper.IsLivesGameMode(mode));
    }
}
