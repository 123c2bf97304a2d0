namespace Twinsight.Framework.Platform;

/// <summary>A link within a text: where it leads, and the words that are the link.</summary>
public sealed record QuorUrl(string key, string value);
