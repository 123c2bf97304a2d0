namespace Twinsight.Framework.Platform;

/// <summary>Whose privacy law applies to the player.</summary>
public enum QuorRegion { Other = 0, EU = 1, US_CA = 2 }
