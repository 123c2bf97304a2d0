using System.Numerics;
using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>Runs an app without a window: a clock stepped by hand, chance that repeats itself, pictures in memory.</summary>
public sealed class Headless : IDisposable
{
    /// <summary>The length of a frame.</summary>
    public const double Frame = 1.0 / 60;

    private static readonly DateTime Start = new(2026, 5, 15, 9, 0, 0, DateTimeKind.Utc);

    private readonly string? _ownFolder;
    private double _passed;

    /// <summary>Starts an app; without a data folder it gets one of its own, which goes when this is disposed.</summary>
    public Headless(Vector2? size = null, float density = 1, string? dataFolder = null, HttpMessageHandler? network = null)
    {
        if (dataFolder == null) dataFolder = _ownFolder = Directory.CreateTempSubdirectory("twinsight-").FullName;
        App = new App(new AppOptions
        {
            DataFolder = dataFolder,
            Size = size ?? new Vector2(1280, 960),
            Density = density,
            Wall = () => Start.AddSeconds(_passed) + Shift,
            Seed = 1,
            Network = network,
            WorkAtOnce = true,
        });
    }

    public App App { get; }

    /// <summary>Moves the time of day, for what happens tomorrow or next month.</summary>
    public TimeSpan Shift { get; set; }

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            _passed += Frame;
            App.Step(Frame);
        }
    }

    public void StepSeconds(double seconds) => Step((int)Math.Ceiling(seconds / Frame - 1e-6));

    /// <summary>Steps until something is so; fails after the game seconds given.</summary>
    public void StepUntil(Func<bool> condition, double most = 30)
    {
        for (double waited = 0; !condition(); waited += Frame)
        {
            if (waited > most) throw new TimeoutException($"What was waited for did not happen within {most} s of the stepped clock.");
            Step();
        }
    }

    /// <summary>Draws the current frame.</summary>
    public SKBitmap Picture()
    {
        var size = App.Screen.Size;
        var bitmap = new SKBitmap(new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        App.Draw(canvas);
        return bitmap;
    }

    public void Dispose()
    {
        App.Dispose();
        if (_ownFolder != null) Directory.Delete(_ownFolder, recursive: true);
    }
}
