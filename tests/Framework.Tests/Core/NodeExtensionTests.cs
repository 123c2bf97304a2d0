using Quorvane.Extensions;

namespace Twinsight.Framework.Tests.Core;

public sealed class NodeExtensionTests : IDisposable
{
    // With a network of its own the game reads files within the frame.
    private readonly Headless _game = new(network: new HttpClientHandler());
    private readonly Node _node;
    private readonly Mark _host;
    private int _calls;

    public NodeExtensionTests()
    {
        _node = new Node("Host");
        _host = _node.Add(new Mark());
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(0, 0)]
    [InlineData(-1, 0)]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    public void Frames_are_counted_by_their_ends(int frames, int steps)
    {
        _host.DelayFrames(() => _calls++, frames);
        AssertCalledAfter(steps);
    }

    [Theory]
    [InlineData(-1f, 0)]
    [InlineData(0.0005f, 1)]
    [InlineData(0.09f, 6)]
    public void Calls_wait_their_seconds(float delay, int steps)
    {
        _host.InvokeAction(() => _calls++, delay);
        AssertCalledAfter(steps);
    }

    [Fact]
    public void Real_seconds_pass_while_the_game_stands_still()
    {
        _game.App.Clock.Scale = 0;
        _host.InvokeAction(() => _calls++, 2, isRealTime: true);
        _host.InvokeAction(() => _calls += 100, 2);
        _host.InvokeAction(number => _calls += number, 2, 10, isRealtime: true);
        _game.StepSeconds(1.9);
        Assert.Equal(0, _calls);
        _game.StepSeconds(0.2);
        Assert.Equal(11, _calls);
    }

    [Fact]
    public void A_download_tells_its_end_one_way_or_the_other()
    {
        var file = Path.Combine(_game.App.Files.Folder, "file");
        File.WriteAllText(file, "abc");
        var told = new List<string>();
        void Load(string url) => _host.Download(url, 5, null, told.Add, request => told.Add($"{request.Answer?.Body.Length} bytes"));

        Load("nowhere");
        Assert.Equal("'nowhere' is no address.", Assert.Single(told));
        Load(file);
        _game.Step();
        Assert.Equal("3 bytes", told[1]);
        Load(file + "missing");
        _game.Step();
        Assert.DoesNotContain("bytes", told[2]);
    }

    [Fact]
    public void Boxes_touch_at_their_edges_and_keep_a_gap_when_moved()
    {
        var box = new Box(0, 0, 2, 2);
        Assert.True(box.IntersectsXY(new Box(2, 0, 1, 1)));
        Assert.False(box.IntersectsXY(new Box(2, 0, 1, 1), new Vector2(0.1f, 0)));
        Assert.True(box.ContainsXY(new Vector2(2, 2)));
        Assert.Equal(new Vector2(0, 2 + 0.0085f - 1), box.AllowableDistanceXY(new Box(0, 1, 1, 1), Vector2.Zero, -Vector2.UnitY));
        Assert.Equal(Vector2.Zero, box.AllowableDistanceXY(box, Vector2.Zero, new Vector2(0.7f)));
    }

    private void AssertCalledAfter(int steps)
    {
        for (int i = 0; i < steps; i++)
        {
            Assert.Equal(0, _calls);
            _game.Step();
        }
        Assert.Equal(1, _calls);
    }

    private sealed class Mark : Component;
}
