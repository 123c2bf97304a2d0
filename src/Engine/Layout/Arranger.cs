namespace Twinsight.Engine;

/// <summary>The base class of components that arrange their node's children: rows, columns and grids.</summary>
public abstract class Arranger : LayoutPart
{
    private Padding _padding;
    private Vector2 _align = new(0, 1);

    public Padding Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Where the children are placed when there is extra space: 0 to 1 from the lower left, like an anchor.</summary>
    public Vector2 Align { get => _align; set => Set(ref _align, value); }

    /// <summary>The size that the children prefer, including padding.</summary>
    public Vector2 PreferredSize => new(Measure(0).Preferred, Measure(1).Preferred);

    /// <summary>The smallest width at which no child is cut off.</summary>
    public float MinWidth => Measure(0).Min;

    /// <summary>Returns the size that the children need in one direction, including padding.</summary>
    internal abstract SizeRequest Measure(int axis);

    private protected static bool IsIncluded(Node child)
    {
        if (!child.ActiveInTree) return false;
        var components = child.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is LayoutItem { IsActive: true, Ignored: true }) return false;
        return true;
    }

    private protected static void PutAt(Node child, int axis, float start, float size) =>
        child.Inset(axis == 0 ? Edge.Left : Edge.Top, start, size);

    /// <summary>Returns the part of the extra space that comes before the first child.</summary>
    private protected float GetLeadingSpace(int axis, float spare) => spare * (axis == 0 ? _align.X : 1 - _align.Y);
}
