using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Provides the player's groups in A/B tests. The game waits for this answer, so it is always sent.</summary>
internal sealed class AbModule : NativeModule
{
    public AbModule(NativeModules nativeModules, PlatformSettings settings)
    {
        AddAction("AbTestInit", Tell);
        AddAction<string>("AbTestInit", _ => Tell());
        AddFunction<string, string>("GetAbTestGroup", test => settings.AbGroups.GetValueOrDefault(test, ""));

        void Tell() => nativeModules.Send("EABTestUpdated", JsonSerializer.Serialize(settings.AbGroups));
    }
}

/// <summary>Writes the game's events to a log file on this computer, but only with the player's consent.</summary>
internal sealed class AnalyticsModule : NativeModule
{
    private readonly SortedDictionary<string, string> _common = new(StringComparer.Ordinal);

    public AnalyticsModule(ConsentModule consent, LocalLog events)
    {
        AddAction<string, string>("AnalyticsSendEvent", (name, json) =>
        {
            if (consent.IsGiven) events.Write(_common.Count == 0 ? $"{name} {json}" : $"{name} {json} {JsonSerializer.Serialize(_common)}");
        });
        AddAction<string, string>("AnalyticsSetProperty", (key, value) => _common[key] = value);
        AddAction<string>("AnalyticsRemoveProperty", key => _common.Remove(key));
    }
}

/// <summary>Sends the remote values to the game.</summary>
internal sealed class ConfigModule : NativeModule
{
    public ConfigModule(NativeModules nativeModules, PlatformSettings settings) =>
        AddAction("ConfigInit", () => nativeModules.Send("EConfigReceived", JsonSerializer.Serialize(new { config = settings.Config.ToJsonString() })));
}

/// <summary>The module for ads of the company's other games. It never has one to show.</summary>
internal sealed class CrossPromoModule : NativeModule
{
    public CrossPromoModule()
    {
        AddAction("CrossPromoInit", () => { });
        AddFunction("CrossPromoShow", () => false);
    }
}

/// <summary>The module for logging in with a social network. Not available on computers, so every login fails.</summary>
internal sealed class LoginModule : NativeModule
{
    public const string Name = "FacebookLogin";

    private const string Refusal = """{"error":"not available on this computer","code":-3}""";

    public LoginModule(NativeModules nativeModules)
    {
        AddAction<string>("FacebookLoginInit", _ => { });
        AddAction("Facebook_Login", () => nativeModules.Send("Facebook_LoginFailed", Refusal));
        AddAction("Facebook_Logout", () => { });
        AddFunction("Facebook_IsLoggedIn", () => false);
        AddAction("Facebook_UserData", () => nativeModules.Send("Facebook_UserDataFailed", Refusal));
    }
}

/// <summary>The core module. Desktop windows have no status bar, and the system controls the volume, so most of its methods do nothing.</summary>
internal sealed class PluginModule : NativeModule
{
    public PluginModule(NativeModules nativeModules)
    {
        AddFunction("GetModuleVersion", () => "4.18");
        AddAction<string, JavaMessageHandler>("LumenInit", (_, handler) => nativeModules.SetHandler(handler));
        AddAction<JavaMessageHandler>("RegisterMessageHandler", nativeModules.SetHandler);
        AddAction("ShowStatusBar", () => { });
        AddAction("HideStatusBar", () => { });
        AddFunction<int, bool>("isStreamMute", _ => false);
        AddFunction<int, int>("getStreamVolume", _ => 100);
    }
}

/// <summary>Opens the web page where the game can be rated. Desktop systems have no rating dialog.</summary>
internal sealed class RateModule : NativeModule
{
    public RateModule(PlatformSettings settings)
    {
        AddAction("RateInit", () => { });
        AddFunction<string, bool>("RateDialogShow", _ => false);
        AddAction<string>("openAppInPlayStore", _ => App.Current.Device.OpenAddress(settings.StorePage));
    }
}

/// <summary>Provides the free disk space.</summary>
internal sealed class StabilityModule : NativeModule
{
    public StabilityModule() => AddFunction("GetAvailableDiskMemoryBytes", () => App.Current.Device.FreeDisk);
}

/// <summary>Provides the player's language, the support page and a log for errors.</summary>
internal sealed class SupportModule : NativeModule
{
    public SupportModule(IPlayerPanels panels, LocalLog reports)
    {
        AddFunction("GetLocale", () => App.Current.Device.Languages[0]);
        AddAction<string>("ShowUserTickets", _ => panels.Open(PanelPage.Support, _ => { }));
        AddAction<string>("ShowHelpCenter", _ => panels.Open(PanelPage.Support, _ => { }));
        AddAction<string, string>("CheckTicketsInZendeskFromLumen", (node, method) => App.Current.Routines.Run(AnswerCount(node, method)));
        AddAction<string>("LogLumenMessage", reports.Write);
        AddAction<Exception>("LogLumenException", exception => reports.Write(exception.ToString()));
    }

    /// <summary>Always reports 0 unread messages, because there is no support server.</summary>
    private static IEnumerator<Wait> AnswerCount(string node, string method)
    {
        yield return Wait.NextFrame;
        foreach (var target in App.Current.Root.AllBelow<INativeTarget>())
            if (target is Component component && component.Node.Name == node) target.Call(method, "0");
    }
}

/// <summary>Provides random ids for the player and the installation, which are created once. The advertising id is empty.</summary>
internal sealed class IdModule : NativeModule
{
    private const string UserKey = "device.quid";

    public IdModule()
    {
        AddFunction("GetQuid", () => IdOf(UserKey));
        AddAction<string>("SetQuid", id => App.Current.Preferences.SetText(UserKey, id));
        AddFunction("GetQuorAppId", () => IdOf("device.app"));
        AddFunction("GetInstallationId", () => IdOf("device.installation"));
        AddFunction("GetAdvertisingId", () => "");
    }

    private static string IdOf(string key)
    {
        var preferences = App.Current.Preferences;
        if (!preferences.Has(key)) preferences.SetText(key, NewId());
        return preferences.GetText(key);
    }

    private static string NewId()
    {
        Span<byte> bytes = stackalloc byte[16];
        App.Current.Random.NextBytes(bytes);
        return new Guid(bytes).ToString();
    }
}
