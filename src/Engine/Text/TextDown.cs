namespace Twinsight.Engine;

/// <summary>Where a text stands between the upper and lower edge of its field.</summary>
public enum TextDown
{
    Top,
    Middle,
    Bottom,

    /// <summary>The first line's letters stand on the field's middle.</summary>
    Baseline,

    /// <summary>What is seen of the letters has its middle in the field's middle.</summary>
    Midline,

    /// <summary>The capital letters have their middle in the field's middle, whatever hangs below the line.</summary>
    Capline,
}
