namespace Twinsight.Framework.Platform;

/// <summary>Names this player and this installation by random ids that are made once. There is no id for advertisers.</summary>
internal sealed class IdModule : NativeModule
{
    private const string UserKey = "device.quid";

    public IdModule()
    {
        Answer("GetQuid", () => IdOf(UserKey));
        Do<string>("SetQuid", id => App.Current.Preferences.SetText(UserKey, id));
        Answer("GetQuorAppId", () => IdOf("device.app"));
        Answer("GetInstallationId", () => IdOf("device.installation"));
        Answer("GetAdvertisingId", () => "");
    }

    private static string IdOf(string key)
    {
        var preferences = App.Current.Preferences;
        if (!preferences.Has(key)) preferences.SetText(key, Guid.NewGuid().ToString());
        return preferences.GetText(key);
    }
}
