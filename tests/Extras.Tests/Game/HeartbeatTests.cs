/*
 * Checks that delayed calls wait for their time on the game clock, alone and nested.
 */
namespace Twinsight.Extras.Tests;

public sealed class HeartbeatTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly ZentHelper _zentHelper = new Node(nameof(ZentHelper)).Add(new ZentHelper());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Delayed_calls_run_after_their_delay()
    {
        int calls = 0;
        _zentHelper.DelayedStart(() => calls++, 0.1f);
        // The two delays add up to about 0.2 seconds: at 0.15 only the first call has counted, at
        // 0.3 both have.
        _zentHelper.DelayedStartRoutine(_zentHelper.DelayedCall(() => calls += 10, 0.1f), 0.1f);
        _game.StepSeconds(0.15);
        Assert.Equal(1, calls);
        _game.StepSeconds(0.15);
        Assert.Equal(11, calls);
    }
}
