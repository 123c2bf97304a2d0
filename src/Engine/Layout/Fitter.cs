namespace Twinsight.Engine;

/// <summary>Sets its node's size to that of its content, such as a text, a picture or a row.</summary>
public sealed class Fitter : LayoutPart
{
    private Fit _width, _height;
    private float? _margin;

    public Fit Width { get => _width; set => Set(ref _width, value); }

    public Fit Height { get => _height; set => Set(ref _height, value); }

    /// <summary>The smallest distance to the parent's left and right edges, which limits the width; texts then wrap or shrink. Null for no limit.</summary>
    public float? Margin { get => _margin; set => Set(ref _margin, value); }

    internal override Vector2 AvailableSize => _margin == null || Node.Parent == null ? base.AvailableSize : new Vector2(Node.Parent.Width, Node.Height);

    internal override void SetSize(int axis)
    {
        if (SizeFor(axis) is not { } size) return;
        if (axis == 0) Node.Width = size;
        else Node.Height = size;
    }

    /// <summary>Returns the size in one direction, or null when the fitter doesn't set it.</summary>
    internal float? SizeFor(int axis)
    {
        var fit = axis == 0 ? _width : _height;
        if (fit == Fit.None) return null;
        var wish = SizeRequest.Of(Node, axis);
        if (wish.Silent) return null;
        float size = fit == Fit.Minimum ? wish.Min : wish.Preferred;
        return axis == 0 && _margin is { } margin ? Math.Min(size, Widest(margin)) : size;
    }

    /// <summary>Returns the largest width at which the node keeps its distance to the parent's edges.</summary>
    private float Widest(float margin)
    {
        if (Node.Parent is not { Width: > 0 } parent) return float.PositiveInfinity;
        float place = Node.LocalPosition.X - parent.Rect.Left, before = Node.Scale.X < 0 ? 1 - Node.Pivot.X : Node.Pivot.X;
        float left = before > 0 ? (place - margin) / before : float.PositiveInfinity;
        float right = before < 1 ? (parent.Width - margin - place) / (1 - before) : float.PositiveInfinity;
        // A node outside its parent has no space there to be limited to.
        return left > 0 && right > 0 ? Math.Min(left, right) : float.PositiveInfinity;
    }
}
