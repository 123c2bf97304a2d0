namespace Twinsight.Framework.Platform;

/// <summary>What happens to the player's session; the names are those of the device's messages.</summary>
public enum QuorSessionState
{
    started,
    /// <summary>The player was away for a moment, and the session goes on.</summary>
    merged,
    may_stop,
    stopped,
}
