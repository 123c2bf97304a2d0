using Twinsight.Workshop.Levels;

namespace Twinsight.Bench.Frame;

/// <summary>Compares the frame time of a complex page with that of the same page drawn directly with Skia, both in a real window.</summary>
/// <remarks>
/// Measures processor time in all threads, because other programs hardly affect it. Without a graphics card, as on a virtual screen, it includes the drawing in
/// software.
/// </remarks>
internal static class FrameBench
{
    private const int Width = 1280, Height = 960, Rounds = 300;
    private const double MaxUnlike = 0.02;

    public static bool Run()
    {
        var source = LevelSource.All(Path.Combine(AppContext.BaseDirectory, "levels"))[0];
        var level = PaintedLevel.Paint(Workshop.Levels.Scene.Read(source));
        using var window = new BenchWindow(Width, Height);
        using var plain = new PlainPage(level, Height / 768f);
        // Without a graphics card the engine reuses cached images that plain Skia draws anew in each frame, so the ratio is 0.65 to 0.7.
        double highestRatio = window.HasGraphicsCard ? 1.1 : 0.75;
        // Without a graphics card, moving the cameras renews the cached pictures, which allocates a few small objects.
        long mostAllocated = window.HasGraphicsCard ? 0 : 1000;

        double unlike = Compare(level, plain);
        Console.WriteLine($"  different   {unlike:P1} of the pixels, at most {MaxUnlike:P0} wanted");
        var (ratio, allocated) = Measure(window, level, plain, times: 1);
        Console.WriteLine($"  ratio       {ratio:0.00}, at most {highestRatio:0.00} wanted");
        Console.WriteLine($"  allocated   {allocated} bytes a frame, at most {mostAllocated} wanted");
        var (spoiled, _) = Measure(window, level, plain, times: 3);
        Console.WriteLine($"  ratio       {spoiled:0.00} with everything drawn three times, which must be above the limit");
        return unlike <= MaxUnlike && ratio <= highestRatio && allocated <= mostAllocated && spoiled > highestRatio;
    }

    /// <summary>Returns the share of pixels that differ between the two pages. Comparing their speed only makes sense if they look the same.</summary>
    private static double Compare(PaintedLevel level, PlainPage plain)
    {
        using var game = new Headless(new(Width, Height));
        new HeavyPage(level).Step(0);
        using var one = game.TakePicture();
        using var other = new SKBitmap(one.Info);
        using (var canvas = new SKCanvas(other)) plain.Draw(canvas, 0, 0);
        return ShareUnlike(one, other);
    }

    internal static double ShareUnlike(SKBitmap one, SKBitmap other)
    {
        var pixels = one.Pixels;
        return pixels.Zip(other.Pixels)
            .Count(static p => Math.Abs(p.First.Red - p.Second.Red) + Math.Abs(p.First.Green - p.Second.Green) > 48) / (double)pixels.Length;
    }

    private static (double Ratio, long Allocated) Measure(BenchWindow window, PaintedLevel level, PlainPage plain, int times)
    {
        using var game = new Headless(new(Width, Height));
        var page = new HeavyPage(level, times);
        FrameTimes engine = new(Rounds), byHand = new(Rounds), step = new(Rounds);
        float time = 0;
        long allocated = 0, used = 0;
        Action<SKCanvas> drawPlain = canvas => plain.Draw(canvas, time, page.ConfettiCount), draw = canvas =>
        {
            // Count only what the page allocates. Without a graphics card, the window allocates too, because it records each frame for several threads.
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.App.Draw(canvas);
            used += GC.GetAllocatedBytesForCurrentThread() - before;
        };
        for (int i = -120; i < Rounds; i++)
        {
            time += (float)Headless.Frame;
            long before = GC.GetAllocatedBytesForCurrentThread();
            var start = Environment.CpuUsage.TotalTime;
            page.Step((float)Headless.Frame);
            game.App.Step(Headless.Frame);
            var stepped = Environment.CpuUsage.TotalTime;
            used = GC.GetAllocatedBytesForCurrentThread() - before;
            window.Show(draw);
            var shown = Environment.CpuUsage.TotalTime;
            window.Show(drawPlain);
            if (i < 0) continue;
            byHand.Add((Environment.CpuUsage.TotalTime - shown).TotalSeconds);
            engine.Add((shown - start).TotalSeconds);
            step.Add((stepped - start).TotalSeconds);
            allocated += used;
        }
        Console.WriteLine($"  engine      {engine}, {step.GetPercentile(0.5):0.00} ms of it for the step");
        Console.WriteLine($"  plain Skia  {byHand}");
        return (engine.GetPercentile(0.5) / byHand.GetPercentile(0.5), allocated / Rounds);
    }
}
