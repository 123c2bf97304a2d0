namespace Twinsight.Framework.UI.Windows;

/// <summary>The blueprints for one type of device.</summary>
public sealed class DeviceBlueprints
{
    /// <summary>The views of windows with a separate controller.</summary>
    public List<Blueprint> Windows { get; } = [];

    /// <summary>The windows whose controller and view are the same component.</summary>
    public List<Blueprint> ViewControllers { get; } = [];

    /// <summary>All other elements, such as banners.</summary>
    public List<Blueprint> UiBlueprints { get; } = [];

    /// <summary>Adds a blueprint for a class to the matching list.</summary>
    public void Add<T>(Func<Node, T> build, QuorScreenOrientation orientation = QuorScreenOrientation.Everything) where T : Component =>
        Add(Blueprint.Of(build, orientation));

    /// <summary>Returns the first view of a class that supports the orientation, or else the first of the class; null if there is none.</summary>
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

/// <summary>A template for creating a window's view or another element.</summary>
public sealed class Blueprint
{
    private readonly Template _template;

    private Blueprint(Type type, QuorScreenOrientation orientation, Template template) => (Type, Orientation, _template) = (type, orientation, template);

    /// <summary>The class of the component that is created.</summary>
    public Type Type { get; }

    /// <summary>The orientations that the view supports.</summary>
    public QuorScreenOrientation Orientation { get; }

    /// <param name="build">Adds the content to the given node, and returns the component for it.</param>
    public static Blueprint Of<T>(Func<Node, T> build, QuorScreenOrientation orientation = QuorScreenOrientation.Everything) where T : Component =>
        new(typeof(T), orientation, new Template(typeof(T).Name, node =>
        {
            // A window only receives input after its manager has enabled it.
            if (typeof(T).IsAssignableTo(typeof(AbstractWindowView)) || typeof(T).IsAssignableTo(typeof(IWindowViewController)))
                node.Stretch().Add(new InputGate { Enabled = false });
            node.Add(build(node));
        }));

    /// <summary>Creates the view or element as a child of the parent.</summary>
    public T Create<T>(Node parent) where T : class =>
        _template.Create(parent).Get<T>() ?? throw new InvalidOperationException($"The blueprint of {Type.Name} does not create a {typeof(T).Name}.");
}
