namespace Twinsight.Game;

/// <summary>How many levels are kept ready. Some of it is changed by the configuration while the game starts.</summary>
public sealed class PreloadSettings
{
    /// <summary>How many levels are kept ahead of the player, away from a local network.</summary>
    public int CountFromLocal { get; set; } = 3;

    /// <summary>The same in a local network, which on a desktop is any.</summary>
    public int CountFromWifi { get; set; } = 6;

    /// <summary>The most levels that stay on the disk.</summary>
    public int MaxCount { get; set; } = 60;

    /// <summary>Whether a won level's archive is deleted too, and not only what was unpacked from it. Whoever plays it again needs it.</summary>
    public bool DeleteCompletedLevelZip { get; set; }

    /// <summary>Whether levels that are won already are downloaded as well.</summary>
    public bool PreloadCompletedLevel { get; set; }
}
