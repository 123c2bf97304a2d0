namespace Twinsight.Engine;

/// <summary>The ways of packing pictures for graphics cards that can be unpacked here.</summary>
public enum BlockFormat
{
    Dxt1,
    Dxt5,

    /// <summary>Red alone.</summary>
    Bc4,

    /// <summary>Red and green.</summary>
    Bc5,
    Bc7,
    Etc1,
    Etc2,

    /// <summary>Pixels are there or not.</summary>
    Etc2Cutout,

    /// <summary>With 8 bits of transparency.</summary>
    Etc2Alpha,
    Astc4x4,
    Astc5x5,
    Astc6x6,
    Astc8x8,
    Astc10x10,
    Astc12x12,

    /// <summary>With two bits for each pixel.</summary>
    Pvrtc2,

    /// <summary>With four bits for each pixel.</summary>
    Pvrtc4,

    /// <summary>Brightness for each pixel, and for each two of them a colour.</summary>
    Yuy2,
}
