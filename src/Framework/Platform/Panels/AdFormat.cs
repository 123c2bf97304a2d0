namespace Twinsight.Framework.Platform;

/// <summary>The ads that cover the screen.</summary>
public enum AdFormat { Interstitial, Rewarded, OpenAd }
