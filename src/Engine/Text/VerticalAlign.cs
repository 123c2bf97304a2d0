namespace Twinsight.Engine;

/// <summary>The vertical alignment of a text.</summary>
public enum VerticalAlign
{
    Top,
    Middle,
    Bottom,

    /// <summary>The baseline of the first line is at the middle of the node.</summary>
    Baseline,

    /// <summary>The visible shape of the letters is centred.</summary>
    Midline,

    /// <summary>The capital letters are centred, without regard to parts below the baseline.</summary>
    Capline,
}
