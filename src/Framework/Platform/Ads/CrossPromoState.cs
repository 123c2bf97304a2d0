namespace Twinsight.Framework.Platform;

/// <summary>What the ad for the maker's other games is doing; the names are those of the device's messages.</summary>
public enum CrossPromoState { noAds, shown, closed }
