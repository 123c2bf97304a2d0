/*
 * Checks which level the player is offered next on the ladder, on the ladders of the difficulties
 * and in random play. Play returns the address of the level it starts, and Win also finishes that
 * level, so a sequence of results shows the path through the catalogue. The stage starts with the
 * five levels "emhem", of which /2 and /5 are medium and /3 is hard. A restart between two steps
 * builds all progress managers anew, so what follows rests on saved data.
 */
namespace Twinsight.Game.Tests;

public sealed class LadderTests : IDisposable
{
    private readonly ModesStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_won_level_is_not_played_again_but_a_lost_or_left_one_is()
    {
        // The tutorial's level counts as the first step: its win brings the progress to 1, and /1
        // comes next.
        Assert.Equal("/levels/balloon", _stage.Win(GameModeType.Tutorial));
        Assert.Equal(1, _stage.Player.Counter.GetSingle(Counters.MainProgress));
        Assert.Equal("/1", _stage.Play());
        _stage.Modes.QuitGame("back");
        Assert.Equal("/1", _stage.Play());
        _stage.Modes.FinishGame(false);
        Assert.Equal("/1", _stage.Win());
        // Looks ahead without starting a level; the win after the restart must agree with it.
        Assert.Equal("/2", _stage.Modes.GetNextActual()?.Id);
        _stage.Restart();
        Assert.Equal("/2", _stage.Win());
        // Playing the tutorial again doesn't change the place on the ladder.
        _stage.Win(GameModeType.Tutorial);
        Assert.Equal("/3", _stage.Play());
    }

    [Fact]
    public void A_win_is_kept_when_the_game_is_killed()
    {
        _stage.Win(GameModeType.Tutorial);
        _stage.Win();
        // Nothing saves the game between the win and the kill, so winning has to store the
        // progress by itself.
        _stage.KillAndRestart();
        Assert.Equal("/2", _stage.Play());
    }

    [Fact]
    public void A_player_who_left_the_tutorial_gets_it_on_the_ladder_and_misses_no_level()
    {
        _stage.Play(GameModeType.Tutorial);
        _stage.Modes.QuitGame("back");
        // The three wins run one after another as the sequence is read. The tutorial's level comes
        // first because it was left and not won.
        Assert.Equal(["/levels/balloon", "/1", "/2"], Enumerable.Range(0, 3).Select(_ => _stage.Win()));
    }

    [Fact]
    public void A_player_from_before_the_tutorial_existed_keeps_the_place_on_the_ladder()
    {
        // Progress 3 without a completed tutorial means that /1 to /3 are done, so /4 follows. For
        // a player who has won the tutorial the same number would include it.
        _stage.Player.Counter.SetSingle(Counters.MainProgress, 3);
        Assert.Equal("/4", _stage.Play());
        // Playing the tutorial later doesn't change the place either.
        _stage.Win(GameModeType.Tutorial);
        Assert.Equal("/4", _stage.Play());
    }

    [Fact]
    public void The_ladder_ends_until_new_levels_are_added()
    {
        _stage.Win(GameModeType.Tutorial);
        // Uses up all five levels, after which there is no next level.
        for (int i = 1; i <= 5; i++) Assert.Equal($"/{i}", _stage.Win());
        Assert.Null(_stage.Modes.GetNextActual());
        Assert.False(_stage.Ladder.IsDefaultAvailable);
        // The new catalogue keeps the first five levels and appends /6 and /7, so the ladder
        // continues where it had stopped.
        _stage.Load("emhemhe");
        Assert.Equal("/6", _stage.Play());
        // A won random level counts as a step on the ladder too.
        _stage.Win(GameModeType.Random);
        Assert.Equal("/7", _stage.Play());
    }

    [Fact]
    public void Each_difficulty_has_its_own_ladder()
    {
        // The selector is switched on before the restart, so that the managers are built with it.
        DevicePrefsManager.IsAbDifficultSelector = true;
        _stage.Restart();
        Assert.Equal("/2", _stage.Play(difficulty: DifficultySelectorState.Medium));
        // Winning the only hard level leaves the medium ladder at /2, where it was.
        Assert.Equal("/3", _stage.Win(difficulty: DifficultySelectorState.Hard));
        Assert.Equal("/2", _stage.Win(difficulty: DifficultySelectorState.Medium));
        Assert.Equal("/5", _stage.Modes.GetNextActual()?.Id);
        _stage.Restart();
        Assert.Equal("/5", _stage.Win(difficulty: DifficultySelectorState.Medium));
        // Both medium levels are won, so nothing can be played there. The ladders as a whole still
        // count as available, because easy levels remain.
        Assert.Null(_stage.Play(difficulty: DifficultySelectorState.Medium));
        Assert.Equal((2, 1, true), (_stage.Player.Counter.GetSingle(Counters.MediumCompleteLevels),
            _stage.Player.Counter.GetSingle(Counters.HardCompleteLevels), _stage.Difficulties.IsDefaultAvailable));
    }

    [Fact]
    public void The_offered_level_of_a_difficulty_stays_when_new_levels_are_added_before_it()
    {
        DevicePrefsManager.IsAbDifficultSelector = true;
        _stage.Restart();
        Assert.Equal("/2", _stage.Play(difficulty: DifficultySelectorState.Medium));
        _stage.Modes.QuitGame("back");
        // With "mmhem" /1 is medium too and stands before /2. The level offered earlier still
        // comes first, and /1 follows instead of being passed over.
        _stage.Load("mmhem");
        Assert.Equal(["/2", "/1"], Enumerable.Range(0, 2).Select(_ => _stage.Win(difficulty: DifficultySelectorState.Medium)));
    }

    [Fact]
    public void Random_play_repeats_a_level_only_after_all_others()
    {
        var first = _stage.Play(GameModeType.Random);
        _stage.Modes.QuitGame("back");
        _stage.Restart();
        // A random level that was left is offered again, even after a restart.
        Assert.Equal(first, _stage.Play(GameModeType.Random));
        for (int round = 0; round < 2; round++)
        {
            // The order within a round is random, so the addresses are sorted: five wins must
            // cover each level once.
            Assert.Equal(["/1", "/2", "/3", "/4", "/5"], Enumerable.Range(0, 5).Select(_ => _stage.Win(GameModeType.Random)).Order());
            // The cycle number is still 0 after the first five wins and becomes 1 in the second
            // round, while the count of finished rounds is already one ahead.
            Assert.Equal((round, round + 1), (_stage.Player.Data.GetInt("RandomGame.CycleNumber."), _stage.Modes.LevelFinishedCount));
        }
    }

    [Fact]
    public void A_random_level_that_is_missing_or_has_another_difficulty_is_replaced()
    {
        // Stores an address that the catalogue lacks, so any of its levels may take its place.
        _stage.Player.Data.SetString("RandomGame.Actual.0", "/gone");
        Assert.Contains(_stage.Play(GameModeType.Random), _stage.Content.TwsLevels!.levels!.Select(l => l.Id)); // the stage has a ladder
        // Only /3 is hard, so the result is certain, and it replaces the stored address. Asking
        // for an easy level then has to replace it again.
        Assert.Equal("/3", _stage.Play(GameModeType.Random, DifficultySelectorState.Hard));
        Assert.Equal("/3", _stage.Player.Data.GetString("RandomGame.Actual.0"));
        Assert.NotEqual("/3", _stage.Play(GameModeType.Random, DifficultySelectorState.Easy));
    }
}
