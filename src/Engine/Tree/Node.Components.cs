namespace Twinsight.Engine;

/// <remarks>What a node consists of, and how its parts find each other.</remarks>
public sealed partial class Node
{
    private readonly List<Component> _components = [];

    public IReadOnlyList<Component> Components => _components;

    // The drawing pass reads these for every node in every frame, so they are kept at hand.
    internal Graphic? Graphic { get; private set; }
    internal Canvas? Canvas { get; private set; }
    internal Group? Group { get; private set; }
    internal Mask? Mask { get; private set; }
    internal Camera? Camera { get; private set; }

    /// <summary>Adds a component; on an active node it is created and enabled before this returns.</summary>
    public T Add<T>(T component) where T : Component
    {
        ThrowIfDead();
        if (component is Graphic && Graphic != null)
            throw new InvalidOperationException($"'{Path}' draws a {Graphic.GetType().Name} already; a second graphic needs a node of its own.");
        component.Attach(this);
        _components.Add(component);
        KeepAtHand(component);
        component.Refresh();
        App.Current.RedrawChanges();
        App.Current.Layout.Request(this);
        return component;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>The node's first component of a type or interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The component, which is added when the node has none yet.</summary>
    public T Need<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first on this node or below it; inactive nodes are passed over unless asked for.</summary>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if (!ActiveInTree && !inactive) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in _children)
            if (child.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    /// <summary>All on this node and below it, from top to bottom.</summary>
    public List<T> AllBelow<T>(bool inactive = false) where T : class
    {
        var all = new List<T>();
        Gather(all, inactive);
        return all;
    }

    /// <summary>The nearest on this node or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    internal void Remove(Component component)
    {
        if (!_components.Remove(component)) return;
        KeepAtHand();
        component.Die();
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

    private void KeepAtHand()
    {
        (Graphic, Canvas, Group, Mask, Camera) = (null, null, null, null, null);
        foreach (var component in _components) KeepAtHand(component);
    }

    private void KeepAtHand(Component component)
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
            // A hook may have removed it, and another one slipped into its place.
            if (i >= _components.Count || _components[i] != component) i = -1;
        }
    }

    private void DestroyComponents()
    {
        for (int i = _components.Count - 1; i >= 0; i--)
            if (i < _components.Count) _components[i].Die();
    }
}
