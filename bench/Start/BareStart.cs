using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Frame;

namespace Twinsight.Bench.Start;

/// <summary>What no program of SDL and Skia can be quicker than: one that opens a window, fills it and ends.</summary>
internal static class BareStart
{
    public const string Command = "bare-start", What = "first picture of a bare window";

    public static void Run()
    {
        using var window = new BenchWindow(1280, 800);
        window.Show(static canvas => canvas.Clear(SKColors.White));
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{(new Clock(null, null).UtcNow - Process.GetCurrentProcess().StartTime.ToUniversalTime()).TotalSeconds:0.00} s {What}"));
    }
}
