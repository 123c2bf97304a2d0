namespace Twinsight.Engine;

/// <summary>One named thing in the tree: it has a place, components that make it do something, and children.</summary>
/// <remarks>
/// World pictures and interface elements are nodes alike. This file holds the tree itself;
/// <c>Node.Place.cs</c> says where a node is, <c>Node.Components.cs</c> what it consists of.
/// </remarks>
public sealed partial class Node
{
    private readonly List<Node> _children = [];
    private bool _active = true;
    private bool _doomed;
    private string? _layer;
    private int? _order;

    /// <summary>Makes a node under the parent given, else at the top of the active scene.</summary>
    public Node(string name, Node? parent = null)
    {
        Name = name;
        parent ??= App.Current.Scenes.Active.Root;
        parent.ThrowIfDead();
        Parent = parent;
        parent._children.Add(this);
        ActiveInTree = parent.ActiveInTree;
        parent.ChildrenChanged();
    }

    /// <summary>Makes the root of a tree; only the app has one.</summary>
    internal Node()
    {
        Name = "";
        ActiveInTree = true;
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    public Node? Parent { get; private set; }

    public IReadOnlyList<Node> Children => _children;

    // For the loops of every frame: walking the list itself allocates nothing.
    internal List<Node> ChildList => _children;

    /// <summary>True once the node has been destroyed; a reference to it is then good for nothing else.</summary>
    public bool IsDead { get; private set; }

    /// <summary>The named layer that cameras and hit tests choose by; it is the parent's until another one is set.</summary>
    public string Layer
    {
        get => _layer ?? Parent?.Layer ?? RenderLayers.Default;
        set
        {
            _layer = value;
            OwnLayer = RenderLayers.Bit(value);
            App.Current.RedrawChanges();
        }
    }

    /// <summary>The bit of its own layer; 0 while it is on its parent's.</summary>
    internal uint OwnLayer { get; private set; }

    internal uint LayerBit => OwnLayer != 0 ? OwnLayer : Parent?.LayerBit ?? 1;

    /// <summary>
    /// Null: drawn where the node stands in the tree. A number: drawn with all below it among everything else, higher
    /// numbers over lower ones.
    /// </summary>
    public int? Order
    {
        get => _order;
        set
        {
            _order = value;
            App.Current.RedrawChanges();
        }
    }

    /// <summary>The node's own switch; it shows and works only while all above it are on as well.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || IsDead) return;
            _active = value;
            RefreshActive();
        }
    }

    public bool ActiveInTree { get; private set; }

    /// <summary>The node's place among its siblings; later ones are drawn over earlier ones.</summary>
    public int Index
    {
        get => Parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null) return;
            int from = Index, to = Math.Clamp(value, 0, Parent._children.Count - 1);
            if (from == to) return;
            Parent._children.RemoveAt(from);
            Parent._children.Insert(to, this);
            Parent.ChildrenChanged();
        }
    }

    /// <summary>The names from the scene down to this node, for messages.</summary>
    public string Path => Parent is { Parent: not null } ? $"{Parent.Path}/{Name}" : Name;

    public void ToFront() => Index = int.MaxValue;

    public void ToBack() => Index = 0;

    /// <summary>Moves the node under another parent, with its place on the screen kept or its local place kept.</summary>
    public void MoveTo(Node parent, bool keepOnScreen = true)
    {
        parent.ThrowIfDead();
        for (var above = parent; above != null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"'{Path}' can't be moved under '{parent.Path}', which is part of it.");
        var (world, depth) = (ToWorld, Depth);
        // Between a camera's world and an overlay, one place on the screen has two names.
        bool changesWorld = keepOnScreen && parent.RootCanvas != RootCanvas;
        if (changesWorld) world *= View;
        var old = Parent;
        old?._children.Remove(this);
        old?.ChildrenChanged();
        Parent = parent;
        parent._children.Add(this);
        MarkMoved();
        if (changesWorld && Matrix3x2.Invert(View, out var back)) world *= back;
        if (keepOnScreen) TakeWorldPlace(world, depth);
        parent.ChildrenChanged();
        RefreshActive();
    }

    /// <summary>The node at a path of names below this one, such as "Body/Title"; null when there is none.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var part in path.Split('/'))
        {
            node = node._children.Find(c => c.Name == part);
            if (node == null) return null;
        }
        return node;
    }

    /// <summary>Whether this node is the other one or stands somewhere below it.</summary>
    public bool IsWithin(Node other)
    {
        for (var node = this; node != null; node = node.Parent)
            if (node == other) return true;
        return false;
    }

    /// <summary>Destroys the node and all below it when the frame ends.</summary>
    public void Destroy()
    {
        if (_doomed || IsDead) return;
        _doomed = true;
        App.Current.Bury(this);
    }

    /// <summary>Destroys the node and all below it before the call returns.</summary>
    public void DestroyNow()
    {
        if (IsDead) return;
        SetActiveInTree(false);
        Die();
        var parent = Parent;
        parent?._children.Remove(this);
        Parent = null;
        parent?.ChildrenChanged();
    }

    /// <summary>Survives scene changes from now on.</summary>
    public void KeepForever() => MoveTo(App.Current.Scenes.Lasting.Root);

    public override string ToString() => IsDead ? $"{Name} (destroyed)" : Path;

    private void Die()
    {
        // Children first, from the last: a component may still use what is above it while it ends.
        for (int i = _children.Count - 1; i >= 0; i--)
            if (i < _children.Count) _children[i].Die();
        DestroyComponents();
        IsDead = true;
    }

    private void RefreshActive() => SetActiveInTree(_active && (Parent?.ActiveInTree ?? true));

    private void SetActiveInTree(bool active)
    {
        if (ActiveInTree == active) return;
        ActiveInTree = active;
        App.Current.RedrawChanges();
        App.Current.Layout.Request(Parent);
        RefreshComponents();
        for (int i = 0; i < _children.Count && ActiveInTree == active; i++)
        {
            var child = _children[i];
            child.RefreshActive();
            // A hook may have moved or destroyed it, and another one slipped into its place; asking again costs little.
            if (i >= _children.Count || _children[i] != child) i = -1;
        }
    }

    private void ChildrenChanged()
    {
        App.Current.RedrawChanges();
        App.Current.Layout.Request(this);
    }

    private void ThrowIfDead()
    {
        if (IsDead) throw new InvalidOperationException($"The node '{Name}' has been destroyed and can't take children.");
    }
}
