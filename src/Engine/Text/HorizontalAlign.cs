namespace Twinsight.Engine;

/// <summary>The horizontal alignment of a text.</summary>
public enum HorizontalAlign
{
    Left,
    Centre,
    Right,

    /// <summary>Justified, except for the last line of a paragraph.</summary>
    Justified,

    /// <summary>Justified, including the last line.</summary>
    Flush,

    /// <summary>Centred by the visible shape of the letters, without the space around them.</summary>
    Geometry,
}
