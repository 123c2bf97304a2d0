namespace Twinsight.Framework.Platform;

/// <summary>One saved version.</summary>
public sealed class AppInfoEntry
{
    /// <summary>The hash of the entry's name.</summary>
    public int Key;

    public string? Value;
}
