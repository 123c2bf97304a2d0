namespace Twinsight.Framework.Platform;

/// <summary>The modules of the device that the game calls.</summary>
public enum AndroidModule
{
    Lifecycle,
    Consent,
    Ads,
    Ab,
    Analytics,
    Rate,
    LumenUtils,
    CrossPromo,
    Config,
    LumenPlugin,
    Id,
    Stability,
    QuorUtils,
    Crashlytics,
}
