namespace Twinsight.Framework.UI.Windows;

/// <summary>The blueprints of a scene or module: <c>new UiSceneSettings().Add(LoadingScreen.Build).Add(BlurBackView.Build)</c>.</summary>
public sealed class UiSceneSettings : UiSceneSettingsBase
{
    public DeviceBlueprints Phone { get; } = new();

    public DeviceBlueprints Tablet { get; } = new();

    /// <summary>Adds a window or another element, for both types of device.</summary>
    /// <param name="build">Adds the content to the given node, and returns the component for it.</param>
    public UiSceneSettings Add<T>(Func<Node, T> build, QuorScreenOrientation orientation = QuorScreenOrientation.Everything) where T : Component
    {
        var blueprint = Blueprint.Of(build, orientation);
        Phone.Add(blueprint);
        Tablet.Add(blueprint);
        return this;
    }

    public override Blueprint? GetViewController(Type type, bool isTablet) =>
        GetDeviceBlueprints(isTablet).GetViewController(type) ?? GetDeviceBlueprints(!isTablet).GetViewController(type);

    public override Blueprint? GetBlueprint<T>(bool isTablet) where T : class =>
        DeviceBlueprints.Find(GetDeviceBlueprints(isTablet).UiBlueprints, typeof(T)) ?? DeviceBlueprints.Find(
            GetDeviceBlueprints(!isTablet).UiBlueprints, typeof(T));

    public override Blueprint? GetView(Type type, bool isTablet, QuorScreenOrientation orientation) =>
        GetDeviceBlueprints(isTablet).GetView(type, orientation) ?? GetDeviceBlueprints(!isTablet).GetView(type, orientation);

    public override bool ReplaceBlueprint<T>(Blueprint blueprint, bool isTablet) where T : class =>
        DeviceBlueprints.Replace(GetDeviceBlueprints(isTablet).UiBlueprints, static b => b.Type == typeof(T), blueprint);

    public override bool ReplaceViewController<T>(Blueprint blueprint, bool isTablet) where T : class =>
        DeviceBlueprints.Replace(GetDeviceBlueprints(isTablet).ViewControllers, static b => b.Type.IsAssignableTo(typeof(T)), blueprint);

    public override bool ReplaceView<T>(Blueprint blueprint, bool isTablet) where T : class =>
        DeviceBlueprints.Replace(GetDeviceBlueprints(isTablet).Windows, static b => b.Type.IsAssignableTo(typeof(T)), blueprint);

    public override IEnumerable<Blueprint> GetAllVc(bool isTablet) => GetDeviceBlueprints(isTablet).ViewControllers;

    public override IEnumerable<Blueprint> GetAllView(bool isTablet) => GetDeviceBlueprints(isTablet).Windows;

    public override IEnumerable<Blueprint> GetAllBlueprints(bool isTablet) => GetDeviceBlueprints(isTablet).UiBlueprints;

    /// <summary>Appends all blueprints of other settings.</summary>
    public void CopyFrom(UiSceneSettingsBase? uiSceneSettings)
    {
        if (uiSceneSettings == null) return;
        Phone.CopyFrom(uiSceneSettings, isTablet: false);
        Tablet.CopyFrom(uiSceneSettings, isTablet: true);
    }

    private DeviceBlueprints GetDeviceBlueprints(bool isTablet) => isTablet ? Tablet : Phone;
}

/// <summary>Provides the blueprints of the windows for a window manager.</summary>
/// <remarks>If there is no blueprint for the current type of device, that of the other type is used.</remarks>
public abstract class UiSceneSettingsBase
{
    public abstract Blueprint? GetViewController(Type type, bool isTablet);

    /// <summary>Returns the blueprint of an element that is not a window.</summary>
    public abstract Blueprint? GetBlueprint<T>(bool isTablet) where T : class;

    public abstract Blueprint? GetView(Type type, bool isTablet, QuorScreenOrientation orientation);

    /// <summary>Replaces the first blueprint of exactly this class. Returns false if there is none.</summary>
    public abstract bool ReplaceBlueprint<T>(Blueprint blueprint, bool isTablet) where T : class;

    public abstract bool ReplaceViewController<T>(Blueprint blueprint, bool isTablet) where T : class;

    public abstract bool ReplaceView<T>(Blueprint blueprint, bool isTablet) where T : class;

    /// <summary>Returns all windows for one type of device whose controller and view are the same component.</summary>
    public abstract IEnumerable<Blueprint> GetAllVc(bool isTablet);

    /// <summary>Returns all views of windows with a separate controller, for one type of device.</summary>
    public abstract IEnumerable<Blueprint> GetAllView(bool isTablet);

    /// <summary>Returns all elements that are not windows, for one type of device.</summary>
    public abstract IEnumerable<Blueprint> GetAllBlueprints(bool isTablet);
}
