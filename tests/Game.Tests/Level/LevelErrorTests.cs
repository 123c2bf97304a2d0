/*
 * Checks, per game mode, whether a failed level is explained in the menu or passed over silently.
 * The answer depends on the mode, the kind of error and whether the files were damaged: a missing
 * file is told in Replay but not in Random.
 */
using static Twinsight.Game.GameModeType;
using static Twinsight.Game.WebRequestErrorType;

namespace Twinsight.Game.Tests;

public sealed class LevelErrorTests
{
    [Theory]
    [InlineData(Default, TimeoutError, false, true)]
    [InlineData(Default, NoInternet, false, true)]
    [InlineData(Default, Other, false, false)]
    [InlineData(Default, FileNotFound, false, false)]
    [InlineData(Replay, Other, true, true)]
    [InlineData(Replay, FileNotFound, false, true)]
    [InlineData(GameModeType.Random, Other, false, true)]
    [InlineData(GameModeType.Random, FileNotFound, false, false)]
    [InlineData(Tutorial, Other, true, false)]
    [InlineData(Daily, FileNotFound, false, true)]
    [InlineData(Premium, Other, true, true)]
    public void A_level_that_cannot_be_played_is_skipped_or_reported_in_the_menu(GameModeType mode, WebRequestErrorType type, bool isDamaged, bool isTold)
    {
        using var stage = new ModesStage();
        // ShowsErrorInMenu belongs to the current mode, so the mode must be set first.
        stage.Modes.SetPlayMode(mode);
        Assert.Equal(isTold, stage.Modes.Current.ShowsErrorInMenu(type, isDamaged));
    }
}
