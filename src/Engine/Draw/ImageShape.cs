namespace Twinsight.Engine;

/// <summary>How an image draws its picture in its rectangle.</summary>
public enum ImageShape
{
    /// <summary>Stretched to the rectangle.</summary>
    Simple,

    /// <summary>In nine parts: the corners keep their size, the edges stretch in one direction, the middle in both.</summary>
    NineSlice,

    /// <summary>Only a part of its length, as in a progress bar.</summary>
    Bar,

    /// <summary>Only a part of a full turn, as in a progress ring.</summary>
    Ring,
}
