namespace Twinsight.Framework.UI.Screens;

/// <summary>Gives the node the room that it wants on this device.</summary>
public sealed class DeviceSpecificLayoutElementComponent(DeviceSpecificLayoutElementSettings value) : DeviceSpecificComponent
{
    protected override void Apply() => value.Apply(Node.Need<LayoutItem>());
}
