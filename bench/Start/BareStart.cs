using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Frame;

namespace Twinsight.Bench.Start;

/// <summary>Opens a window with SDL and Skia, fills it and ends, as a reference for the game's start time.</summary>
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
