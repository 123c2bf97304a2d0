using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Draws the tree: gathers what is visible into one ordered list, then plays it for each camera and for the overlay.</summary>
/// <remarks>The lists are kept from frame to frame, so drawing allocates nothing.</remarks>
public sealed class Renderer
{
    private const int Unknown = -2;

    // So many new things are worth the call of other threads.
    private const int Several = 4;

    // Stands in the list of what is drawn where a picture ends that is to show only what lies behind a node.
    private static readonly Graphic End = new InputCatcher();

    private readonly List<DrawItem> _items = [];
    private readonly List<(Mask Mask, int Outer)> _clips = [];
    private readonly List<Camera> _cameras = [];
    private readonly ChangedParts _changes = new();
    private readonly CoveredParts _covered = new();
    private readonly List<Action> _ahead = [];
    private bool _isAhead;
    private Graphic? _cover;
    private Node? _front;
    private SKRectI _ring;

    /// <summary>What is visible, from back to front, as of the last <see cref="Gather"/>.</summary>
    internal IReadOnlyList<DrawItem> Items => _items;

    /// <param name="behind">Only what lies behind this node is drawn; null for everything.</param>
    internal void Draw(SKCanvas canvas, App app, Node? behind = null)
    {
        _front = behind;
        Gather(app.Root);
        _front = null;
        int end = behind == null ? -1 : _items.FindIndex(static i => i.Graphic == End);
        if (end >= 0) _items.RemoveRange(end, _items.Count - end);
        // Whoever draws this larger or smaller would see where the covered parts begin.
        _covered.Found.Clear();
        Paint(canvas, app);
    }

    /// <summary>Draws over the last picture what differs from it.</summary>
    /// <param name="all">Draws everything, since there may be changes that no comparison finds.</param>
    /// <returns>The parts that are new, in pixels; null when all is.</returns>
    internal IReadOnlyList<SKRectI>? DrawChanges(SKCanvas canvas, App app, bool all)
    {
        Gather(app.Root);
        bool isFound = _changes.Find(CollectionsMarshal.AsSpan(_items), CollectionsMarshal.AsSpan(_clips), app.Screen.Size);
        _covered.Find(CollectionsMarshal.AsSpan(_items), CollectionsMarshal.AsSpan(_clips), app.Screen.Size);
        var lastRing = _ring;
        _ring = FindRing(app);
        if (all || !isFound || _cameras.Exists(static c => c.FillsScreen || c.Into != null))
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
            PlayOverlays(canvas, app.Screen.Size, Math.Max(0, cover), part);
            canvas.RestoreToCount(bare);
        }
        return _changes.Found;
    }

    /// <summary>The pixels of the control in focus and of its ring, which lies around it; none where it has none.</summary>
    private static SKRectI FindRing(App app)
    {
        if (app.Input.Focus.Ringed is not { } graphic) return SKRectI.Empty;
        // Nobody compares where a thing of the world is seen.
        if (graphic.Node.GetAbove<Canvas>() == null) return new SKRectI(0, 0, (int)app.Screen.Size.X, (int)app.Screen.Size.Y);
        float reach = FocusRing.Reach + ((graphic as Plate)?.Lip.Width ?? 0);
        var area = SKRect.Inflate(new SKRect(0, 0, graphic.Node.Width, graphic.Node.Height), reach, reach);
        return SKRectI.Ceiling(Place(graphic.Node, Upright(app.Screen.Size)).MapRect(area), outwards: true);
    }

    private void Paint(SKCanvas canvas, App app)
    {
        foreach (var camera in _cameras)
        {
            if (camera.Into is not { } picture) continue;
            var own = picture.Begin(canvas);
            own.Clear(camera.Background);
            Draw(own, camera, picture.Size);
        }
        var screen = app.Screen.Size;
        int cover = FindCover(screen);
        // A graphics card is quicker when it need not keep what was there; a processor would paint everything twice.
        if (cover < 0 || Sampling.HasCard) canvas.Clear(SKColors.Black);
        foreach (var camera in _cameras)
        {
            if (!camera.FillsScreen || cover >= 0) continue;
            if (camera.Background.Alpha > 0) canvas.DrawColor(camera.Background);
            Draw(canvas, camera, screen);
        }
        PaintAhead(canvas, screen, cover);
        PlayOverlays(canvas, screen, Math.Max(0, cover), null);
        canvas.ResetMatrix();
    }

    /// <summary>Lets all that a new screen has to paint once be painted side by side.</summary>
    /// <param name="cover">What hides all that lies behind it; -1 for nothing.</param>
    private void PaintAhead(SKCanvas canvas, Vector2 screen, int cover)
    {
        var last = _cover;
        _cover = cover < 0 ? null : _items[cover].Graphic;
        // A screen that was built behind a cover is painted when that goes.
        if (Sampling.HasCard || canvas.Context != null || (_changes.News < Several && _cover == last)) return;
        // What has to be unpacked first is painted in the second round.
        for (int round = 0; round < 2; round++)
        {
            _isAhead = true;
            PlayOverlays(canvas, screen, Math.Max(0, cover), null);
            _isAhead = false;
            if (_ahead.Count == 0) return;
            App.Current.Workers.DoAll(_ahead);
            _ahead.Clear();
        }
    }

    /// <summary>Draws what a camera sees into a rectangle of this size, whose upper left corner is the canvas's (0, 0) as it stands.</summary>
    internal void Draw(SKCanvas canvas, Camera camera, Vector2 size)
    {
        Play(canvas, Through(camera, size, canvas.TotalMatrix), camera, 0, _items.Count);
    }

    /// <summary>Turns the world, as a camera sees it in a rectangle of this size, into pixels.</summary>
    /// <param name="place">Where the rectangle's upper left corner is, and how large its units are.</param>
    internal static Matrix3x2 Through(Camera camera, Vector2 size, in SKMatrix place) =>
        camera.View(size) * Upright(size) * new Matrix3x2(place.ScaleX, place.SkewY, place.SkewX, place.ScaleY, place.TransX, place.TransY);

    /// <summary>The index of the node that has something drawn over all the others, itself or below it; -1 when nothing of them is seen.</summary>
    public int FindFront(IReadOnlyList<Node> nodes)
    {
        Gather(App.Current.Root);
        for (int item = _items.Count - 1; item >= 0; item--)
            for (int i = 0; i < nodes.Count; i++)
                if (_items[item].Graphic.Node.IsWithin(nodes[i])) return i;
        return -1;
    }

    /// <summary>The component of a kind that lies over all the others.</summary>
    /// <remarks>Whatever one of those lifts over the rest does not count, such as the player's coins over a popup.</remarks>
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

    /// <summary>The cameras that draw, in their order.</summary>
    internal IReadOnlyList<Camera> Cameras => _cameras;

    /// <summary>Lists everything visible in the order of drawing.</summary>
    internal void Gather(Node root)
    {
        _items.Clear();
        _clips.Clear();
        _cameras.Clear();
        Gather(root, null, 1, 0, 0, -1, 1);
        _items.Sort(DrawItem.Compare);
        _cameras.Sort(static (a, b) => a.Turn.CompareTo(b.Turn));
    }

    private void Gather(Node node, Canvas? canvas, uint layer, int order, float depth, int clip, float alpha)
    {
        if (!node.ActiveInTree && node.Parent != null) return;
        if (canvas == null && node.Canvas is { IsWorking: true } root) (canvas, depth) = (root, node.Depth);
        if (node.OwnLayer != 0) layer = node.OwnLayer;
        if (node.Order is { } number) order = number;
        if (node == _front) _items.Add(new DrawItem(End, canvas, layer, order, canvas == null ? node.Depth : depth, _items.Count, -1, 0));
        if (node.Group is { IsWorking: true } group) alpha *= group.Alpha;
        if (alpha <= 0) return;
        if (node.Camera is { IsWorking: true } camera) _cameras.Add(camera);
        if (node.Graphic is { IsWorking: true } graphic)
        {
            int own = graphic is Sprite { OnlyInside: { IsWorking: true } window } ? Clip(window, clip) : clip;
            _items.Add(new DrawItem(graphic, canvas, layer, order, canvas == null ? node.Depth : depth, _items.Count, own, alpha));
        }
        if (node.Mask is { IsWorking: true } mask)
        {
            _clips.Add((mask, clip));
            clip = _clips.Count - 1;
        }
        foreach (var child in node.ChildList) Gather(child, canvas, layer, order, depth, clip, alpha);
    }

    /// <summary>The clip of a mask that does not stand above what it masks; sprites with the same one share it.</summary>
    private int Clip(Mask mask, int outer)
    {
        int index = _clips.IndexOf((mask, outer));
        if (index >= 0) return index;
        _clips.Add((mask, outer));
        return _clips.Count - 1;
    }

    /// <summary>Pixels go down, the world goes up.</summary>
    internal static Matrix3x2 Upright(Vector2 size) => new(1, 0, 0, -1, 0, size.Y);

    /// <summary>Draws the overlays, but nothing where a view will hide it.</summary>
    /// <inheritdoc cref="Play"/>
    private void PlayOverlays(SKCanvas canvas, Vector2 screen, int first, SKRectI? only)
    {
        var covered = _covered.Found;
        // A ring may be drawn after what comes next to its control.
        for (int next = 0; next < covered.Count && App.Current.Input.Focus.Ringed == null; next++)
        {
            int end = covered[next].Item;
            if (end <= first) continue;
            int bare = canvas.Save();
            for (int i = next; i < covered.Count; i++) canvas.ClipRect(covered[i].Part, SKClipOperation.Difference);
            Play(canvas, Upright(screen), null, first, end, only);
            canvas.RestoreToCount(bare);
            first = end;
        }
        Play(canvas, Upright(screen), null, first, _items.Count, only);
    }

    /// <param name="view">Turns the world into pixels of the canvas.</param>
    /// <param name="camera">Whose world it is; null for the overlays.</param>
    /// <param name="first">The first item that can be seen.</param>
    /// <param name="end">The first one that is not drawn any more.</param>
    /// <param name="only">The part of the screen that is painted; null for all.</param>
    private void Play(SKCanvas canvas, in Matrix3x2 view, Camera? camera, int first, int end, SKRectI? only = null)
    {
        SKRect all = canvas.DeviceClipBounds, open = all;
        int clip = -1, bare = canvas.Save();
        var focus = App.Current.Input.Focus;
        var ringed = focus.Ringed;
        // What stands beside a control in the same list, grid or group must not cover its ring, so that comes after them.
        var group = focus.Control?.Node.Parent;
        (SKMatrix Place, Vector2 Extent, int Clip)? ring = null;
        for (int i = first; i < end; i++)
        {
            if (only is { } part && !_changes.Touches(i, part)) continue;
            var item = _items[i];
            if (!item.IsOf(camera)) continue;
            if (ring is { } due && !(due.Clip < 0 ? group != null && item.Graphic.Node.IsWithin(group) : IsInside(item.Clip, due.Clip)))
            {
                canvas.RestoreToCount(bare);
                bare = canvas.Save();
                DrawRing(canvas, due, view);
                (ring, clip) = (null, Unknown);
            }
            var graphic = item.Graphic;
            var place = Place(graphic.Node, view);
            var extent = graphic.Node.Size;
            // First against all of the picture, so that nobody clips for what is not seen at all.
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
                if (_isAhead)
                {
                    if (graphic.Prepare(place, extent) is { } work) _ahead.Add(work);
                    continue;
                }
                graphic.Draw(canvas, extent, item.Alpha);
            }
            catch (Exception e)
            {
                Log.Error($"{graphic.GetType().Name} on '{graphic.Node.Path}' could not be drawn and is switched off; the others are drawn.", e);
                graphic.Enabled = false;
                // It may have left a clip of its own.
                clip = Unknown;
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

    /// <summary>Whether a clip is another one, or cuts what that leaves.</summary>
    private bool IsInside(int clip, int outer)
    {
        while (clip > outer) clip = _clips[clip].Outer;
        return clip == outer;
    }

    /// <summary>The frontmost item that hides everything behind it; -1 when there is none.</summary>
    internal int FindCover(Vector2 screen)
    {
        const float hair = 0.02f;
        for (int i = _items.Count - 1; i >= 0 && _items[i].IsOverlay; i--)
        {
            if (_items[i] is not { Clip: -1, Alpha: >= 1, Graphic: { IsOpaque: true, Node: var node } }) continue;
            var place = Place(node, Upright(screen));
            var covered = place.MapRect(new SKRect(-hair, -hair, node.Width + hair, node.Height + hair));
            if (place is { SkewX: 0, SkewY: 0 } && covered.Contains(new SKRect(0, 0, screen.X, screen.Y))) return i;
        }
        return -1;
    }

    /// <summary>Whether a rectangle that reaches so far beyond its size can touch a part of the picture.</summary>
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
            canvas.SetMatrix(Place(mask.Node, view));
            mask.Clip(canvas, mask.Node.Size);
        }
    }

    /// <summary>Whether the masks that an item stands in let a point of the world show.</summary>
    internal bool Shows(in DrawItem item, Vector2 point)
    {
        for (int index = item.Clip; index >= 0; index = _clips[index].Outer)
        {
            var mask = _clips[index].Mask;
            if (!mask.Contains(mask.Node.FromWorld(point))) return false;
        }
        return true;
    }

    /// <summary>From the upper left corner of a node, y downwards, to pixels.</summary>
    internal static SKMatrix Place(Node node, in Matrix3x2 view)
    {
        var size = node.Size;
        var m = new Matrix3x2(1, 0, 0, -1, -node.Pivot.X * size.X, (1 - node.Pivot.Y) * size.Y) * node.ToWorld * view;
        return new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
    }
}
