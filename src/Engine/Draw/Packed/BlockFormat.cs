namespace Twinsight.Engine;

/// <summary>The compressed texture formats that can be unpacked.</summary>
public enum BlockFormat
{
    Dxt1,
    Dxt5,

    /// <summary>Only red.</summary>
    Bc4,

    /// <summary>Only red and green.</summary>
    Bc5,
    Bc7,
    Etc1,
    Etc2,

    /// <summary>With one bit of transparency.</summary>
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

    /// <summary>Video colours: a brightness for each pixel, and one colour for each pair of pixels.</summary>
    Yuy2,
}
