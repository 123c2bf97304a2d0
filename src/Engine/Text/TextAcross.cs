namespace Twinsight.Engine;

/// <summary>Where the lines of a text stand between the left and right edge of its field.</summary>
public enum TextAcross
{
    Left,
    Centre,
    Right,

    /// <summary>From edge to edge, except the last line of a paragraph.</summary>
    Justified,

    /// <summary>From edge to edge, every line.</summary>
    Flush,

    /// <summary>Centred by what is seen of the letters, without the space around them.</summary>
    Geometry,
}
