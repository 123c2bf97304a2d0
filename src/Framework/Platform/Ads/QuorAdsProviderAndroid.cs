using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Ads from module version 4.5.0: it follows the player's actions, and makers can look into it.</summary>
public class QuorAdsProviderAndroid : QuorAdsProviderAndroid_3_16
{
    public override void TrackUserAction() => CallStatic(AndroidModule.Ads, "TrackUserAction");

    public override void ShowMaxMediationDebugger() => CallStatic(AndroidModule.Ads, "ShowMaxMediationDebugger");
}
