/*
 * Disturbs the loading of a picture and checks whether the game skips it, tries it again or shows
 * an alert. The tests change what the stage's server answers or damage the file on the disk, then
 * call Request and step until a failure is recorded or the alert opens. A skipped picture counts
 * as completed, so Completed tells how many the player has lost or finished. Failures holds one
 * entry for each skipped picture, true if the server did not have it. No network, a full disk or a
 * bad answer for a begun picture must not skip anything.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class LoadTests : IDisposable
{
    private readonly PiecesStage _stage = new();

    /// <summary>
    /// The tests damage pictures on purpose, so this error is announced to the stage beforehand.
    /// </summary>
    public LoadTests() => _stage.Stage.Expect(nameof(DamagedLevelException));

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Going_back_while_a_picture_loads_cancels_it(bool byKey)
    {
        _stage.Forget(1);
        // The server now holds its answers back, which leaves time to go back while the request is
        // open.
        _stage.Stage.Server.IsSlow = true;
        _stage.Request();
        _stage.Game.StepSeconds(0.5);
        if (byKey) _stage.Game.Type(Key.Escape);
        else _stage.Game.Tap("Loading windows/LoadingWindowViewController/Safe/Bar/Left/back");
        _stage.Game.StepSeconds(1);
        // Request the picture again before the server answers the first request.
        _stage.Request();
        // New requests are answered normally again; the loop then releases those held back,
        // including that of the cancelled load.
        _stage.Stage.Server.IsSlow = false;
        while (_stage.Stage.Server.WaitingCount > 0) _stage.Stage.Server.AnswerNext();
        _stage.WaitFor("game_screen_pictavo");
        _stage.Game.StepSeconds(1);
        // The late answer to the cancelled request must not create a second picture, not even a
        // hidden one.
        Assert.Single(_stage.Game.App.Root.AllBelow<LevelInfo>(inactive: true));
        Assert.Equal((0, 0), (_stage.Completed, _stage.Failures.Count));
    }

    [Fact]
    public void Without_a_network_no_picture_is_skipped()
    {
        _stage.Forget(1);
        _stage.Stage.Server.Failure = new HttpRequestException("There is no network.");
        _stage.Request();
        // Waiting may take long here, hence the higher limit on the steps.
        _stage.Game.StepUntil(() => _stage.Stage.Get<WindowsManager>().IsOpened<AlertPopupController>(), most: 200);
        _stage.Game.StepSeconds(2);
        Assert.Equal((0, 0), (_stage.Completed, _stage.Failures.Count));
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData("no bundle", false)]
    [InlineData("no tree", false)]
    [InlineData("no name", false)]
    [InlineData("no children", false)]
    [InlineData("no pieces", false)]
    [InlineData("a piece out of reach", false)]
    [InlineData("ten thousand things", false)]
    public void A_picture_that_cannot_be_played_is_skipped(string? fault, bool isMissing)
    {
        _stage.Forget(1);
        // Each fault changes one thing in a picture that is otherwise whole, so a case fails for
        // that reason alone.
        var picture = SmallPictures.CreatePicture();
        if (fault == "no name") picture.level = null;
        // null!: the JSON may contain null here
        else if (fault == "no children") picture.children[0].children = null!;
        else if (fault == "no pieces") picture.children.RemoveAll(static child => child.name.StartsWith("Group", StringComparison.Ordinal));
        else if (fault == "a piece out of reach") picture.children[^3].children[0].x = 1e9f;
        else if (fault == "ten thousand things") picture.children.AddRange(Enumerable.Range(0, 10_000).Select(static _ => new BundleNode()));
        string file = SmallPictures.PathOf(1) + ".bundle";
        // Only the case without a fault takes the file off the server. In the others the server
        // answers, but with bytes that are no zip, a zip without a tree, or a tree that cannot be
        // played.
        if (fault == null) _stage.Stage.Server.Files.Remove(file);
        else _stage.Stage.Server.Files[file] = fault switch { "no tree" => SmallPictures.Pack(null), "no bundle" =>
            [1, 2, 3], _ => SmallPictures.Pack(picture) };
        int keys = _stage.Stage.Get<EventsCounter>().GetSingle(Counters.PaintpairKey);
        _stage.Request();
        _stage.Game.StepUntil(() => _stage.Failures.Count > 0);
        Assert.Equal([isMissing], _stage.Failures);
        // The skipped picture moves the player on by one but brings no key.
        Assert.Equal((1, keys), (_stage.Completed, _stage.Stage.Get<EventsCounter>().GetSingle(Counters.PaintpairKey)));
        // The picture after it opens normally, and opening it skips nothing more.
        _stage.Open();
        Assert.Equal(1, _stage.Completed);
    }

    [Fact]
    public void A_missing_picture_is_replaced_by_the_next_one_while_the_player_waits()
    {
        // Players who still have open levels are not sent to the picture pieces.
        _stage.Stage.Get<DefaultProgressManager>().DebugSetPosition(5);
        // The new position in the levels is set before this start, so that the menu is built from
        // it.
        _stage.Stage.Start();
        _stage.Game.StepSeconds(1);
        _stage.Forget(1);
        // The address is gone only for the first picture, so the second one can take its place
        // without another tap.
        _stage.Stage.Server.Files.Remove(Address);
        _stage.Game.Tap("Earn keys");
        _stage.WaitForPieces();
        Assert.Equal(1, _stage.Completed);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_damaged_picture_in_progress_is_downloaded_again_and_keeps_its_placed_pieces(bool isServerAway)
    {
        BeginPicture();
        File.WriteAllText(_stage.FileOf(1), "damaged");
        // Kept to be put back later, when the server answers properly again.
        var whole = _stage.Stage.Server.Files[Address];
        if (isServerAway)
        {
            // A network with a login page answers any address with its own page. That says nothing
            // about the picture, so an alert appears and nothing is skipped.
            _stage.Stage.Server.Files[Address] = "<html>Welcome to our hotel</html>"u8.ToArray();
            _stage.Request();
            WaitForAlert("something_wrong");
            _stage.Stage.Server.Files[Address] = whole;
            _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(1);
        }
        _stage.Open();
        // The picture was neither skipped nor begun anew: the piece placed before the damage is
        // still there.
        Assert.Equal((0, 1, 0), (_stage.Completed, _stage.Play.PlacedCount, _stage.Failures.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void When_no_picture_can_be_loaded_at_most_one_is_skipped(bool isBegun)
    {
        if (isBegun) BeginPicture();
        for (int i = 1; i <= 4; i++)
        {
            // The local files have to go as well, or a picture loaded earlier would open without
            // asking the server.
            if (File.Exists(_stage.FileOf(i))) File.Delete(_stage.FileOf(i));
            _stage.Stage.Server.Files[SmallPictures.PathOf(i) + ".bundle"] = "<html>Welcome to our hotel</html>"u8.ToArray();
        }
        for (int i = 0; i < 4; i++)
        {
            int failures = _stage.Failures.Count;
            _stage.Request();
            // A request ends either with a skipped picture or with the alert; waiting for only one
            // of them would hang on the other.
            _stage.Game.StepUntil(() => _stage.Failures.Count > failures || IsAlertOpen);
            _stage.Game.StepSeconds(1);
            // The alert is closed so that the next round does not take it for its own.
            if (IsAlertOpen) _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(1);
        }
        Assert.Equal(1, _stage.Completed);
        // Counts the placed pieces over all saved pictures: the piece of a begun picture survives
        // the failures. Without any saved data the sum is null and counts as 0.
        Assert.Equal(isBegun ? 1 : 0, BinaryDataManager.GetLevelsDataContainer().LevelsData?.Values.Sum(static level => level.MatchedPiecesIds?.Count) ?? 0);
    }

    [Fact]
    public void After_a_picture_that_could_be_played_another_damaged_one_is_skipped()
    {
        Spoil(1);
        _stage.Request();
        _stage.Game.StepUntil(() => _stage.Failures.Count > 0);
        // Picture 1 was skipped, so this is picture 2. Playing it shows that loading works, which
        // allows the next skip.
        _stage.Open();
        _stage.Finish();
        _stage.WaitFor("WinScreen");
        Spoil(3);
        _stage.Request();
        _stage.Game.StepUntil(() => _stage.Failures.Count > 1 || IsAlertOpen);
        // Three completed are the skipped 1, the finished 2 and the skipped 3.
        Assert.Equal((3, false), (_stage.Completed, IsAlertOpen));

        void Spoil(int picture)
        {
            if (File.Exists(_stage.FileOf(picture))) File.Delete(_stage.FileOf(picture));
            _stage.Stage.Server.Files[SmallPictures.PathOf(picture) + ".bundle"] = [1, 2, 3];
        }
    }

    [Fact]
    public void A_full_disk_is_named_as_the_reason()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has a file that is always full.");
        _stage.Stage.Expect("can't be written");
        _stage.Forget(1);
        // The download is written to a file ending in .new first. The link sends those bytes to
        // /dev/full, where each write fails for lack of space.
        File.CreateSymbolicLink(_stage.FileOf(1) + ".new", "/dev/full");
        _stage.Request();
        WaitForAlert("no_disk_space");
        Assert.Equal(0, _stage.Completed);
    }

    private static string Address => SmallPictures.PathOf(1) + ".bundle";

    /// <summary>Places one piece of the first picture and returns to the menu.</summary>
    private void BeginPicture()
    {
        _stage.Open();
        _stage.Place(_stage.Play.LevelData.Groups[0].DraggablePieces[0]);
        // Gives the placed piece time to settle before the picture is left.
        _stage.Game.StepSeconds(1);
        _stage.GoToMenu();
    }

    private bool IsAlertOpen => _stage.Stage.Get<WindowsManager>().IsOpened<AlertPopupController>();

    private void WaitForAlert(string reason)
    {
        _stage.Game.StepUntil(() => IsAlertOpen);
        _stage.Game.StepSeconds(1);
        // Looks only at the latest event, so nothing else may be reported between the alert and
        // this check.
        Assert.Contains(reason, _stage.Stage.Events[^1]);
    }
}
