using System.Diagnostics;
using Twinsight.Desktop;

namespace Twinsight.Bench.Evening;

/// <summary>A timeout for the game's reactions, which is extended on a busy machine.</summary>
internal sealed class LoadAwareTimeout(RunningGame game, double seconds)
{
    private readonly Stopwatch _watch = Stopwatch.StartNew();
    private readonly double _processorTime = game.ProcessorTime;

    /// <summary>Whether the time is up. While the game is loading or generating something, its processor time must have reached the limit too.</summary>
    public bool IsOver(ScreenState? seen) =>
        _watch.Elapsed.TotalSeconds >= seconds && (seen is not { IsBusy: true } || game.ProcessorTime - _processorTime >= seconds);
}
