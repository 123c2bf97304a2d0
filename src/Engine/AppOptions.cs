namespace Twinsight.Engine;

/// <summary>The settings that an app starts with. Tests set their own folder, clock and random seed.</summary>
public sealed record AppOptions
{
    /// <summary>The folder for all files that the program writes.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The program's version. The default is the engine's own version, since all parts are built together.</summary>
    public string Version { get; init; } = typeof(AppOptions).Assembly.GetName().Version?.ToString(3) ?? "";

    /// <summary>The window's size in pixels.</summary>
    public Vector2 Size { get; init; } = new(1280, 960);

    /// <summary>Pixels for each unit of the desktop, such as 2 on a high-resolution screen.</summary>
    public float Density { get; init; } = 1;

    /// <summary>A function that returns the current time (UTC); null for the computer's clock.</summary>
    public Func<DateTime>? UtcNow { get; init; }

    /// <summary>A function that returns the seconds since a fixed moment, unaffected by clock changes; null for the computer's own counter.</summary>
    public Func<double>? Uptime { get; init; }

    /// <summary>Whether background work runs at once on the main thread, so that tests with a stepped clock don't have to wait for it.</summary>
    public bool WorkAtOnce { get; init; }

    /// <summary>The handler that answers web requests instead of the network; null for the real network.</summary>
    public HttpMessageHandler? Network { get; init; }

    /// <summary>The seed for random numbers; null for different numbers at each start.</summary>
    public int? Seed { get; init; }

    /// <summary>The computer that the program runs on; null for a simulated one.</summary>
    public Device? Device { get; init; }
}
