using System.Diagnostics;
using Twinsight.Desktop;

namespace Twinsight.Bench.Evening;

/// <summary>How long somebody waits for the program. On a machine that is busy with other things, it comes to everything later.</summary>
internal sealed class Patience(RunningGame game, double seconds)
{
    private readonly Stopwatch _watch = Stopwatch.StartNew();
    private readonly double _worked = game.ProcessorTime;

    /// <summary>As long as the program makes or fetches something, it must also have had the time to work on it.</summary>
    public bool IsOver(Sight? seen) =>
        _watch.Elapsed.TotalSeconds >= seconds && (seen is not { IsBusy: true } || game.ProcessorTime - _worked >= seconds);
}
