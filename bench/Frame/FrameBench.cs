using System.Diagnostics;

namespace Twinsight.Bench.Frame;

/// <summary>Measures a frame of a heavy page against Skia alone, which gets the same drawing calls from a recording.</summary>
internal static class FrameBench
{
    private const int Rounds = 300;
    private const double HighestRatio = 1.3;

    public static bool Run()
    {
        using var game = new Headless();
        var app = game.App;
        HeavyPage.Build();
        game.StepSeconds(1);

        var size = app.Screen.Size;
        var all = new SKRect(0, 0, size.X, size.Y);
        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var nothing = new SKNoDrawCanvas((int)size.X, (int)size.Y);
        FrameTimes whole = new(Rounds), bare = new(Rounds), step = new(Rounds), calls = new(Rounds);
        long allocated = 0;
        for (int i = -60; i < Rounds; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            app.Step(Headless.Frame);
            long stepped = Stopwatch.GetTimestamp();
            app.Draw(surface.Canvas);
            long drawn = Stopwatch.GetTimestamp();
            long used = GC.GetAllocatedBytesForCurrentThread() - before;

            // The same picture once more, by Skia alone, and then without Skia's share.
            using var recorder = new SKPictureRecorder();
            app.Draw(recorder.BeginRecording(all));
            using var record = recorder.EndRecording();
            long replay = Stopwatch.GetTimestamp();
            surface.Canvas.DrawPicture(record);
            long replayed = Stopwatch.GetTimestamp();
            app.Draw(nothing);
            long called = Stopwatch.GetTimestamp();
            if (i < 0) continue;

            allocated += used;
            whole.Add(Stopwatch.GetElapsedTime(start, drawn).TotalSeconds);
            step.Add(Stopwatch.GetElapsedTime(start, stepped).TotalSeconds);
            bare.Add(Stopwatch.GetElapsedTime(replay, replayed).TotalSeconds);
            calls.Add(Stopwatch.GetElapsedTime(replayed, called).TotalSeconds);
        }

        double ratio = whole.Milliseconds(0.5) / bare.Milliseconds(0.5);
        Console.WriteLine($"  engine      {whole}");
        Console.WriteLine($"  Skia alone  {bare}");
        Console.WriteLine($"  ratio       {ratio:0.00}, at most {HighestRatio:0.0} wanted");
        Console.WriteLine($"  of it       {step.Milliseconds(0.5):0.000} ms for the step, {calls.Milliseconds(0.5):0.000} ms for giving Skia its calls");
        Console.WriteLine($"  allocated   {allocated / Rounds} bytes a frame, none wanted");
        return ratio <= HighestRatio && allocated == 0;
    }
}
