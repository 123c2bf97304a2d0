namespace Twinsight.Framework.UI.Screens;

/// <summary>Lays out the row or column on the node for this device.</summary>
public sealed class DeviceSpecificLayoutGroupComponent(DeviceSpecificLayoutGroupSettings value) : DeviceSpecificComponent
{
    protected override void Apply()
    {
        if (Node.Get<Chain>() is { } group) value.Apply(group);
    }
}
