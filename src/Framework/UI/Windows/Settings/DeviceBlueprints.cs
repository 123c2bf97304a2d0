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

/// <summary>Builds a window's view, or another part of an interface, again and again.</summary>
public sealed class Blueprint
{
    private readonly Template _template;

    private Blueprint(Type type, QuorScreenOrientation orientation, Template template) => (Type, Orientation, _template) = (type, orientation, template);

    /// <summary>The class of the component that comes out.</summary>
    public Type Type { get; }

    /// <summary>The orientations that it is made for.</summary>
    public QuorScreenOrientation Orientation { get; }

    /// <param name="build">Fills the node that it is given, and returns the component that knows the parts.</param>
    public static Blueprint Of<T>(Func<Node, T> build, QuorScreenOrientation orientation = QuorScreenOrientation.Everything) where T : Component =>
        new(typeof(T), orientation, new Template(typeof(T).Name, node =>
        {
            // What a player does reaches a window only while its manager says so.
            if (typeof(T).IsAssignableTo(typeof(AbstractWindowView)) || typeof(T).IsAssignableTo(typeof(IWindowViewController)))
                node.Stretch().Add(new InputGate { Enabled = false });
            node.Add(build(node));
        }));

    /// <summary>Builds one below the parent.</summary>
    public T Create<T>(Node parent) where T : class =>
        _template.Create(parent).Get<T>() ?? throw new InvalidOperationException($"The blueprint of {Type.Name} makes no {typeof(T).Name}.");
}
