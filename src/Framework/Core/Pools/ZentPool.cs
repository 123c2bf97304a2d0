namespace Twinsight.Framework.Core;

/// <summary>Keeps copies of one template that are out of use, and hands them out again.</summary>
public sealed class ZentPool<T> where T : Component
{
    private readonly Stack<T> _pool = new();
    private readonly Template _objectBlueprint;
    private readonly Node? _parent;

    /// <param name="cacheInChildren">Whether the copies that already stand below the parent are taken in.</param>
    public ZentPool(Template blueprint, Node? parent, bool cacheInChildren)
    {
        ArgumentNullException.ThrowIfNull(blueprint);
        _objectBlueprint = blueprint;
        _parent = parent;
        if (parent == null || !cacheInChildren) return;
        // The first child is to be handed out first, so it goes in last.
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

    /// <summary>Takes a copy back; switching it off ends its routines.</summary>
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
        // Copies may have died with their scene.
        while (_pool.TryPop(out var copy))
            if (copy.IsAlive()) return copy;
        return null;
    }
}
