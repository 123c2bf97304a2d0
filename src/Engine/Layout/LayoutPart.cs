namespace Twinsight.Engine;

/// <summary>A component that sets its node's size or the places of its children.</summary>
public abstract class LayoutPart : Component
{
    /// <summary>The space that the result depends on; when it changes, the node is arranged anew.</summary>
    internal virtual Vector2 Room => Node.Size;

    internal Vector2 KnownRoom { get; set; } = new(float.NaN);

    /// <summary>Sets the node's own size in one direction, when that is this component's task.</summary>
    internal virtual void SetSize(int axis) { }

    /// <summary>Places the children in one direction, when that is this component's task.</summary>
    internal virtual void Place(int axis) { }

    protected override void OnEnable() => App.Current.Layout.Add(this);

    protected override void OnDisable() => App.Current.Layout.Drop(this);

    /// <summary>Sets a field and has the node arranged anew if it changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Node != null) App.Current.Layout.Request(Node);
    }
}
