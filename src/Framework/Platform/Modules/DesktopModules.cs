using static Twinsight.Framework.Platform.AndroidModule;

namespace Twinsight.Framework.Platform;

/// <summary>The modules that a phone would have, as small ones of our own. What they note stays on this computer.</summary>
public static class DesktopModules
{
    public static NativeSide Install(PlatformSettings settings, IPlayerPanels panels)
    {
        var side = NativeSide.Install();
        var events = new LocalLog("events");
        var reports = new LocalLog("reports");
        var consent = new ConsentModule(side, settings, panels, events);

        side.Add(nameof(LumenPlugin), new PluginModule(side));
        side.Add(nameof(Lifecycle), new LifecycleModule(side, consent));
        side.Add(nameof(Consent), consent);
        side.Add(nameof(Id), new IdModule());
        side.Add(nameof(QuorUtils), new DeviceModule(side));
        side.Add(nameof(Ads), new AdsModule(side, settings, panels, new CrashWatch(side, reports)));
        side.Add(nameof(CrossPromo), new CrossPromoModule());
        side.Add(nameof(Ab), new AbModule(side, settings));
        side.Add(nameof(Config), new ConfigModule(side, settings));
        side.Add(nameof(Analytics), new AnalyticsModule(consent, events));
        side.Add(nameof(Rate), new RateModule(settings));
        side.Add(nameof(LumenUtils), new SupportModule(panels, reports));
        side.Add(nameof(Stability), new StabilityModule());
        side.Add(nameof(Crashlytics), new ReportModule(reports));
        side.Add(FbLoginAndroidInternal.ModuleName, new LoginModule(side));
        return side;
    }
}
