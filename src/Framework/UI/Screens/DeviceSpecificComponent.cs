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
