namespace Twinsight.Engine;

/// <summary>What an app is started with; tests choose their own folder, clock and chance.</summary>
public sealed record AppOptions
{
    /// <summary>The folder for everything that the program writes.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The program's version. All its parts are built together, so the engine's own is the right one; a test may pretend another.</summary>
    public string Version { get; init; } = typeof(AppOptions).Assembly.GetName().Version?.ToString(3) ?? "";

    /// <summary>The window's size in pixels.</summary>
    public Vector2 Size { get; init; } = new(1280, 960);

    /// <summary>Pixels for each unit of the desktop's own measure: 2 on a screen with fine pixels.</summary>
    public float Density { get; init; } = 1;

    /// <summary>The time of day (UTC); null for the computer's.</summary>
    public Func<DateTime>? Wall { get; init; }

    /// <summary>Seconds that pass whatever happens; null for those of the computer.</summary>
    public Func<double>? Uptime { get; init; }

    /// <summary>Does on the main thread what would go to other threads, so that a stepped clock never overtakes it.</summary>
    public bool WorkAtOnce { get; init; }

    /// <summary>Answers web requests in place of the network; null for the real one.</summary>
    public HttpMessageHandler? Network { get; init; }

    /// <summary>Makes chance repeatable.</summary>
    public int? Seed { get; init; }

    /// <summary>The computer that the program runs on; null for an imagined one.</summary>
    public Device? Device { get; init; }
}
