namespace Twinsight.Framework.Platform;

/// <summary>Leads to where the game can be rated. A desktop has no dialog of its own for that.</summary>
internal sealed class RateModule : NativeModule
{
    public RateModule(PlatformSettings settings)
    {
        Do("RateInit", () => { });
        Answer<string, bool>("RateDialogShow", _ => false);
        Do<string>("openAppInPlayStore", _ => App.Current.Device.OpenAddress(settings.StorePage));
    }
}
