namespace Twinsight.Engine;

/// <summary>One graphic in the order of drawing, with what its parents decide about it.</summary>
/// <param name="Canvas">The root canvas that it stands on; null for a thing of the world.</param>
/// <param name="Layer">The bit of the layer that it is on.</param>
/// <param name="Clip">Index of the innermost mask in the renderer's list, -1 for none.</param>
internal readonly record struct DrawItem(Graphic Graphic, Canvas? Canvas, uint Layer, int Order, float Depth, int Number, int Clip, float Alpha)
{
    public bool IsOverlay => Canvas is { Camera: null };

    /// <summary>Whether it belongs to what a camera draws, or to the overlays when there is none.</summary>
    public bool IsOf(Camera? camera)
    {
        if (camera == null || IsOverlay) return camera == null && IsOverlay;
        return (camera.Sees & Layer) != 0 && (Canvas == null || Canvas.Camera == camera);
    }

    /// <summary>Worlds before overlays, then by order, then far before near, then as they stand in the tree.</summary>
    public static int Compare(DrawItem a, DrawItem b)
    {
        if (a.IsOverlay != b.IsOverlay) return a.IsOverlay ? 1 : -1;
        if (a.Order != b.Order) return a.Order.CompareTo(b.Order);
        return a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth) : a.Number.CompareTo(b.Number);
    }
}
