namespace Twinsight.Framework.Platform;

/// <summary>Knows how much room the disk has left.</summary>
internal sealed class StabilityModule : NativeModule
{
    public StabilityModule() => Answer("GetAvailableDiskMemoryBytes", () => App.Current.Device.FreeDisk);
}
