namespace Twinsight.Framework.Core;

/// <summary>A pool that keeps unused copies of a template and reuses them.</summary>
public sealed class ZentPool<T> where T : Component
{
    private readonly Stack<T> _pool = new();
    private readonly Template _objectBlueprint;
    private readonly Node? _parent;

    /// <param name="cacheInChildren">Whether to add the copies that already exist below the parent.</param>
    public ZentPool(Template blueprint, Node? parent, bool cacheInChildren)
    {
        ArgumentNullException.ThrowIfNull(blueprint);
        _objectBlueprint = blueprint;
        _parent = parent;
        if (parent == null || !cacheInChildren) return;
        // The pool returns the copy added last, so the first child is added last.
        var children = parent.AllBelow<T>(inactive: true);
        for (int i = children.Count - 1; i >= 0; i--)
            if (children[i].Node != parent) ReturnToPool(children[i]);
    }

    public T GetObject(bool isActivate) => GetObject(null, isActivate);

    public T GetObject(string? name, bool isActivate) => GetObject(_parent, name, isActivate);

    public T GetObject(Node? parent, string? name, bool isActivate)
    {
        var copy = TakeIdle();
        if (copy == null) copy = _objectBlueprint.Create<T>(parent);
        else copy.Node.MoveTo(parent ?? App.Current.Scenes.Active.Root, keepOnScreen: false);
        if (!string.IsNullOrEmpty(name)) copy.Node.Name = name;
        if (isActivate) copy.Node.Active = true;
        return copy;
    }

    /// <summary>Returns a copy to the pool and deactivates its node, which also stops its routines.</summary>
    public void ReturnToPool(T? obj)
    {
        if (obj == null || _pool.Contains(obj)) return;
        _pool.Push(obj);
        obj.Node.Active = false;
    }

    public void ReturnToPool(IEnumerable<T> objs)
    {
        foreach (var obj in objs) ReturnToPool(obj);
    }

    private T? TakeIdle()
    {
        // Copies may have been destroyed with their scene.
        while (_pool.TryPop(out var copy))
            if (copy.IsAlive()) return copy;
        return null;
    }
}

/// <summary>A pool that also keeps a list of the copies in use, in the order in which they were requested.</summary>
public sealed class ZentPoolExtended<T> where T : Component
{
    private readonly List<T> _pool = [];
    private readonly List<T> _active = [];
    private readonly Template _objectBlueprint;
    private readonly Node? _parent;

    /// <param name="cacheInChildren">Whether to add the copies that already exist below the parent.</param>
    /// <param name="dontDisable">Whether active ones of these copies count as in use; otherwise they are deactivated.</param>
    public ZentPoolExtended(Template blueprint, Node? parent, bool cacheInChildren, bool dontDisable)
    {
        ArgumentNullException.ThrowIfNull(blueprint);
        _objectBlueprint = blueprint;
        _parent = parent;
        if (parent == null || !cacheInChildren) return;
        foreach (var child in parent.AllBelow<T>(inactive: true))
        {
            if (child.Node == parent) continue;
            if (dontDisable && child.Node.Active) _active.Add(child);
            else ReturnToPool(child);
        }
    }

    public IReadOnlyList<T> Active => _active;

    public Template ObjectBlueprint => _objectBlueprint;

    /// <summary>Returns the copy in use at an index, or takes another one from the pool.</summary>
    public T GetObject(bool isActive, int index)
    {
        RemoveDestroyed();
        return index < _active.Count ? _active[index] : GetObject(isActive);
    }

    public T GetObject(bool isActivate) => CreateObject(null, isActivate);

    public T GetObject(string? name, bool isActivate) => CreateObject(name, isActivate);

    public void ReturnToPool(T obj)
    {
        _pool.Add(obj);
        obj.Node.Active = false;
        _active.Remove(obj);
    }

    /// <summary>Returns all copies in use to the pool, except the first ones.</summary>
    public void ReturnToPool(int restCount)
    {
        for (int i = _active.Count - 1; i >= restCount; i--) ReturnToPool(_active[i]);
    }

    public void ReturnToPool(IEnumerable<T> objs)
    {
        // Iterates over a copy of the sequence, which may be the list of copies in use itself.
        foreach (var obj in objs.ToArray()) ReturnToPool(obj);
    }

    // Only a newly created copy gets the name; a reused one keeps its own.
    private T CreateObject(string? name, bool isActivate)
    {
        RemoveDestroyed();
        T copy;
        if (_pool.Count > 0)
        {
            copy = _pool[^1];
            _pool.RemoveAt(_pool.Count - 1);
        }
        else
        {
            copy = _objectBlueprint.Create<T>(_parent);
            if (!string.IsNullOrEmpty(name)) copy.Node.Name = name;
        }
        if (isActivate) copy.Node.Active = true;
        _active.Add(copy);
        return copy;
    }

    // Copies may have been destroyed with their scene.
    private void RemoveDestroyed()
    {
        _pool.RemoveAll(static copy => copy.IsDestroyed);
        _active.RemoveAll(static copy => copy.IsDestroyed);
    }
}

/// <summary>Creates a template's nodes and returns one of their components.</summary>
internal static class TemplateExtensions
{
    public static T Create<T>(this Template template, Node? parent) where T : Component =>
        template.Create(parent).GetBelow<T>(inactive: true)
        ?? throw new InvalidOperationException($"The template '{template.Name}' has no {typeof(T).Name}, so it can't be used for this pool.");
}
