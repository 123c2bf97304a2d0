namespace Twinsight.Extras.Tests;

public sealed class HeartbeatTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly ZentHelper _helper = new Node(nameof(ZentHelper)).Add(new ZentHelper());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Delayed_calls_wait_in_game_time()
    {
        int calls = 0;
        _helper.DelayedStart(() => calls++, 0.1f);
        _helper.DelayedStartRoutine(_helper.DelayedCall(() => calls += 10, 0.1f), 0.1f);
        _game.StepSeconds(0.15);
        Assert.Equal(1, calls);
        _game.StepSeconds(0.15);
        Assert.Equal(11, calls);
    }
}
