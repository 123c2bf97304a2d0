namespace Twinsight.Game;

/// <summary>How many levels to preload and keep on the disk. The remote configuration changes some of these values at startup.</summary>
public sealed class PreloadSettings
{
    /// <summary>How many levels to preload when the device is not on a local network.</summary>
    public int CountFromLocal { get; set; } = 3;

    /// <summary>How many levels to preload on a local network. Any connection of a desktop counts as one.</summary>
    public int CountFromWifi { get; set; } = 6;

    /// <summary>The maximum number of levels to keep on the disk.</summary>
    public int MaxCount { get; set; } = 60;

    /// <summary>Whether to delete the archive of a won level along with its unpacked files. Replaying the level needs the archive.</summary>
    public bool DeleteCompletedLevelZip { get; set; }

    /// <summary>Whether to preload levels that are already won.</summary>
    public bool PreloadCompletedLevel { get; set; }
}
