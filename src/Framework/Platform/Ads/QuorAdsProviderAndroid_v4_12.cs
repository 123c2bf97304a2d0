namespace Twinsight.Framework.Platform;

/// <summary>Ads from module version 4.12: an ad may be loaded and still not be allowed at the moment.</summary>
public class QuorAdsProviderAndroid_v4_12 : QuorAdsProviderAndroid
{
    protected override string InterstitialReadiness => "IsInterstitialReady";
}
