namespace Twinsight.Framework.Platform;

/// <summary>Marks the room that a screen keeps for a banner.</summary>
public class BannerRectHandler : Component
{
    public void Apply(AdsManager adsManager) => adsManager.SetBannerNormalizedRect(AdsManager.GetNativeAdPos(Node), false);
}
