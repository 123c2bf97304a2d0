namespace Twinsight.Engine;

/// <summary>The ways in which graphics cards pack squares of 4 × 4 pixels that can be unpacked here.</summary>
public enum BlockFormat
{
    Dxt1,
    Dxt5,
    Etc1,
    Etc2,

    /// <summary>Pixels are there or not.</summary>
    Etc2Cutout,

    /// <summary>With 8 bits of transparency.</summary>
    Etc2Alpha,
}
