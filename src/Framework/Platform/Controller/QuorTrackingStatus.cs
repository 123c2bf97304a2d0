namespace Twinsight.Framework.Platform;

/// <summary>Whether the player lets advertisers follow them from program to program; nobody asks here.</summary>
public enum QuorTrackingStatus { not_determined, authorized, denied, restricted }
