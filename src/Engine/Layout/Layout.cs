namespace Twinsight.Engine;

/// <summary>Arranges rows, columns, grids and nodes that fit their content, once per frame and only where something changed.</summary>
/// <remarks>Widths are set before heights, both from the top of the tree downwards, because the height of a text depends on its width.</remarks>
public sealed class Layout
{
    private readonly List<LayoutPart> _parts = [];
    private readonly HashSet<Node> _waiting = [];
    private readonly List<Node> _now = [];
    private bool _arranging;

    /// <summary>Raised after nodes have been arranged.</summary>
    internal event Action? Arranged;

    /// <summary>Requests a new layout for a node whose content or preferred size has changed. It happens before the next picture is drawn.</summary>
    public void Request(Node? node)
    {
        if (_arranging || node == null) return;
        var top = IsArranged(node) ? node : null;
        // A parent without a layout component may still pass on the preferred size of its content.
        for (var above = node.Parent; above != null && (IsArranged(above) || above.Get<ISized>() != null); above = above.Parent) top = above;
        if (top != null) _waiting.Add(top);
    }

    /// <summary>Arranges a node and everything below it at once.</summary>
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

    internal void Remove(LayoutPart part)
    {
        _parts.Remove(part);
        Request(part.Node);
    }

    internal void Run()
    {
        for (int i = 0; i < _parts.Count; i++)
            if (_parts[i].AvailableSize != _parts[i].LastAvailableSize) Request(_parts[i].Node);
        if (_waiting.Count == 0) return;
        _now.AddRange(_waiting);
        _waiting.Clear();
        for (int i = 0; i < _now.Count; i++)
        {
            if (_now[i] is not { IsDestroyed: false, ActiveInTree: true } node) continue;
            try
            {
                Now(node);
            }
            catch (Exception e)
            {
                Log.Error($"The layout of '{node.Path}' failed; the node keeps its last layout, and the others are still updated.", e);
            }
        }
        _now.Clear();
        Arranged?.Invoke();
    }

    /// <summary>Arranges a node and everything below it in one direction: 0 is horizontal, 1 is vertical.</summary>
    internal static void Arrange(Node node, int axis)
    {
        if (!node.ActiveInTree) return;
        var components = node.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is LayoutPart { IsActive: true } part) part.SetSize(axis);
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not LayoutPart { IsActive: true } part) continue;
            part.Place(axis);
            part.LastAvailableSize = part.AvailableSize;
        }
        foreach (var child in node.ChildList) Arrange(child, axis);
    }

    private static bool IsArranged(Node node) => node.Get<LayoutPart>() != null;
}
