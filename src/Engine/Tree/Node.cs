namespace Twinsight.Engine;

/// <summary>A named object in the tree, with a position, components for its behaviour, and children.</summary>
/// <remarks>
/// Objects of the world and elements of the interface are both nodes. This file contains the tree, <c>Node.Place.cs</c> the position and size,
/// and <c>Node.Components.cs</c> the components.
/// </remarks>
public sealed partial class Node
{
    private readonly List<Node> _children = [];
    private bool _active = true;
    private bool _isDestroyQueued;
    private string? _layer;
    private int? _order;

    /// <summary>Creates a node below a parent, or at the top of the active scene.</summary>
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

    /// <summary>Creates the root of the tree; only used by the app.</summary>
    internal Node()
    {
        Name = "";
        ActiveInTree = true;
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    public Node? Parent { get; private set; }

    public IReadOnlyList<Node> Children => _children;

    // For loops that run in every frame: reading the list directly allocates no memory.
    internal List<Node> ChildList => _children;

    /// <summary>Whether the node has been destroyed and must not be used any more.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>The name of the node's layer, by which cameras and hit tests select nodes. By default it is that of the parent.</summary>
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

    /// <summary>The bit of the node's own layer; 0 when it uses that of its parent.</summary>
    internal uint OwnLayer { get; private set; }

    internal uint LayerBit => OwnLayer != 0 ? OwnLayer : Parent?.LayerBit ?? 1;

    /// <summary>
    /// The drawing order of the node with everything below it, among all others; higher numbers are drawn later. Null for the node's normal
    /// place in the tree.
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

    /// <summary>Whether the node itself is active. It only shows and works while all its parents are active too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || IsDestroyed) return;
            _active = value;
            RefreshActive();
        }
    }

    public bool ActiveInTree { get; private set; }

    /// <summary>The node's index among its siblings; later ones are drawn over earlier ones.</summary>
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

    /// <summary>The names from the scene to this node, for messages.</summary>
    public string Path => Parent is { Parent: not null } ? $"{Parent.Path}/{Name}" : Name;

    public void ToFront() => Index = int.MaxValue;

    public void ToBack() => Index = 0;

    /// <summary>Moves the node to another parent, keeping either its place on the screen or its local position.</summary>
    public void MoveTo(Node parent, bool keepOnScreen = true)
    {
        parent.ThrowIfDead();
        for (var above = parent; above != null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"'{Path}' can't become a child of '{parent.Path}', which is inside it.");
        var (world, depth) = (ToWorld, Depth);
        // The world coordinates of a camera and of an overlay are different, so convert them through the screen.
        bool changesWorld = keepOnScreen && parent.RootCanvas != RootCanvas;
        if (changesWorld) world *= View;
        var old = Parent;
        old?._children.Remove(this);
        old?.ChildrenChanged();
        Parent = parent;
        parent._children.Add(this);
        MarkMoved();
        if (changesWorld && Matrix3x2.Invert(View, out var back)) world *= back;
        if (keepOnScreen) SetWorldPlace(world, depth);
        parent.ChildrenChanged();
        RefreshActive();
    }

    /// <summary>Returns the node at a path of names below this one, such as "Body/Title", or null.</summary>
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

    /// <summary>Whether this node is the other one or somewhere below it.</summary>
    public bool IsWithin(Node other)
    {
        for (var node = this; node != null; node = node.Parent)
            if (node == other) return true;
        return false;
    }

    /// <summary>Destroys the node and everything below it at the end of the frame.</summary>
    public void Destroy()
    {
        if (_isDestroyQueued || IsDestroyed) return;
        _isDestroyQueued = true;
        App.Current.DestroyLater(this);
    }

    /// <summary>Destroys the node and everything below it at once.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;
        SetActiveInTree(false);
        DestroyTree();
        var parent = Parent;
        parent?._children.Remove(this);
        Parent = null;
        parent?.ChildrenChanged();
    }

    /// <summary>Keeps the node when the scene changes.</summary>
    public void KeepBetweenScenes() => MoveTo(App.Current.Scenes.Persistent.Root);

    public override string ToString() => IsDestroyed ? $"{Name} (destroyed)" : Path;

    private void DestroyTree()
    {
        // Destroy the children first, because their components may still use the nodes above them.
        for (int i = _children.Count - 1; i >= 0; i--)
            if (i < _children.Count) _children[i].DestroyTree();
        DestroyComponents();
        IsDestroyed = true;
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
            // A hook may have changed the list, so start again. Refreshing a child twice does no harm.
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
        if (IsDestroyed) throw new InvalidOperationException($"The node '{Name}' has been destroyed, so it can't get children.");
    }
}
