using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Draws the tree: collects all visible graphics in one sorted list, then draws it for each camera and for the overlays.</summary>
/// <remarks>The lists are reused in every frame, so that no memory is allocated.</remarks>
public sealed class Renderer
{
    private const int UnknownClip = -2;

    // The number of new graphics from which preparing them on several threads is worth it.
    private const int MinGraphicsToPrepare = 4;

    // A marker in the list of graphics where drawing stops, for pictures of only what lies behind a node.
    private static readonly Graphic End = new InputCatcher();

    private readonly List<DrawItem> _items = [];
    private readonly List<(Mask Mask, int Outer)> _clips = [];
    private readonly List<Camera> _cameras = [];
    private readonly ChangedParts _changes = new();
    private readonly CoveredParts _covered = new();
    private readonly List<Action> _preparations = [];
    private bool _isPreparing;
    private Graphic? _lastCover;
    private Node? _front;
    private SKRectI _ring;

    /// <summary>The visible graphics from back to front, as of the last <see cref="Gather"/>.</summary>
    internal IReadOnlyList<DrawItem> Items => _items;

    /// <param name="behind">Draws only what lies behind this node; null draws everything.</param>
    internal void Draw(SKCanvas canvas, App app, Node? behind = null)
    {
        _front = behind;
        Gather(app.Root);
        _front = null;
        int end = behind == null ? -1 : _items.FindIndex(static i => i.Graphic == End);
        if (end >= 0) _items.RemoveRange(end, _items.Count - end);
        // This picture may be drawn in another size, where the edges of the covered parts would show.
        _covered.Found.Clear();
        Paint(canvas, app);
    }

    /// <summary>Draws only the parts that have changed, over the last picture.</summary>
    /// <param name="all">Whether to draw everything, because changes may exist that can't be found by comparing.</param>
    /// <returns>The changed parts in pixels; null when everything was drawn.</returns>
    internal IReadOnlyList<SKRectI>? DrawChanges(SKCanvas canvas, App app, bool all)
    {
        Gather(app.Root);
        bool isFound = _changes.Find(CollectionsMarshal.AsSpan(_items), CollectionsMarshal.AsSpan(_clips), app.Screen.Size);
        _covered.Find(CollectionsMarshal.AsSpan(_items), CollectionsMarshal.AsSpan(_clips), app.Screen.Size);
        var lastRing = _ring;
        _ring = FindRing(app);
        if (all || !isFound || _cameras.Exists(static c => c.FillsScreen || c.TargetPicture != null))
        {
            Paint(canvas, app);
            return null;
        }
        if (lastRing != _ring) _changes.AddWhole(lastRing, isNew: true, app.Screen.Size);
        _changes.AddWhole(_ring, isNew: lastRing != _ring, app.Screen.Size);
        int cover = FindCover(app.Screen.Size);
        PaintAhead(canvas, app.Screen.Size, cover);
        foreach (var part in _changes.Found)
        {
            int bare = canvas.Save();
            canvas.ClipRect(part);
            if (cover < 0) canvas.Clear(SKColors.Black);
            DrawOverlays(canvas, app.Screen.Size, Math.Max(0, cover), part);
            canvas.RestoreToCount(bare);
        }
        return _changes.Found;
    }

    /// <summary>Returns the pixels of the focused control with the focus ring around it; empty when no ring is shown.</summary>
    private static SKRectI FindRing(App app)
    {
        if (app.Input.Focus.RingedGraphic is not { } graphic) return SKRectI.Empty;
        // The place of a ring in the world isn't tracked, so the whole screen counts as its area.
        if (graphic.Node.GetAbove<Canvas>() == null) return new SKRectI(0, 0, (int)app.Screen.Size.X, (int)app.Screen.Size.Y);
        float reach = FocusRing.Reach + ((graphic as Plate)?.Lip.Width ?? 0);
        var area = SKRect.Inflate(new SKRect(0, 0, graphic.Node.Width, graphic.Node.Height), reach, reach);
        return SKRectI.Ceiling(GetNodeMatrix(graphic.Node, FlipY(app.Screen.Size)).MapRect(area), outwards: true);
    }

    private void Paint(SKCanvas canvas, App app)
    {
        foreach (var camera in _cameras)
        {
            if (camera.TargetPicture is not { } picture) continue;
            var own = picture.Begin(canvas);
            own.Clear(camera.Background);
            Draw(own, camera, picture.Size);
        }
        var screen = app.Screen.Size;
        int cover = FindCover(screen);
        // A graphics card is faster when it needn't keep the old content. In memory, clearing would only paint everything twice.
        if (cover < 0 || Sampling.HasGraphicsCard) canvas.Clear(SKColors.Black);
        foreach (var camera in _cameras)
        {
            if (!camera.FillsScreen || cover >= 0) continue;
            if (camera.Background.Alpha > 0) canvas.DrawColor(camera.Background);
            Draw(canvas, camera, screen);
        }
        PaintAhead(canvas, screen, cover);
        DrawOverlays(canvas, screen, Math.Max(0, cover), null);
        canvas.ResetMatrix();
    }

    /// <summary>Prepares the slow graphics of a new screen on several threads.</summary>
    /// <param name="cover">The index of the graphic that hides everything behind it; -1 for none.</param>
    private void PaintAhead(SKCanvas canvas, Vector2 screen, int cover)
    {
        var last = _lastCover;
        _lastCover = cover < 0 ? null : _items[cover].Graphic;
        // A new screen may have been built behind the last cover, so prepare it when the cover is gone.
        if (Sampling.HasGraphicsCard || canvas.Context != null || (_changes.NewGraphicsCount < MinGraphicsToPrepare && _lastCover == last)) return;
        // Pictures that have to be unpacked first are painted in the second round.
        for (int round = 0; round < 2; round++)
        {
            _isPreparing = true;
            DrawOverlays(canvas, screen, Math.Max(0, cover), null);
            _isPreparing = false;
            if (_preparations.Count == 0) return;
            App.Current.Workers.DoAll(_preparations);
            _preparations.Clear();
        }
    }

    /// <summary>Draws what a camera sees into a rectangle whose upper left corner is at the canvas's current (0, 0).</summary>
    internal void Draw(SKCanvas canvas, Camera camera, Vector2 size)
    {
        Play(canvas, GetWorldMatrix(camera, size, canvas.TotalMatrix), camera, 0, _items.Count);
    }

    /// <summary>Returns the matrix from the world, as a camera shows it in a rectangle of this size, to pixels.</summary>
    /// <param name="place">The position of the rectangle's upper left corner and its scale.</param>
    internal static Matrix3x2 GetWorldMatrix(Camera camera, Vector2 size, in SKMatrix place) =>
        camera.View(size) * FlipY(size) * new Matrix3x2(place.ScaleX, place.SkewY, place.SkewX, place.ScaleY, place.TransX, place.TransY);

    /// <summary>Returns the index of the node that is drawn over all the others, together with its children; -1 when none is visible.</summary>
    public int FindFront(IReadOnlyList<Node> nodes)
    {
        Gather(App.Current.Root);
        for (int item = _items.Count - 1; item >= 0; item--)
            for (int i = 0; i < nodes.Count; i++)
                if (_items[item].Graphic.Node.IsWithin(nodes[i])) return i;
        return -1;
    }

    /// <summary>Returns the frontmost component of a type.</summary>
    /// <remarks>Parts that are lifted over the rest by <see cref="Node.Order"/> don't count, such as the player's coins over a popup.</remarks>
    public T? FindFront<T>() where T : Component
    {
        Gather(App.Current.Root);
        for (int item = _items.Count - 1; item >= 0; item--)
            if (_items[item].Graphic.Node.GetAbove<T>() is { } found && _items[item].Order == OrderOf(found.Node)) return found;
        return null;

        static int OrderOf(Node? node)
        {
            while (node is { Order: null }) node = node.Parent;
            return node?.Order ?? 0;
        }
    }

    /// <summary>The active cameras in drawing order.</summary>
    internal IReadOnlyList<Camera> Cameras => _cameras;

    /// <summary>Lists all visible graphics in drawing order.</summary>
    internal void Gather(Node root)
    {
        _items.Clear();
        _clips.Clear();
        _cameras.Clear();
        Gather(root, null, 1, 0, 0, -1, 1);
        _items.Sort(DrawItem.Compare);
        _cameras.Sort(static (a, b) => a.DrawingOrder.CompareTo(b.DrawingOrder));
    }

    private void Gather(Node node, Canvas? canvas, uint layer, int order, float depth, int clip, float alpha)
    {
        if (!node.ActiveInTree && node.Parent != null) return;
        if (canvas == null && node.Canvas is { IsActive: true } root) (canvas, depth) = (root, node.Depth);
        if (node.OwnLayer != 0) layer = node.OwnLayer;
        if (node.Order is { } number) order = number;
        if (node == _front) _items.Add(new DrawItem(End, canvas, layer, order, canvas == null ? node.Depth : depth, _items.Count, -1, 0));
        if (node.Group is { IsActive: true } group) alpha *= group.Alpha;
        if (alpha <= 0) return;
        if (node.Camera is { IsActive: true } camera) _cameras.Add(camera);
        if (node.Graphic is { IsActive: true } graphic)
        {
            int own = graphic is Sprite { OnlyInside: { IsActive: true } window } ? Clip(window, clip) : clip;
            _items.Add(new DrawItem(graphic, canvas, layer, order, canvas == null ? node.Depth : depth, _items.Count, own, alpha));
        }
        if (node.Mask is { IsActive: true } mask)
        {
            _clips.Add((mask, clip));
            clip = _clips.Count - 1;
        }
        foreach (var child in node.ChildList) Gather(child, canvas, layer, order, depth, clip, alpha);
    }

    /// <summary>Returns the clip for a mask that isn't a parent of the sprite. Sprites with the same mask share it.</summary>
    private int Clip(Mask mask, int outer)
    {
        int index = _clips.IndexOf((mask, outer));
        if (index >= 0) return index;
        _clips.Add((mask, outer));
        return _clips.Count - 1;
    }

    /// <summary>Returns the matrix that converts from y upwards, as in the world, to y downwards, as in pixels.</summary>
    internal static Matrix3x2 FlipY(Vector2 size) => new(1, 0, 0, -1, 0, size.Y);

    /// <summary>Draws the overlays, except where a view of the world will hide them.</summary>
    /// <inheritdoc cref="Play"/>
    private void DrawOverlays(SKCanvas canvas, Vector2 screen, int first, SKRectI? only)
    {
        var covered = _covered.Found;
        // The focus ring may be drawn later than its control and could be cut off.
        for (int next = 0; next < covered.Count && App.Current.Input.Focus.RingedGraphic == null; next++)
        {
            int end = covered[next].Item;
            if (end <= first) continue;
            int bare = canvas.Save();
            for (int i = next; i < covered.Count; i++) canvas.ClipRect(covered[i].Part, SKClipOperation.Difference);
            Play(canvas, FlipY(screen), null, first, end, only);
            canvas.RestoreToCount(bare);
            first = end;
        }
        Play(canvas, FlipY(screen), null, first, _items.Count, only);
    }

    /// <param name="view">The matrix from the world to pixels of the canvas.</param>
    /// <param name="camera">The camera whose world is drawn; null for the overlays.</param>
    /// <param name="first">The index of the first visible item.</param>
    /// <param name="end">The index after the last item to draw.</param>
    /// <param name="only">The part of the screen to paint; null for all.</param>
    private void Play(SKCanvas canvas, in Matrix3x2 view, Camera? camera, int first, int end, SKRectI? only = null)
    {
        SKRect all = canvas.DeviceClipBounds, open = all;
        int clip = -1, bare = canvas.Save();
        var focus = App.Current.Input.Focus;
        var ringed = focus.RingedGraphic;
        // The focus ring is drawn after the control's siblings, so that they don't cover it.
        var group = focus.Control?.Node.Parent;
        (SKMatrix Place, Vector2 Extent, int Clip)? ring = null;
        for (int i = first; i < end; i++)
        {
            if (only is { } part && !_changes.Touches(i, part)) continue;
            var item = _items[i];
            if (!item.IsDrawnBy(camera)) continue;
            if (ring is { } due && !(due.Clip < 0 ? group != null && item.Graphic.Node.IsWithin(group) : IsInside(item.Clip, due.Clip)))
            {
                canvas.RestoreToCount(bare);
                bare = canvas.Save();
                DrawRing(canvas, due, view);
                (ring, clip) = (null, UnknownClip);
            }
            var graphic = item.Graphic;
            var place = GetNodeMatrix(graphic.Node, view);
            var extent = graphic.Node.Size;
            // Test against the whole picture first, to avoid setting up clips for invisible graphics.
            if (!IsSeen(place, extent, graphic.Overhang, all)) continue;
            if (item.Clip != clip)
            {
                canvas.RestoreToCount(bare);
                bare = canvas.Save();
                clip = item.Clip;
                ClipBy(canvas, clip, view);
                open = canvas.DeviceClipBounds;
            }
            if (open.IsEmpty || !IsSeen(place, extent, graphic.Overhang, open)) continue;
            canvas.SetMatrix(place);
            try
            {
                if (_isPreparing)
                {
                    if (graphic.Prepare(place, extent) is { } work) _preparations.Add(work);
                    continue;
                }
                graphic.Draw(canvas, extent, item.Alpha);
            }
            catch (Exception e)
            {
                Log.Error($"{graphic.GetType().Name} on '{graphic.Node.Path}' could not be drawn and is disabled; the others are still drawn.", e);
                graphic.Enabled = false;
                // The graphic may have changed the clip before it failed.
                clip = UnknownClip;
            }
            if (graphic == ringed) ring = (place, extent, item.Clip);
        }
        canvas.RestoreToCount(bare);
        if (ring is not { } last) return;
        bare = canvas.Save();
        DrawRing(canvas, last, view);
        canvas.RestoreToCount(bare);
    }

    private void DrawRing(SKCanvas canvas, in (SKMatrix Place, Vector2 Extent, int Clip) ring, in Matrix3x2 view)
    {
        ClipBy(canvas, ring.Clip, view);
        canvas.SetMatrix(ring.Place);
        App.Current.Input.Focus.DrawRing(canvas, ring.Extent);
    }

    /// <summary>Whether a clip is the same as another one or lies inside it.</summary>
    private bool IsInside(int clip, int outer)
    {
        while (clip > outer) clip = _clips[clip].Outer;
        return clip == outer;
    }

    /// <summary>Returns the index of the frontmost item that hides everything behind it; -1 when there is none.</summary>
    internal int FindCover(Vector2 screen)
    {
        const float hair = 0.02f;
        for (int i = _items.Count - 1; i >= 0 && _items[i].IsOverlay; i--)
        {
            if (_items[i] is not { Clip: -1, Alpha: >= 1, Graphic: { IsOpaque: true, Node: var node } }) continue;
            var place = GetNodeMatrix(node, FlipY(screen));
            var covered = place.MapRect(new SKRect(-hair, -hair, node.Width + hair, node.Height + hair));
            if (place is { SkewX: 0, SkewY: 0 } && covered.Contains(new SKRect(0, 0, screen.X, screen.Y))) return i;
        }
        return -1;
    }

    /// <summary>Whether a rectangle, enlarged by its overhang, can touch a part of the picture.</summary>
    private static bool IsSeen(in SKMatrix place, Vector2 size, float overhang, in SKRect part)
    {
        if (float.IsInfinity(overhang)) return true;
        float halfWidth = size.X / 2, halfHeight = size.Y / 2;
        float x = place.ScaleX * halfWidth + place.SkewX * halfHeight + place.TransX;
        float y = place.SkewY * halfWidth + place.ScaleY * halfHeight + place.TransY;
        (halfWidth, halfHeight) = (halfWidth + overhang, halfHeight + overhang);
        float reachX = MathF.Abs(place.ScaleX) * halfWidth + MathF.Abs(place.SkewX) * halfHeight;
        float reachY = MathF.Abs(place.SkewY) * halfWidth + MathF.Abs(place.ScaleY) * halfHeight;
        return x + reachX > part.Left && x - reachX < part.Right && y + reachY > part.Top && y - reachY < part.Bottom;
    }

    private void ClipBy(SKCanvas canvas, int index, in Matrix3x2 view)
    {
        for (; index >= 0; index = _clips[index].Outer)
        {
            var mask = _clips[index].Mask;
            canvas.SetMatrix(GetNodeMatrix(mask.Node, view));
            mask.Clip(canvas, mask.Node.Size);
        }
    }

    /// <summary>Whether all masks around an item show a point of the world.</summary>
    internal bool Shows(in DrawItem item, Vector2 point)
    {
        for (int index = item.Clip; index >= 0; index = _clips[index].Outer)
        {
            var mask = _clips[index].Mask;
            if (!mask.Contains(mask.Node.FromWorld(point))) return false;
        }
        return true;
    }

    /// <summary>Returns the matrix from a node's upper left corner, with y down, to pixels.</summary>
    internal static SKMatrix GetNodeMatrix(Node node, in Matrix3x2 view)
    {
        var size = node.Size;
        var m = new Matrix3x2(1, 0, 0, -1, -node.Pivot.X * size.X, (1 - node.Pivot.Y) * size.Y) * node.ToWorld * view;
        return new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
    }
}
