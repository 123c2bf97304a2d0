using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class LoadTests : IDisposable
{
    private readonly PiecesStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_goes_back_while_a_picture_is_loaded_is_left_alone(bool byKey)
    {
        _stage.Forget(1);
        _stage.Stage.Server.IsSlow = true;
        _stage.Request();
        _stage.Game.StepSeconds(0.5);
        if (byKey) _stage.Game.Type(Key.Escape);
        else _stage.Game.Tap("Loading windows/LoadingWindowViewController/Safe/Bar/Left/back");
        _stage.Game.StepSeconds(1);
        // A second try, and only then the first answer.
        _stage.Request();
        _stage.Stage.Server.IsSlow = false;
        while (_stage.Stage.Server.Waiting > 0) _stage.Stage.Server.Answer();
        _stage.WaitFor("game_screen_pictavo");
        _stage.Game.StepSeconds(1);
        Assert.Single(_stage.Game.App.Root.AllBelow<LevelInfo>(inactive: true));
        Assert.Equal((0, 0), (_stage.Completed, _stage.Failures.Count));
    }

    [Fact]
    public void Without_a_network_nothing_is_passed_over()
    {
        _stage.Forget(1);
        _stage.Stage.Server.Failure = new HttpRequestException("The network is away.");
        _stage.Request();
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
    public void A_picture_that_cannot_be_played_is_passed_over(string? fault, bool isMissing)
    {
        _stage.Forget(1);
        var picture = SmallPictures.Picture();
        if (fault == "no name") picture.level = null;
        // null!: as in a text that says null.
        else if (fault == "no children") picture.children[0].children = null!;
        else if (fault == "no pieces") picture.children.RemoveAll(static child => child.name.StartsWith("Group", StringComparison.Ordinal));
        else if (fault == "a piece out of reach") picture.children[^3].children[0].x = 1e9f;
        else if (fault == "ten thousand things") picture.children.AddRange(Enumerable.Range(0, 10_000).Select(static _ => new BundleNode()));
        string file = SmallPictures.PathOf(1) + ".bundle";
        if (fault == null) _stage.Stage.Server.Files.Remove(file);
        else _stage.Stage.Server.Files[file] = fault switch { "no tree" => SmallPictures.Pack(null), "no bundle" =>
            [1, 2, 3], _ => SmallPictures.Pack(picture) };
        int keys = _stage.Stage.Get<EventsCounter>().GetSingle(Counters.PaintpairKey);
        _stage.Request();
        _stage.Game.StepUntil(() => _stage.Failures.Count > 0);
        Assert.Equal([isMissing], _stage.Failures);
        Assert.Equal((1, keys), (_stage.Completed, _stage.Stage.Get<EventsCounter>().GetSingle(Counters.PaintpairKey)));
        _stage.Open();
        Assert.Equal(1, _stage.Completed);
    }

    /// <summary>Lets a picture come from the server, although it was fetched before.</summary>
}
