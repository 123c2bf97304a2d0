namespace Twinsight.Framework.UI.Windows;

/// <summary>The blueprints of a scene or module: <c>new UiSceneSettings().Add(PauseLayout.Build).Add(AboutLayout.Build)</c>.</summary>
public sealed class UiSceneSettings : UiSceneSettingsBase
{
    public DeviceBlueprints Phone { get; } = new();

    public DeviceBlueprints Tablet { get; } = new();

    /// <summary>Makes a window, or another part of an interface, known for both kinds of device.</summary>
    /// <param name="build">Fills the node that it is given, and returns the component that knows the parts.</param>
    public UiSceneSettings Add<T>(Func<Node, T> build, QuorScreenOrientation orientation = QuorScreenOrientation.Everything) where T : Component
    {
        var blueprint = Blueprint.Of(build, orientation);
        Phone.Add(blueprint);
        Tablet.Add(blueprint);
        return this;
    }

    public override Blueprint? GetViewController(Type type, bool isTablet) =>
        Own(isTablet).GetViewController(type) ?? Own(!isTablet).GetViewController(type);

    public override Blueprint? GetBlueprint<T>(bool isTablet) where T : class =>
        DeviceBlueprints.Find(Own(isTablet).UiBlueprints, typeof(T)) ?? DeviceBlueprints.Find(Own(!isTablet).UiBlueprints, typeof(T));

    public override Blueprint? GetView(Type type, bool isTablet, QuorScreenOrientation orientation) =>
        Own(isTablet).GetView(type, orientation) ?? Own(!isTablet).GetView(type, orientation);

    public override bool ReplaceBlueprint<T>(Blueprint blueprint, bool isTablet) where T : class =>
        DeviceBlueprints.Replace(Own(isTablet).UiBlueprints, static b => b.Type == typeof(T), blueprint);

    public override bool ReplaceViewController<T>(Blueprint blueprint, bool isTablet) where T : class =>
        DeviceBlueprints.Replace(Own(isTablet).ViewControllers, static b => b.Type.IsAssignableTo(typeof(T)), blueprint);

    public override bool ReplaceView<T>(Blueprint blueprint, bool isTablet) where T : class =>
        DeviceBlueprints.Replace(Own(isTablet).Windows, static b => b.Type.IsAssignableTo(typeof(T)), blueprint);

    public override IEnumerable<Blueprint> GetAllVc(bool isTablet) => Own(isTablet).ViewControllers;

    public override IEnumerable<Blueprint> GetAllView(bool isTablet) => Own(isTablet).Windows;

    public override IEnumerable<Blueprint> GetAllBlueprints(bool isTablet) => Own(isTablet).UiBlueprints;

    /// <summary>Adds everything that other settings have, after what is here already.</summary>
    public void CopyFrom(UiSceneSettingsBase? uiSceneSettings)
    {
        if (uiSceneSettings == null) return;
        Phone.CopyFrom(uiSceneSettings, isTablet: false);
        Tablet.CopyFrom(uiSceneSettings, isTablet: true);
    }

    private DeviceBlueprints Own(bool isTablet) => isTablet ? Tablet : Phone;
}

/// <summary>Where a window manager finds the blueprints of its windows.</summary>
/// <remarks>What the other kind of device has is used where the own kind has nothing.</remarks>
public abstract class UiSceneSettingsBase
{
    public abstract Blueprint? GetViewController(Type type, bool isTablet);

    /// <summary>A part of an interface that is no window.</summary>
    public abstract Blueprint? GetBlueprint<T>(bool isTablet) where T : class;

    public abstract Blueprint? GetView(Type type, bool isTablet, QuorScreenOrientation orientation);

    /// <summary>Puts another blueprint in the place of the first of exactly that class; false when there is none.</summary>
    public abstract bool ReplaceBlueprint<T>(Blueprint blueprint, bool isTablet) where T : class;

    public abstract bool ReplaceViewController<T>(Blueprint blueprint, bool isTablet) where T : class;

    public abstract bool ReplaceView<T>(Blueprint blueprint, bool isTablet) where T : class;

    /// <summary>All windows that are controller and view in one, for one kind of device.</summary>
    public abstract IEnumerable<Blueprint> GetAllVc(bool isTablet);

    /// <summary>All views of windows whose controller is an object of its own.</summary>
    public abstract IEnumerable<Blueprint> GetAllView(bool isTablet);

    /// <summary>All parts of an interface that are no windows.</summary>
    public abstract IEnumerable<Blueprint> GetAllBlueprints(bool isTablet);
}
