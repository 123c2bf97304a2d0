/*
 * Checks, with a headless game stepped by hand, that DelayFrames runs its action once after the
 * given number of steps, and before it returns when that number is 0 or -1.
 */
using Quorvane.Extensions;

namespace Twinsight.Framework.Tests.Core;

public sealed class NodeExtensionTests : IDisposable
{
    // With a replaced network handler, the game reads local files within the same frame.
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
    public void An_action_can_be_delayed_by_a_number_of_frames(int frames, int steps)
    {
        _host.DelayFrames(() => _calls++, frames);
        AssertCalledAfter(steps);
    }

    private void AssertCalledAfter(int steps)
    {
        // The check before each step catches an action that comes too early: for 2 frames, _calls
        // must be 0 before both steps and 1 after them.
        for (int i = 0; i < steps; i++)
        {
            Assert.Equal(0, _calls);
            _game.Step();
        }
        Assert.Equal(1, _calls);
    }

    private sealed class Mark : Component;
}
