namespace Twinsight.Framework.UI.Windows;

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
