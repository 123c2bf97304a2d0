namespace Twinsight.Framework.UI.Screens;

/// <summary>Places the node for this device.</summary>
public sealed class DeviceSpecificRectNodeComponent(DeviceSpecificRectNode value) : DeviceSpecificComponent
{
    protected override void Apply() => value.Apply(Node);
}
