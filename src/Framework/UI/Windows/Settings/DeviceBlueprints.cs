namespace Twinsight.Framework.UI.Windows;

/// <summary>The blueprints for one kind of device.</summary>
public sealed class DeviceBlueprints
{
    /// <summary>Views of windows whose controller is an object of its own.</summary>
    public List<Blueprint> Windows { get; } = [];

    /// <summary>Windows that are controller and view in one.</summary>
    public List<Blueprint> ViewControllers { get; } = [];

    /// <summary>Everything else, such as banners.</summary>
    public List<Blueprint> UiBlueprints { get; } = [];

    /// <summary>Makes a class known, in the list where it belongs.</summary>
    public void Add<T>(Func<Node, T> build, QuorScreenOrientation orientation = QuorScreenOrientation.Everything) where T : Component =>
        Add(Blueprint.Of(build, orientation));

    /// <summary>The first view of a class that suits the orientation, else the first of the class.</summary>
    public Blueprint? GetView(Type type, QuorScreenOrientation orientation) =>
        Windows.Find(b => b.Type.IsAssignableTo(type) && (b.Orientation & orientation) != 0) ?? Find(Windows, type);

    public Blueprint? GetViewController(Type type) => Find(ViewControllers, type);

    internal static Blueprint? Find(List<Blueprint> list, Type type) => list.Find(b => b.Type.IsAssignableTo(type));

    internal static bool Replace(List<Blueprint> list, Predicate<Blueprint> old, Blueprint blueprint)
    {
        int index = list.FindIndex(old);
        if (index >= 0) list[index] = blueprint;
        return index >= 0;
    }

    internal void CopyFrom(UiSceneSettingsBase settings, bool isTablet)
    {
        Windows.AddRange(settings.GetAllView(isTablet));
        ViewControllers.AddRange(settings.GetAllVc(isTablet));
        UiBlueprints.AddRange(settings.GetAllBlueprints(isTablet));
    }

    internal void Add(Blueprint blueprint)
    {
        var list = blueprint.Type.IsAssignableTo(typeof(AbstractWindowView)) ? Windows
            : blueprint.Type.IsAssignableTo(typeof(IWindowViewController)) ? ViewControllers
            : UiBlueprints;
        list.Add(blueprint);
    }
}
