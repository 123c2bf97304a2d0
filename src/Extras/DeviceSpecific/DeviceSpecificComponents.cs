namespace Twinsight.Framework.UI.Screens;

/// <summary>The base of components that lay their node out for the device, and again when the screen is turned.</summary>
public abstract class DeviceSpecificComponent : Component
{
    private WindowsManager? _manager;

    protected virtual WindowsManager? SetupWindowManager() =>
        Node.GetAbove<WindowsManager>() ?? (ProjectContext.IsProjectContext ? ProjectContext.GetInstance<WindowsManager>() : null);

    protected abstract void Apply();

    protected virtual void OnOrientationChanged(QuorScreenOrientation orientation) => Apply();

    protected override void OnCreate()
    {
        _manager = SetupWindowManager();
        if (_manager != null) _manager.OrientationChanged += OnOrientationChanged;
        Apply();
    }

    protected override void OnDestroy()
    {
        if (_manager != null) _manager.OrientationChanged -= OnOrientationChanged;
    }
}

/// <summary>Places the node for this device.</summary>
public sealed class DeviceSpecificRectNodeComponent(DeviceSpecificRectNode value) : DeviceSpecificComponent
{
    protected override void Apply() => value.Apply(Node);
}

/// <summary>Gives the node the room that it wants on this device.</summary>
public sealed class DeviceSpecificLayoutElementComponent(DeviceSpecificLayoutElementSettings value) : DeviceSpecificComponent
{
    protected override void Apply() => value.Apply(Node.Need<LayoutItem>());
}

/// <summary>Lays out the row or column on the node for this device.</summary>
public sealed class DeviceSpecificLayoutGroupComponent(DeviceSpecificLayoutGroupSettings value) : DeviceSpecificComponent
{
    protected override void Apply()
    {
        if (Node.Get<Chain>() is { } group) value.Apply(group);
    }
}
