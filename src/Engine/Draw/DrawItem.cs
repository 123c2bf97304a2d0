namespace Twinsight.Engine;

/// <summary>One graphic in the drawing order, with the values that it gets from its parents.</summary>
/// <param name="Canvas">The root canvas above the graphic; null for a graphic of the world.</param>
/// <param name="Layer">The bit of the graphic's layer.</param>
/// <param name="Clip">The index of the innermost mask in the renderer's list; -1 for none.</param>
internal readonly record struct DrawItem(Graphic Graphic, Canvas? Canvas, uint Layer, int Order, float Depth, int Number, int Clip, float Alpha)
{
    public bool IsOverlay => Canvas is { Camera: null };

    /// <summary>Whether a camera draws this graphic; with null, whether it is an overlay.</summary>
    public bool IsDrawnBy(Camera? camera)
    {
        if (camera == null || IsOverlay) return camera == null && IsOverlay;
        return (camera.VisibleLayers & Layer) != 0 && (Canvas == null || Canvas.Camera == camera);
    }

    /// <summary>Sorts worlds before overlays, then by order, then far before near, then by place in the tree.</summary>
    public static int Compare(DrawItem a, DrawItem b)
    {
        if (a.IsOverlay != b.IsOverlay) return a.IsOverlay ? 1 : -1;
        if (a.Order != b.Order) return a.Order.CompareTo(b.Order);
        return a.Depth != b.Depth ? b.Depth.CompareTo(a.Depth) : a.Number.CompareTo(b.Number);
    }
}
