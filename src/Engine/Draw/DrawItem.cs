namespace Twinsight.Engine;

/// <summary>One graphic in the order of drawing, with what its parents decide about it.</summary>
/// <param name="Canvas">The root canvas that it stands on; null for a thing of the world.</param>
/// <param name="Clip">Index of the innermost mask in the renderer's list, -1 for none.</param>
internal readonly record struct DrawItem(Graphic Graphic, Canvas? Canvas, int Order, float Depth, int Number, int Clip, float Alpha)
{
    public bool IsOverlay => Canvas is { Camera: null };

    /// <summary>Worlds before overlays, then by order, then far before near, then as they stand in the tree.</summary>
    public static int Compare(DrawItem a, DrawItem b)
    {
        if (a.IsOverlay != b.IsOverlay) return a.IsOverlay ? 1 : -1;
        if (a.Order != b.Order) return a.Order.CompareTo(b.Order);
        return a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth) : a.Number.CompareTo(b.Number);
    }
}
