namespace Twinsight.Engine;

/// <summary>Finds where a view of the world hides everything behind it, so that those parts aren't painted.</summary>
/// <remarks>The list is reused in every frame, so that no memory is allocated.</remarks>
internal sealed class CoveredParts
{
    // The share of the corner radius by which the edges of a rounded mask are moved inwards.
    private const float Corner = 0.3f;

    /// <summary>The index of each view in the drawing order, and the pixels that it covers.</summary>
    public List<(int Item, SKRectI Part)> Found { get; } = [];

    public void Find(ReadOnlySpan<DrawItem> items, ReadOnlySpan<(Mask Mask, int Outer)> masks, Vector2 screen)
    {
        Found.Clear();
        var upright = Renderer.FlipY(screen);
        for (int i = 0; i < items.Length; i++)
        {
            if (items[i] is not { IsOverlay: true, Alpha: >= 1,
                Graphic: CameraView { Camera: { IsDestroyed: false } camera, IsFaded: false } view } item) continue;
            var place = Renderer.GetNodeMatrix(view.Node, upright);
            var part = Inside(place, view.Node.Size, 0);
            for (int clip = item.Clip; clip >= 0; clip = masks[clip].Outer)
            {
                var mask = masks[clip].Mask;
                // Other kinds of masks have shapes that aren't rectangles.
                if (mask.GetType() == typeof(Mask)) part.Intersect(Inside(Renderer.GetNodeMatrix(mask.Node, upright), mask.Node.Size, mask.Radius * Corner));
                else part = SKRectI.Empty;
            }
            part.Intersect(FindOpaqueArea(items, camera, Renderer.GetWorldMatrix(camera, view.Node.Size, CameraView.AlignToPixels(place))));
            if (part.Width > 0 && part.Height > 0) Found.Add((i, part));
        }
    }

    /// <summary>Returns the area of the first opaque graphic that a camera sees.</summary>
    private static SKRectI FindOpaqueArea(ReadOnlySpan<DrawItem> items, Camera camera, in Matrix3x2 view)
    {
        foreach (var item in items)
        {
            if (item is { Clip: -1, Alpha: >= 1, Graphic: { IsOpaque: true, Node: var node } } && item.IsDrawnBy(camera))
                return Inside(Renderer.GetNodeMatrix(node, view), node.Size, 0);
        }
        return SKRectI.Empty;
    }

    /// <summary>Returns the pixels that lie completely inside a node; empty when the node is rotated.</summary>
    private static SKRectI Inside(in SKMatrix place, Vector2 size, float inset)
    {
        const float hair = 0.02f;
        if (place is not { SkewX: 0, SkewY: 0 }) return SKRectI.Empty;
        var rect = place.MapRect(new SKRect(inset, inset, size.X - inset, size.Y - inset));
        return new SKRectI((int)MathF.Ceiling(rect.Left - hair), (int)MathF.Ceiling(rect.Top - hair), (int)MathF.Floor(rect.Right + hair),
            (int)MathF.Floor(rect.Bottom + hair));
    }
}
