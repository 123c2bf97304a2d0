namespace Twinsight.Framework.UI.Windows;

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
