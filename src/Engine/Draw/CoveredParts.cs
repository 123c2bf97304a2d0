namespace Twinsight.Engine;

/// <summary>Finds where a view of the world hides all that lies behind it, so that nobody paints there what is not seen.</summary>
/// <remarks>The list is kept from frame to frame, so looking allocates nothing.</remarks>
internal sealed class CoveredParts
{
    // Of a round corner's radius, so much from the edges the corner is over.
    private const float Corner = 0.3f;

    /// <summary>The view's place in the order of drawing, and the pixels that it fills.</summary>
    public List<(int Item, SKRectI Part)> Found { get; } = [];

    public void Find(ReadOnlySpan<DrawItem> items, ReadOnlySpan<(Mask Mask, int Outer)> masks, Vector2 screen)
    {
        Found.Clear();
        var upright = Renderer.Upright(screen);
        for (int i = 0; i < items.Length; i++)
        {
            if (items[i] is not { IsOverlay: true, Alpha: >= 1, Graphic: CameraView { Camera: { IsDead: false } camera, IsFaded: false } view } item) continue;
            var place = Renderer.Place(view.Node, upright);
            var part = Inside(place, view.Node.Size, 0);
            for (int clip = item.Clip; clip >= 0; clip = masks[clip].Outer)
            {
                var mask = masks[clip].Mask;
                // Others have shapes of their own.
                if (mask.GetType() == typeof(Mask)) part.Intersect(Inside(Renderer.Place(mask.Node, upright), mask.Node.Size, mask.Radius * Corner));
                else part = SKRectI.Empty;
            }
            part.Intersect(FindGround(items, camera, Renderer.Through(camera, view.Node.Size, CameraView.Begin(place))));
            if (part.Width > 0 && part.Height > 0) Found.Add((i, part));
        }
    }

    /// <summary>Where the first opaque thing is that a camera sees.</summary>
    private static SKRectI FindGround(ReadOnlySpan<DrawItem> items, Camera camera, in Matrix3x2 view)
    {
        foreach (var item in items)
        {
            if (item is { Clip: -1, Alpha: >= 1, Graphic: { IsOpaque: true, Node: var node } } && item.IsOf(camera))
                return Inside(Renderer.Place(node, view), node.Size, 0);
        }
        return SKRectI.Empty;
    }

    /// <summary>The pixels that lie in a node as a whole; none when it stands at an angle.</summary>
    private static SKRectI Inside(in SKMatrix place, Vector2 size, float inset)
    {
        const float hair = 0.02f;
        if (place is not { SkewX: 0, SkewY: 0 }) return SKRectI.Empty;
        var rect = place.MapRect(new SKRect(inset, inset, size.X - inset, size.Y - inset));
        return new SKRectI((int)MathF.Ceiling(rect.Left - hair), (int)MathF.Ceiling(rect.Top - hair), (int)MathF.Floor(rect.Right + hair),
            (int)MathF.Floor(rect.Bottom + hair));
    }
}
