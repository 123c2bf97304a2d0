namespace Twinsight.Engine;

/// <summary>What happens to a text that doesn't fit into its node.</summary>
public enum TextOverflow
{
    /// <summary>The text runs over the edges of the node.</summary>
    Run,

    /// <summary>The text ends with an ellipsis.</summary>
    Dots,

    /// <summary>The text is cut off at the edges of the node.</summary>
    Cut,
}
