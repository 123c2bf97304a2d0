namespace Twinsight.Engine;

/// <summary>The base class of components that set their node's size or arrange its children.</summary>
public abstract class LayoutPart : Component
{
    /// <summary>The size that the layout depends on. When it changes, the node is arranged again.</summary>
    internal virtual Vector2 AvailableSize => Node.Size;

    internal Vector2 LastAvailableSize { get; set; } = new(float.NaN);

    /// <summary>Sets the node's size in one direction, if the component does that.</summary>
    internal virtual void SetSize(int axis) { }

    /// <summary>Arranges the children in one direction, if the component does that.</summary>
    internal virtual void Place(int axis) { }

    protected override void OnEnable() => App.Current.Layout.Add(this);

    protected override void OnDisable() => App.Current.Layout.Remove(this);

    /// <summary>Sets a field and requests a new layout if the value changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Node != null) App.Current.Layout.Request(Node);
    }
}
