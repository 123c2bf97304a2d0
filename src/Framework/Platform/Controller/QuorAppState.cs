namespace Twinsight.Framework.Platform;

/// <summary>Where the program is; the names are those of the device's messages.</summary>
public enum QuorAppState { background, foreground }
