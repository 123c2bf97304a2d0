namespace Twinsight.Framework.Platform;

/// <summary>Where a banner stands within the room kept for it.</summary>
public enum BannerAlignment { bottom, center, top }
