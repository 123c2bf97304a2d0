/*
 * Tests the three daily goals and the secret level they unlock, against files that the constructor
 * puts into the stage's server. A typical test calls Begin to reach the menu, WinLevel to fill the
 * goals, and PlaySecretLevel to open the reward. Card, CanPlay, Played and StoredLevels read the
 * running game or its folder at each use, so they stay valid across restarts. What a test changes
 * in the menu or the configuration has to be set before Begin, while the server, the network and
 * the screen may change later.
 */
using System.Text;
using Twinsight.DailyChallenge;
using Twinsight.TodaysGoals;

namespace Twinsight.Game.Tests.Features;

/// <summary>Tests today's goals. In these tests, one ladder level won without a hint completes all three goals.</summary>
public sealed class TodaysGoalsTests : IDisposable
{
    private readonly GameStage _stage = new();

    public TodaysGoalsTests()
    {
        var files = _stage.Server.Files;
        // The first answer names the base address for the packages. The relative "/balance.qvr"
        // below is thus requested as "/cdn/balance.qvr", the key under which the package is
        // stored.
        files["/goals/api/v1/coord"] = Bytes("""{"success":true,"content":{"cdn":["http://goals.example/cdn"]},"errors":[]}""");
        files["/goals/api/v1/tdg-balance"] = Bytes("""{"url":"/balance.qvr","updated_at":"1"}""");
        files["/goals/api/v1/tdg-content"] = Bytes("""{"content":[{"sequence":1,"url":"/pack.qvr","updated_at":"1"}],"max_sequence":1}""");
        // Each goal needs one level and the default segment asks for no activity, so a single win
        // is enough. The sequence repeats the three goals 31 times, 93 entries in all, so that
        // every day has the same three. The limits in the settings are 0, which lets a new player
        // take part at once.
        files["/cdn/balance.qvr"] = Pack(
            ("Balance", """{"Segments":[{"Tasks":{"tg_any_lvls":1,"tg_regular_lvls":1,"tg_lvls_nohints":1},"IsDefault":true,"MinActivity":0}]}"""),
            ("Sequence", $$"""{"Tasks":[{{string.Join(',', Enumerable.Repeat("""{"Id":"tg_any_lvls"},{"Id":"tg_regular_lvls"},{"Id":"tg_lvls_nohints"}""", 31))}}]}"""),
            ("Settings", """{"Content":{"tdg_min_levels":"0","tdg_min_days":"0","tdg_allotted_time":"24","tdg_start_time":"0"}}"""));
        // The order matters: the first day plays "/tdg/1/1" and the next day "/tdg/1/2". Each
        // listed address also needs a level, which the loop below adds.
        files["/cdn/pack.qvr"] = Pack(("Content", """{"Content":["/tdg/1/1","/tdg/1/2","/tdg/1/3"]}"""));
        for (int i = 1; i <= 3; i++) SmallLevels.Add(_stage.Server, $"/tdg/1/{i}");
    }

    /// <summary>The view of the goals: a card in the menu or a tile on the result screen.</summary>
    private ITodaysGoalsView? Card => _stage.All<TodaysGoalsWidgetView>().OfType<ITodaysGoalsView>().Concat(_stage.All<TodaysGoalsTile>()).SingleOrDefault();

    /// <summary>
    /// False without a card or while its button is hidden. A tile that still has steps to show
    /// blocks the button too, while a button without a tile passes, because null doesn't match the
    /// pattern.
    /// </summary>
    private bool CanPlay => Card?.Button is { Node.ActiveInTree: true } button && button.Node.Get<Tile>() is not { HasSteps: true };

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_won_level_unlocks_the_secret_level_which_can_be_played_once_a_day()
    {
        Begin();
        // One "0/1" for each of the three goals, so nothing has been counted before the first win.
        Assert.Equal(3, Card?.Node.AllBelow<Text>().Count(static text => text.Content == "0/1"));
        Assert.False(CanPlay);
        WinLevel();
        Assert.True(CanPlay);
        PlaySecretLevel();
        Assert.Equal((GameModeType.TodaysGoals, "/tdg/1/1"), Played);
        _stage.Win();
        Assert.Equal("WinScreenTodaysGoals", _stage.Screen);
        _stage.Game.StepSeconds(5);
        // The button leads to the menu, because there is only one secret level a day.
        Assert.Equal("Menu", _stage.Game.Find("Buttons/Next").GetBelow<Text>()?.Content);
        Assert.Contains("Completed", Card?.Node.AllBelow<Text>().Select(static text => text.Content) ?? []);
        // Starts again on the same day: the card has to stay, but the level must not be offered a
        // second time.
        _stage.Start();
        Assert.True(Card?.Node.ActiveInTree);
        Assert.False(CanPlay);

        _stage.Start(TimeSpan.FromDays(1));
        _stage.Game.StepSeconds(3);
        // The played 1.zip is gone and the level of the second day has been fetched ahead, before
        // its goals are reached.
        Assert.Equal(["2.zip"], StoredLevels);
        WinLevel();
        PlaySecretLevel();
        Assert.Equal((GameModeType.TodaysGoals, "/tdg/1/2"), Played);
    }

    [Fact]
    public void A_level_won_with_a_hint_does_not_reach_the_goal_to_win_without_one()
    {
        Begin();
        // Skip the first levels, in which the hint button appears late.
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 3);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Hint, 1);
        _stage.OpenLevel();
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Get<GameController>().HasActiveHint);
        _stage.Win();
        _stage.Game.StepSeconds(8);
        // The win counts for two of the goals, but the one without hints is still open. The next
        // win, made without a hint, completes it.
        Assert.False(CanPlay);
        WinLevel();
        Assert.True(CanPlay);
    }

    [Fact]
    public void Levels_won_while_the_goals_wait_for_an_event_count_for_them()
    {
        // The first start opens the tutorial. The slowness is set before the second one, so the
        // requests for the event are held while the menu opens.
        _stage.Start();
        (_stage.Server.SlowFolder, _stage.Server.IsSlow) = ("/liveops", true);
        _stage.Start();
        // No card yet, so the win that follows has to be counted without a view of the goals.
        Assert.Null(Card);
        WinLevel();
        _stage.Game.StepSeconds(10);
        _stage.Game.Tap("Buttons/Menu");
        _stage.Game.StepSeconds(3);
        Assert.True(CanPlay);
    }

    [Theory]
    [InlineData("tg_any_lvls", 7, true)]
    [InlineData("tg_lvls_nohints", 8, false)]
    [InlineData("tg_dc_lvls", 4, false)]
    [InlineData("tg_regular_lvls", 1, false)]
    public void After_the_last_level_those_of_the_daily_challenge_and_the_event_count_together(string goal, int count, bool isAvailable)
    {
        _stage.Start();
        var (levels, counter) = (_stage.Get<LevelsContent>(), _stage.Get<EventsCounter>());
        // Puts the player at the end of the ladder, so that no regular level is left and even a
        // goal of one is unavailable.
        counter.SetSingle(Counters.MainProgress, levels.LadderLength);
        // The delegates supply 3 levels of the daily challenge and 4 of the event. Together they
        // allow a goal of 7 but not of 8, and a goal of 4 for the daily challenge alone exceeds
        // its 3.
        Assert.Equal(isAvailable, new TodaysGoalsChecker(levels, counter, static () => 3, static () => 4).IsGoalAvailable(goal, count));
    }

    /// <summary>The player doesn't have to wait for the animation of the goals.</summary>
    [Fact]
    public void After_a_win_the_buttons_work_while_the_goals_are_still_filled_step_by_step()
    {
        Begin();
        _stage.OpenLevel();
        _stage.Win();
        // Stops at the first frame in which the buttons react, so that the next lines see the
        // goals still moving.
        _stage.Game.StepUntil(() => _stage.Game.Find("Buttons").GetOrAdd<Group>().Interactable);
        Assert.True(Card?.IsMoving);
        Assert.False(CanPlay);
        _stage.Game.StepSeconds(5);
        Assert.True(CanPlay);
    }

    [Fact]
    public void In_portrait_the_classic_menu_has_the_goals_at_the_bottom()
    {
        // Set before Begin, because the menu is built during the start. The resize comes after it,
        // so the open menu has to adapt to portrait.
        _stage.Menu = "classic";
        Begin();
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Game.StepSeconds(1);
        var (card, button) = (PlaceOf(Card!.Node), PlaceOf(_stage.All<LevelButton>().Single().Node)); // Begin has waited for the card
        // On a screen 768 wide, the card may leave between 1 and 60 on either side: its left edge
        // lies in 1 to 60, its right edge in 708 to 767.
        Assert.InRange(card.Low.X, 1, 60);
        Assert.InRange(card.High.X, 768 - 60, 767);
        Assert.InRange(card.Low.Y, 1, 200);
        // Y grows upwards here, so the card's upper edge has to stay under the button's lower
        // edge.
        Assert.True(card.High.Y < button.Low.Y, "The card covers the play button.");

        static (Vector2 Low, Vector2 High) PlaceOf(Node node) => (node.ToScreen(node.Rect.Min), node.ToScreen(node.Rect.Max));
    }

    [Fact]
    public void A_secret_level_can_be_continued_after_the_game_was_killed()
    {
        Begin();
        WinLevel();
        PlaySecretLevel();
        // One found difference puts the level in progress. The second after it passes before the
        // game is killed.
        _stage.TapDifference();
        _stage.Game.StepSeconds(1);
        _stage.Kill();
        _stage.Start();
        Assert.Equal(_stage.Get<LocalizationController>().GetValueByKey("um_tg_continue"), Card?.Button?.Node.GetBelow<Text>()?.Content);
        _stage.Game.StepSeconds(3);
        // The started level keeps its archive, and the next one is stored beside it.
        Assert.Equal(["1.zip", "2.zip"], StoredLevels);
    }

    [Fact]
    public void The_won_picture_still_flies_back_to_the_menu_when_goals_are_shown()
    {
        Begin();
        WinLevel();
        _stage.Game.Tap("Buttons/Menu");
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        // Short on purpose: the print exists only while it flies, so a longer wait could miss it.
        _stage.Game.StepSeconds(0.3);
        Assert.NotNull(FlyingPrint.Current);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void In_portrait_the_next_button_is_visible_beside_the_goals(bool isHurried)
    {
        Begin();
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.OpenLevel();
        _stage.Win();
        _stage.Game.StepSeconds(1);
        // A tap in the middle of the screen while the goals are being filled, as an impatient
        // player would do it.
        if (isHurried) _stage.Game.TapAt(_stage.Game.App.Screen.Size / 2);
        _stage.Game.StepSeconds(8);
        // The tap itself is the check, since no assertion follows.
        _stage.Game.Tap("Buttons/Next");
    }

    [Fact]
    public void With_the_goals_turned_off_nothing_is_requested_for_them()
    {
        // Has to precede the first start, or requests for the goals would already be in the list
        // that is checked at the end.
        _stage.Config["tdg_enabled"] = 0;
        Begin();
        Assert.Null(Card);
        WinLevel();
        Assert.Null(Card);
        Assert.DoesNotContain(_stage.Server.Requests, path => path.StartsWith("/goals", StringComparison.Ordinal));
    }

    [Fact]
    public void Without_a_network_a_secret_level_can_be_played_only_if_it_is_downloaded()
    {
        Begin();
        WinLevel();
        // The connection is cut after the win, when the archive has already been stored. The copy
        // read below can then be put back to stand for a finished download.
        _stage.Game.App.Http.ReachabilityOverride = Reachability.None;
        string archive = Path.Combine(_stage.Game.App.Files.DataFolder, "tdg/1/1.zip");
        byte[] content = File.ReadAllBytes(archive);
        File.Delete(archive);
        // Not PlaySecretLevel, which would wait for a level that can't open here.
        PressPlay();
        Assert.Equal("TodaysGoalsAlert", QuorUi.TopControllerScreenId);
        Assert.Contains("""tdg_no_content {"reason":"no_internet","is_silent":false}""", _stage.Events);
        _stage.Press(_stage.All<AlertPopupView>().Single().Main);
        _stage.Game.StepSeconds(1);

        File.WriteAllBytes(archive, content);
        PlaySecretLevel();
        Assert.Equal((GameModeType.TodaysGoals, "/tdg/1/1"), Played);
    }

    [Fact]
    public void A_secret_level_that_cannot_be_downloaded_leads_back_to_the_menu()
    {
        Begin();
        WinLevel();
        // Removes the local archive and, in the next line, the server's file. The network stays
        // on, so the download is tried and fails, unlike in the test above.
        File.Delete(Path.Combine(_stage.Game.App.Files.DataFolder, "tdg/1/1.zip"));
        _stage.Server.Files.Remove("/tdg/1/1.zip");
        PressPlay();
        _stage.Game.StepUntil(() => _stage.Screen == "Alert");
        _stage.Game.StepSeconds(1);
        _stage.Press(_stage.All<AlertPopupView>().Single().Main);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
    }

    [Fact]
    public void A_player_who_leaves_gets_a_notification_about_the_goals()
    {
        Begin();
        // Losing the focus is the moment at which the notification is written to the preferences.
        _stage.Game.App.SetFocus(false);
        Assert.Contains(_stage.Get<LocalizationController>().GetValueByKey("um_tg_push_goals_title"),
            _stage.Game.App.Preferences.GetText("device.notifications"));
    }

    /// <summary>
    /// Sorted, because Directory.GetFiles promises no order and the tests compare the names as a
    /// sequence.
    /// </summary>
    private IEnumerable<string?> StoredLevels => Directory.GetFiles(Path.Combine(_stage.Game.App.Files.DataFolder, "tdg/1")).Select(Path.GetFileName).Order();

    /// <summary>
    /// The address is null when no level is chosen, so a comparison fails with a readable message
    /// instead of an exception.
    /// </summary>
    private (GameModeType, string?) Played => (_stage.Get<GameModeController>().Mode, _stage.Get<GameModeController>().Actual?.ContentUrl);

    /// <summary>Starts the game twice, because the first start of a new player opens the tutorial and not the menu.</summary>
    private void Begin()
    {
        _stage.Start();
        _stage.Start();
        // Leaves time for the packages and the first secret level to be loaded before a test looks
        // at the card.
        _stage.Game.StepSeconds(3);
    }

    private void WinLevel()
    {
        _stage.OpenLevel();
        _stage.Win();
        // The goals on the result screen are filled step by step, and CanPlay stays false until
        // that is over.
        _stage.Game.StepSeconds(8);
    }

    private void PressPlay() => _stage.Press(Card?.Button ?? throw new InvalidOperationException("There is no button for the secret level."));

    private void PlaySecretLevel()
    {
        PressPlay();
        // The screen alone is not enough: the level also needs its image statuses and initialised
        // pictures before it can be tapped. The pattern also covers the time when there is no
        // controller yet.
        _stage.Game.StepUntil(() => ProjectContext.GetInstance<GameController>() is { ImageStatuses.Count: > 0 } level && _stage.Screen == "GameScreen"
            && level.GameWindow.GameImagesController.IsInit);
        _stage.Game.StepSeconds(1);
    }

    private static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text);

    private static byte[] Pack(params (string Name, string Text)[] documents)
    {
        var package = new QVRPackageWriter(compress: true);
        // Each pass of the loop has its own text variable, so the delegate returns the right
        // document even if the writer calls it later.
        foreach (var (name, text) in documents) package.AddResource(name, () => Bytes(text));
        return package.ToArray();
    }
}
