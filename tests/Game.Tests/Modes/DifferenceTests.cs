/*
 * Checks how many differences a level asks for and which images stay visible. A test writes
 * configuration values or A/B groups, starts a level with Play, passes the number of images to
 * SetObjToFind and reads ObjToFind. Where the choice matters, Show then lets the mode pick among
 * named images. The order counts: Play selects the mode and level that the later calls rely on,
 * and changed groups need a restart first.
 */
using static Twinsight.Game.AbTests;

namespace Twinsight.Game.Tests;

/// <summary>Tests how many differences the player has to find in a level, and which.</summary>
public sealed class DifferenceTests : IDisposable
{
    private readonly ModesStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// At place 1, second_level_diff_count=7 beats game_diffcount=12; at place 2 it no longer
    /// applies and game_skip2_diffcount gives 9. That value is ignored at places 0 and 1, which ask
    /// for 10, and game_diffcount=11 beats it at place 2. Six images limit 11 to 6, and the values
    /// -1 and 0 leave the usual 10.
    /// </summary>
    [Theory]
    // The place on the ladder, the number of differences in the level, the expected number to find, and the configuration.
    [InlineData(1, 12, 7, "second_level_diff_count=7 game_diffcount=12")]
    [InlineData(2, 12, 9, "second_level_diff_count=7 game_skip2_diffcount=9")]
    [InlineData(1, 12, 10, "game_skip2_diffcount=9")]
    [InlineData(0, 12, 10, "game_skip2_diffcount=9")]
    [InlineData(2, 12, 11, "game_diffcount=11 game_skip2_diffcount=9")]
    [InlineData(2, 6, 6, "game_diffcount=11")]
    [InlineData(2, 12, 10, "game_diffcount=-1 game_skip2_diffcount=0")]
    public void The_configuration_sets_the_number_of_differences_on_the_ladder(int place, int images, int asked, string configuration)
    {
        foreach (string[] entry in configuration.Split(' ').Select(e => e.Split('='))) _stage.Player.Data.SetInt(entry[0], int.Parse(entry[1]));
        _stage.Player.Counter.SetSingle(Counters.MainProgress, place);
        // Marks the tutorial as completed; otherwise a player at place 0 would get the tutorial's
        // level from the ladder.
        _stage.Player.Counter.SetSingle(Counters.TutorialLevelCompleteCount, 1);
        _stage.Play();
        _stage.Modes.SetObjToFind(images);
        Assert.Equal(asked, _stage.Modes.ObjToFind);
    }

    /// <summary>
    /// With the groups "3,4,5" and the test switched on, 12 differences are asked, which is 3 + 4 +
    /// 5. Without groups, or with the test off, it is 8. The 15 images passed below are enough for
    /// either.
    /// </summary>
    [Theory]
    [InlineData(null, ab_dynamicdiff.ab_dynamicdiff_1, 8)]
    [InlineData("3,4,5", ab_dynamicdiff.ab_dynamicdiff_1, 12)]
    [InlineData("3,4,5", ab_dynamicdiff.ab_dynamicdiff_off, 8)]
    public void The_catalogue_can_set_another_number_of_differences(string? groups, ab_dynamicdiff test, int asked)
    {
        // The group is set before the restart, which applies it, and the level is changed after
        // it, because a restart builds a new catalogue.
        _stage.Groups[nameof(ab_dynamicdiff)] = test.ToString();
        _stage.Restart();
        var level = _stage.Content.TwsLevels!.levels![0]; // the stage has a ladder
        (level.o, level.g) = (8, groups);
        _stage.Play();
        _stage.Modes.SetObjToFind(15);
        Assert.Equal(asked, _stage.Modes.ObjToFind);
    }

    [Fact]
    public void The_number_of_differences_in_the_tutorial_depends_on_A_B_tests_and_the_first_installed_version()
    {
        // The settings pile up from here on, so each line shows that the newest one outranks those
        // before it, down to tutor_diffcount, which beats the version and both tests.
        Assert.Equal(12, Ask());
        _stage.Player.Data.SetString("FirstInstallVersion", "2.6.0");
        Assert.Equal(10, Ask());
        _stage.Groups[nameof(ab_newcore)] = nameof(ab_newcore.ab_newcore_on);
        Assert.Equal(15, Ask());
        _stage.Groups[nameof(ab_diffcount3)] = nameof(ab_diffcount3.ab_diffcount3_12);
        Assert.Equal(12, Ask());
        _stage.Player.Data.SetInt("tutor_diffcount", 5);
        Assert.Equal(5, Ask());

        int Ask()
        {
            // Restarts each time, so that groups changed since the last call take effect. The 20
            // images exceed each expected number and never limit the result.
            _stage.Restart();
            _stage.Play(GameModeType.Tutorial);
            _stage.Modes.SetObjToFind(20);
            return _stage.Modes.ObjToFind;
        }
    }

    [Fact]
    public void Only_differences_that_can_be_tapped_count()
    {
        // The premium mode plays the level chosen here, so the choice comes before Play.
        _stage.Premium.SetCurrentLevel(_stage.Premium.First);
        _stage.Play(GameModeType.Premium);
        // Two of the layout's five pieces are on a layer that both pictures show.
        _stage.Modes.SetObjToFind(5);
        // Five images were announced but only three can be tapped; choosing among them lowers the
        // number to find from 5 to 3.
        Assert.Equal(["cat", "cup", "hat"], Show("cat", "cup", "hat"));
        Assert.Equal(3, _stage.Modes.ObjToFind);
    }

    [Fact]
    public void The_tutorial_shows_the_first_differences_of_its_settings_and_the_ladder_those_with_the_lowest_numbers()
    {
        // The names are shuffled on purpose. The tutorial follows the order of its settings and
        // takes stork_2 and toy_4 after star_1; the ladder goes by the number at the end and takes
        // 1, 2 and 3, hence roof_3 instead of toy_4.
        string[] names = ["rug_11", "toy_4", "star_1", "goose_5", "stork_2", "roof_3"];
        _stage.Player.Data.SetInt("tutor_diffcount", 3);
        _stage.Play(GameModeType.Tutorial);
        _stage.Modes.SetObjToFind(names.Length);
        Assert.Equal(["star_1", "stork_2", "toy_4"], Show(names));

        _stage.Player.Data.SetInt("game_diffcount", 3);
        _stage.Play(); // the same level, as the first of the ladder
        _stage.Modes.SetObjToFind(names.Length);
        Assert.Equal(["roof_3", "star_1", "stork_2"], Show(names));
    }

    [Fact]
    public void A_level_in_progress_shows_the_same_differences_again()
    {
        string[] names = ["cat", "cup", "hat", "key", "map", "owl", "sun", "toy"];
        _stage.Player.Data.SetInt("level_progress_enabled", 1);
        _stage.Player.Data.SetInt("game_diffcount", 4);
        // Winning the tutorial first makes the ladder continue with a level of its own.
        _stage.Win(GameModeType.Tutorial);
        _stage.Restart();
        _stage.Play();
        _stage.Modes.SetObjToFind(names.Length);
        var shown = Show(names);
        Assert.Equal(4, shown.Count);
        var level = _stage.Modes.Actual!; // Play has set the level
        // Records the begun level by hand, since the stage has no scene in which it is played. The
        // found difference, shown[2], matters at the end of the test.
        _stage.Begun.Service.SetLevel(level, 4, shown, GameModeType.Default);
        _stage.Begun.Service.FindNewObject(shown[2]);
        _stage.Begun.Service.QuitLevel();
        // A single match could be chance; five restarts in a row have to bring back the same four
        // names.
        for (int start = 0; start < 5; start++)
        {
            _stage.Restart();
            _stage.Play();
            _stage.Modes.SetObjToFind(names.Length);
            Assert.Equal(shown, Show(names));
        }
        // When fewer differences are needed, those already found stay among them.
        _stage.Player.Data.SetInt("game_diffcount", 1);
        _stage.Modes.SetObjToFind(names.Length);
        Assert.Equal([shown[2]], Show(names));
    }

    /// <summary>Lets the mode choose from differences with these names and returns the shown ones in alphabetical order.</summary>
    private List<string> Show(params string[] names)
    {
        // ToList is needed: a lazy sequence would create new nodes when it is read again below,
        // and the mode's choice would be lost.
        var images = names.Select(name => new Node(name).Add(new Sprite())).ToList();
        _stage.Modes.SelectDifForShow(images);
        // The mode reports its choice only through the nodes, by leaving the chosen ones active.
        return [.. images.Where(image => image.Node.Active).Select(image => image.Node.Name).Order()];
    }
}
