namespace Twinsight.Framework.Platform;

/// <summary>Ads from module version 4.16, which are called as before.</summary>
public sealed class QuorAdsProviderAndroid_v4_16 : QuorAdsProviderAndroid_v4_12_1;
