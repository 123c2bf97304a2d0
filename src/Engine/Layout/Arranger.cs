namespace Twinsight.Engine;

/// <summary>Places its node's children: the common part of rows, columns and grids.</summary>
public abstract class Arranger : LayoutPart
{
    private Padding _padding;
    private Vector2 _align = new(0, 1);

    public Padding Padding { get => _padding; set => Set(ref _padding, value); }

    /// <summary>Where the children stand when there is room to spare: 0 to 1 from the lower left, as anchors are.</summary>
    public Vector2 Align { get => _align; set => Set(ref _align, value); }

    /// <summary>The size that the children would like, padding included.</summary>
    public Vector2 PreferredSize => new(Measure(0).Preferred, Measure(1).Preferred);

    /// <summary>The width below which a child would be cut.</summary>
    public float LeastWidth => Measure(0).Min;

    /// <summary>The room that the children need in one direction, padding included.</summary>
    internal abstract Wish Measure(int axis);

    private protected static bool Counts(Node child)
    {
        if (!child.ActiveInTree) return false;
        var components = child.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is LayoutItem { IsWorking: true, Ignored: true }) return false;
        return true;
    }

    private protected static void PutAt(Node child, int axis, float start, float size) =>
        child.Inset(axis == 0 ? Edge.Left : Edge.Top, start, size);

    /// <summary>How much of the spare room stays before the first child; lines run from the left and from the top.</summary>
    private protected float Lead(int axis, float spare) => spare * (axis == 0 ? _align.X : 1 - _align.Y);
}
