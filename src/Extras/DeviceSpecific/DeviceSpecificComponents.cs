namespace Twinsight.Framework.UI.Screens;

/// <summary>The base of components that adapt their node to the device, and again when the screen is rotated.</summary>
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

/// <summary>Sets the node's position and size for the current device.</summary>
public sealed class DeviceSpecificRectNodeComponent(DeviceSpecificRectNode value) : DeviceSpecificComponent
{
    protected override void Apply() => value.Apply(Node);
}

/// <summary>Sets the node's minimum, preferred and flexible size for the current device.</summary>
public sealed class DeviceSpecificLayoutElementComponent(DeviceSpecificLayoutElementSettings value) : DeviceSpecificComponent
{
    protected override void Apply() => value.Apply(Node.GetOrAdd<LayoutItem>());
}

/// <summary>Sets the layout of the row or column on the node for the current device.</summary>
public sealed class DeviceSpecificLayoutGroupComponent(DeviceSpecificLayoutGroupSettings value) : DeviceSpecificComponent
{
    protected override void Apply()
    {
        if (Node.Get<LinearLayout>() is { } group) value.Apply(group);
    }
}
