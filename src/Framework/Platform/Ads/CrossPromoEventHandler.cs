namespace Twinsight.Framework.Platform;

/// <summary>Follows what the ad for the maker's other games is doing.</summary>
public delegate void CrossPromoEventHandler(CrossPromoState state);
