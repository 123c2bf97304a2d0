namespace Twinsight.Framework.UI.Localization;

/// <summary>Turns a node around in a window that is mirrored for Arabic, and back. What else moves the node meanwhile keeps its effect.</summary>
internal sealed class MirroredPlace(Node node)
{
    private bool _isMirrored;

    /// <summary>Mirrors the node, so that it looks in a mirrored window as it did before; or puts it back.</summary>
    public void Apply(bool isMirrored, bool inversesPosition)
    {
        if (isMirrored == _isMirrored) return;
        _isMirrored = isMirrored;
        node.Pivot = node.Pivot with { X = 1 - node.Pivot.X };
        if (inversesPosition) node.Offset = node.Offset with { X = -node.Offset.X };
        node.Scale *= new Vector2(-1, 1);
    }
}
