namespace Twinsight.Engine;

/// <summary>How an image lays its picture into its rectangle.</summary>
public enum ImageShape
{
    /// <summary>Stretched.</summary>
    Simple,

    /// <summary>In nine parts: corners keep their size, edges stretch one way, the middle both.</summary>
    Nine,

    /// <summary>Cut off after a part of its length.</summary>
    Bar,

    /// <summary>Cut off after a part of a turn.</summary>
    Ring,
}
