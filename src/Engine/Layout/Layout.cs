namespace Twinsight.Engine;

/// <summary>Arranges rows, columns, grids and what is sized by its content, once a frame and only where something changed.</summary>
/// <remarks>
/// Widths are settled before heights, each from the top downwards, because the height of a text depends on its width.
/// </remarks>
public sealed class Layout
{
    private readonly List<LayoutPart> _parts = [];
    private readonly HashSet<Node> _waiting = [];
    private readonly List<Node> _now = [];
    private bool _arranging;

    /// <summary>Raised after nodes have been arranged.</summary>
    internal event Action? Arranged;

    /// <summary>Says that the node's content, or what it wishes for its size, changed: all that depends on it is arranged before the next picture.</summary>
    public void Request(Node? node)
    {
        if (_arranging || node == null) return;
        var top = IsArranged(node) ? node : null;
        // Between two rows there may be something that only passes the wish for a size on.
        for (var above = node.Parent; above != null && (IsArranged(above) || above.Get<ISized>() != null); above = above.Parent) top = above;
        if (top != null) _waiting.Add(top);
    }

    /// <summary>Arranges everything below the node, and the node's own size if it fits its content, before the call returns.</summary>
    public void Now(Node node)
    {
        bool within = _arranging;
        _arranging = true;
        try
        {
            Arrange(node, 0);
            Arrange(node, 1);
        }
        finally
        {
            _arranging = within;
        }
    }

    internal void Add(LayoutPart part)
    {
        _parts.Add(part);
        Request(part.Node);
    }

    internal void Drop(LayoutPart part)
    {
        _parts.Remove(part);
        Request(part.Node);
    }

    internal void Run()
    {
        for (int i = 0; i < _parts.Count; i++)
            if (_parts[i].Room != _parts[i].KnownRoom) Request(_parts[i].Node);
        if (_waiting.Count == 0) return;
        _now.AddRange(_waiting);
        _waiting.Clear();
        for (int i = 0; i < _now.Count; i++)
        {
            if (_now[i] is not { IsDead: false, ActiveInTree: true } node) continue;
            try
            {
                Now(node);
            }
            catch (Exception e)
            {
                Log.Error($"'{node.Path}' could not be arranged and stays as it is; the others go on.", e);
            }
        }
        _now.Clear();
        Arranged?.Invoke();
    }

    /// <summary>Settles one direction of the node and of all below it: 0 is across, 1 is up.</summary>
    internal static void Arrange(Node node, int axis)
    {
        if (!node.ActiveInTree) return;
        var components = node.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is LayoutPart { IsWorking: true } part) part.SetSize(axis);
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not LayoutPart { IsWorking: true } part) continue;
            part.Place(axis);
            part.KnownRoom = part.Room;
        }
        foreach (var child in node.ChildList) Arrange(child, axis);
    }

    private static bool IsArranged(Node node) => node.Get<LayoutPart>() != null;
}
