namespace Twinsight.Framework.Platform;

/// <summary>The edge of the screen at which a banner stands.</summary>
public enum QuorBannerPosition { top, bottom }
