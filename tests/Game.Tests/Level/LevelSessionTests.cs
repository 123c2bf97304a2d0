/*
 * Plays through the ways into and out of a level: missing, damaged or slow downloads, leaving
 * early, winning and losing. Most tests start with StartWithLadder, and those about downloads then
 * Forget a level, so that it must come from the stage's own server. They change what that server
 * holds or how it answers, request a level, step the game until a state is reached, and check the
 * scene, window or events.
 */
using System.IO.Compression;

namespace Twinsight.Game.Tests;

/// <summary>Tests entering and leaving a level in the whole game.</summary>
public sealed class LevelSessionTests : IDisposable
{
    /// <summary>
    /// These are content addresses; the server keeps the archive under the same address with ".zip"
    /// added.
    /// </summary>
    private const string First = "/levels/level1", Premium = "/levels/premium1";

    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_level_that_does_not_exist_is_skipped()
    {
        StartWithLadder();
        Forget(First);
        // With the copy on disk deleted and the archive gone, level1 can't be had from anywhere,
        // and the game moves on to level2.
        _stage.Server.Files.Remove(First + ".zip");
        _stage.OpenLevel();
        Assert.Equal("/levels/level2", _stage.Get<GameModeController>().Actual?.ContentUrl);
    }

    [Fact]
    public void Without_a_network_the_player_returns_to_the_menu_and_keeps_the_same_next_level()
    {
        StartWithLadder();
        Forget(First);
        _stage.Server.Failure = new HttpRequestException(HttpRequestError.ConnectionError, "There is no network.");
        // OpenLevel would wait for a playable level, which never comes here, so the level is only
        // requested.
        Play(GameModeType.Default);
        _stage.Game.StepUntil(() => IsInMenu);
        _stage.Server.Failure = null;
        _stage.OpenLevel();
        Assert.Equal(First, _stage.Get<GameModeController>().Actual?.ContentUrl);
    }

    [Fact]
    public void A_level_with_a_damaged_picture_is_downloaded_again_next_time()
    {
        StartWithLadder();
        Forget(Premium);
        var whole = _stage.Server.Files[Premium + ".zip"];
        _stage.Server.Files[Premium + ".zip"] = Damage(whole);
        var level = _stage.Get<LevelsContent>().PremiumLevels?.levels?.Find(l => l.ContentUrl == Premium);
        _stage.Get<PremiumProgressManager>().SetCurrentLevel(level);
        Play(GameModeType.Premium);
        _stage.Game.StepUntil(() => IsInMenu);
        // The level is not forgotten again here: the game itself must drop the damaged copy and
        // fetch the whole one. The 12 images show that it did.
        _stage.Server.Files[Premium + ".zip"] = whole;
        _stage.OpenLevel(GameModeType.Premium);
        Assert.Equal(12, _stage.Get<GameController>().SceneImages.Count);
    }

    /// <summary>
    /// A missing daily level has an alert of its own; a damaged one gets the general alert, like
    /// the other modes.
    /// </summary>
    [Theory]
    [InlineData(GameModeType.Premium, false, "something_wrong")]
    [InlineData(GameModeType.Premium, true, "something_wrong")]
    [InlineData(GameModeType.Replay, false, "something_wrong")]
    [InlineData(GameModeType.Replay, true, "something_wrong")]
    [InlineData(GameModeType.Daily, false, "daily_missing")]
    [InlineData(GameModeType.Daily, true, "something_wrong")]
    public void A_player_whose_chosen_level_cannot_be_loaded_sees_the_reason(GameModeType mode, bool isDamaged, string alert)
    {
        StartWithLadder();
        var level = mode == GameModeType.Premium ? _stage.Get<LevelsContent>().PremiumLevels!.levels![0]
            : mode == GameModeType.Replay ? _stage.Get<LevelsContent>().TwsLevels!.levels![1]
            : _stage.Get<DailyProgressManager>().GetLevel(DateHelper.Now, 0)!;
        // Each mode takes its level from its own manager, so the level is given to all three and
        // the played mode finds it.
        _stage.Get<PremiumProgressManager>().SetCurrentLevel(level);
        _stage.Get<ReplayProgressManager>().SetCurrentLevel(level);
        _stage.Get<DailyProgressManager>().Actual = level;
        Forget(level.ContentUrl);
        string archive = level.ContentUrl + ".zip";
        if (isDamaged) _stage.Server.Files[archive] = Damage(_stage.Server.Files[archive]);
        else _stage.Server.Files.Remove(archive);
        Play(mode);
        _stage.Game.StepUntil(() => _stage.All<AlertPopupView>().Count > 0);
        _stage.Game.StepSeconds(1);
        Assert.Contains(_stage.Events, line => line.Contains(alert));
        // A level that failed to load must not count as completed.
        Assert.Equal(0, _stage.Get<EventsCounter>().GetSingle(GameMode.Of(mode).CompleteCounter));
    }

    [Fact]
    public void A_player_who_has_left_a_level_that_fails_to_load_stays_in_the_menu()
    {
        StartWithLadder();
        Forget(First);
        _stage.Server.IsSlow = true;
        Play(GameModeType.Default);
        _stage.Game.StepUntil(() => _stage.Server.WaitingCount > 0);
        // The file is removed while its request is still waiting, so the answer is a failure. A
        // missing level in this mode is normally skipped in favour of the next, which must not
        // pull the player out of the menu again.
        _stage.Server.Files.Remove(First + ".zip");
        _stage.Server.AnswerNext();
        _stage.Game.Step(3);
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(3);
        Assert.True(IsInMenu);
    }

    [Fact]
    public void Leaving_while_a_level_loads_closes_the_loading_screen_for_good()
    {
        StartWithLadder();
        Forget(First);
        _stage.Server.IsSlow = true;
        Play(GameModeType.Default);
        // Waits for both the loading screen and an open request, so that Escape arrives in the
        // middle of the download.
        _stage.Game.StepUntil(() => _stage.Screen == "LoadLevel" && _stage.Server.WaitingCount > 0);
        _stage.Game.Type(Key.Escape);
        _stage.Game.Step(3);
        var left = _stage.Game.App.Scenes.Active;
        Assert.Equal(nameof(Scenes.Game), left.Name);
        // Hidden objects are searched too, because a loading screen that is merely inactive could
        // still come back. The check runs while the Game scene is still active, before the menu
        // replaces it.
        Assert.Empty(left.Root.AllBelow<LoadLevelView>(inactive: true));
    }

    [Fact]
    public void Leaving_while_a_level_loads_ends_the_level()
    {
        StartWithLadder();
        // On a fast computer the level would open before the player can leave.
        _stage.Game.IsSlow = true;
        var modes = _stage.Get<GameModeController>();
        Play(GameModeType.Default);
        _stage.Game.StepUntil(() => modes.IsPlayingLevel);
        Assert.Equal("LoadLevel", _stage.Screen);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => IsInMenu);
        Assert.False(modes.IsPlayingLevel);
        // The next start must not report the level as interrupted.
        _stage.Start();
        // The last quit event must still carry the reason "back" after the second start; an
        // interruption reported by that start would come later and take its place.
        Assert.Contains("\"reason\":\"back\"", _stage.Events.Last(static e => e.StartsWith("g_game_quit", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_long_absence_during_the_celebration_of_a_win_still_leads_to_the_result()
    {
        StartWithLadder();
        _stage.OpenLevel();
        var modes = _stage.Get<GameModeController>();
        while (modes.FindedObj < modes.ObjToFind) _stage.TapDifference(wait: 0.05);
        // The short waits between the taps leave the game just after the last find, with the
        // result not yet open, so the absence falls into the celebration.
        Assert.Equal("GameScreen", _stage.Screen);
        _stage.Game.StayInBackground(2000);
        _stage.Game.StepUntil(() => _stage.Screen != "GameScreen");
        Assert.Single(_stage.All<WinPage>());
    }

    [Fact]
    public void The_third_miss_opens_the_offer_of_a_second_chance()
    {
        StartWithLadder();
        _stage.OpenLevel();
        // The player gets coins before the three misses, so the offer appears to someone who owns
        // some.
        _stage.Get<MerchantInventory>().Give(ProductsHelper.Coins, 20);
        for (int i = 0; i < 3; i++) _stage.TapNothing();
        _stage.Game.StepSeconds(3);
        Assert.Equal("CoinsRewarded", _stage.Screen);
    }

    /// <summary>
    /// The active scene alone is not enough: a window must be open as well, since the scene may be
    /// active before its first window shows.
    /// </summary>
    private bool IsInMenu => App.Current.Scenes.Active.Name == nameof(Scenes.Menu) && _stage.Screen.Length > 0;

    /// <summary>Starts the game for a player who has completed the tutorial.</summary>
    private void StartWithLadder()
    {
        // The first start leads a new player into the tutorial. The counters are set in the
        // running game, and the second start then treats the tutorial as completed.
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 1);
        _stage.Get<EventsCounter>().SetSingle(Counters.TutorialLevelCompleteCount, 1);
        _stage.Start();
    }

    /// <summary>Deletes a preloaded level from the disk.</summary>
    private void Forget(string url) => _stage.Get<PreloadController>().DeleteLevelContent(new Level(url, false, 1), true);

    /// <summary>
    /// Only makes the request and does not wait for a playable level, so tests can use it where
    /// loading fails or is interrupted.
    /// </summary>
    private void Play(GameModeType mode) => _stage.Get<GameModeController>().PlayRequest(mode, GameStartSource.Library, DifficultySelectorState.None);

    /// <summary>
    /// Returns a copy of the archive that is still a valid zip but holds text in place of one
    /// picture. The given array stays as it was, so a test can put it back on the server later. The
    /// stage is told to expect the exception that this causes.
    /// </summary>
    private byte[] Damage(byte[] archive)
    {
        _stage.Expect(nameof(DamagedLevelException));
        // The stream starts empty and is filled by writing, because a MemoryStream built over the
        // array could not grow.
        using var stream = new MemoryStream();
        stream.Write(archive);
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Update, leaveOpen: true))
        {
            // The old entry goes first, as CreateEntry would otherwise add a second one with the
            // same name.
            zip.GetEntry("images/a0.png")?.Delete();
            using var picture = zip.CreateEntry("images/a0.png").Open();
            picture.Write("no picture"u8);
        }
        // In update mode the archive is written when it is disposed, so the bytes may be taken
        // only after the using block.
        return stream.ToArray();
    }
}
