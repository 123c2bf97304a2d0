namespace Twinsight.Engine;

/// <summary>What happens to a text that is larger than its field.</summary>
public enum TextOverflow
{
    /// <summary>It runs past the field.</summary>
    Run,

    /// <summary>It ends with three dots where the field ends.</summary>
    Dots,

    /// <summary>It is cut off at the field's edges.</summary>
    Cut,
}
