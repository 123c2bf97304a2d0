namespace Twinsight.Engine;

/// <remarks>This part manages the node's components and finds components in the tree.</remarks>
public sealed partial class Node
{
    private readonly List<Component> _components = [];

    public IReadOnlyList<Component> Components => _components;

    // Stored separately, because the renderer reads them for every node in every frame.
    internal Graphic? Graphic { get; private set; }
    internal Canvas? Canvas { get; private set; }
    internal Group? Group { get; private set; }
    internal Mask? Mask { get; private set; }
    internal Camera? Camera { get; private set; }

    /// <summary>Adds a component. If the node is active, the component is created and enabled before this method returns.</summary>
    public T Add<T>(T component) where T : Component
    {
        ThrowIfDead();
        if (component is Graphic && Graphic != null)
            throw new InvalidOperationException($"'{Path}' already draws a {Graphic.GetType().Name}; add the second graphic to another node.");
        component.Attach(this);
        _components.Add(component);
        CacheComponents(component);
        component.Refresh();
        App.Current.RedrawChanges();
        App.Current.Layout.Request(this);
        return component;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Returns the node's first component of a type or interface, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>Returns the node's component of a type, and adds one if there is none.</summary>
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Returns the first component of a type on this node or below it, or null. Inactive nodes are skipped unless requested.</summary>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if (!ActiveInTree && !inactive) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in _children)
            if (child.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    /// <summary>Returns all components of a type on this node and below it, from top to bottom.</summary>
    public List<T> AllBelow<T>(bool inactive = false) where T : class
    {
        var all = new List<T>();
        Gather(all, inactive);
        return all;
    }

    /// <summary>Returns the nearest component of a type on this node or above it, or null.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    internal void Remove(Component component)
    {
        if (!_components.Remove(component)) return;
        CacheComponents();
        component.DestroyComponent();
        App.Current.RedrawChanges();
        App.Current.Layout.Request(this);
    }

    private void Gather<T>(List<T> all, bool inactive) where T : class
    {
        if (!ActiveInTree && !inactive) return;
        foreach (var component in _components)
            if (component is T found) all.Add(found);
        foreach (var child in _children) child.Gather(all, inactive);
    }

    private void CacheComponents()
    {
        (Graphic, Canvas, Group, Mask, Camera) = (null, null, null, null, null);
        foreach (var component in _components) CacheComponents(component);
    }

    private void CacheComponents(Component component)
    {
        Graphic ??= component as Graphic;
        Canvas ??= component as Canvas;
        Group ??= component as Group;
        Mask ??= component as Mask;
        Camera ??= component as Camera;
    }

    private void RefreshComponents()
    {
        for (int i = 0; i < _components.Count; i++)
        {
            var component = _components[i];
            component.Refresh();
            // A hook may have changed the list, so start again. Refreshing a component twice does no harm.
            if (i >= _components.Count || _components[i] != component) i = -1;
        }
    }

    private void DestroyComponents()
    {
        for (int i = _components.Count - 1; i >= 0; i--)
            if (i < _components.Count) _components[i].DestroyComponent();
    }
}
