using System.Numerics;
using Twinsight.Engine;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Where a node stood at first, and how it stands in a window that is mirrored for Arabic.</summary>
internal readonly struct MirroredPlace(Node node)
{
    private readonly Vector2 _scale = node.Scale, _offset = node.Offset, _pivot = node.Pivot;

    /// <summary>Mirrors the node, so that it looks in a mirrored window as it did before; or puts it back.</summary>
    public void Apply(bool isMirrored, bool inversesPosition)
    {
        node.Pivot = isMirrored ? _pivot with { X = 1 - _pivot.X } : _pivot;
        node.Offset = isMirrored && inversesPosition ? _offset with { X = -_offset.X } : _offset;
        node.Scale = isMirrored ? _scale with { X = -_scale.X } : _scale;
    }
}
