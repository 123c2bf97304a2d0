using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Finds the parts of the screen that differ from the last picture. Without a graphics card only these are painted.</summary>
/// <remarks>The lists are reused in every frame, so that no memory is allocated.</remarks>
internal sealed class ChangedParts
{
    // The largest number of parts; more than that are merged.
    private const int MaxParts = 40;

    // The cost of starting a new part, as a number of pixels that could be copied in that time.
    private const long PartCost = 20_000;

    // Above this share of the screen, painting everything at once is faster.
    private const float FullRedrawShare = 0.7f;

    // The graphics on the screen, and the graphics of the world once for each view that shows them.
    private readonly DrawnGraphics _shown = new(), _seen = new();
    private List<Window> _lastWindows = [], _windows = [];

    /// <summary>The changed parts that the last <see cref="Find"/> found, in pixels.</summary>
    public List<SKRectI> Found { get; } = [];

    /// <summary>The number of graphics that were new or had a new look in the last <see cref="Find"/>.</summary>
    public int NewGraphicsCount { get; private set; }

    /// <summary>Compares the visible graphics with those of the last call.</summary>
    /// <returns>False when everything should be painted.</returns>
    public bool Find(ReadOnlySpan<DrawItem> items, ReadOnlySpan<(Mask Mask, int Outer)> masks, Vector2 screen)
    {
        (_lastWindows, _windows) = (_windows, _lastWindows);
        _shown.Begin();
        _seen.Begin();
        _windows.Clear();
        Found.Clear();
        NewGraphicsCount = 0;
        var view = Renderer.FlipY(screen);
        foreach (var (mask, outer) in masks) _windows.Add(new Window(mask, outer, Renderer.GetNodeMatrix(mask.Node, view), mask.Node.Size));
        bool isKnown = CollectionsMarshal.AsSpan(_windows).SequenceEqual(CollectionsMarshal.AsSpan(_lastWindows));
        var all = new SKRectI(0, 0, (int)screen.X, (int)screen.Y);
        foreach (var item in items)
        {
            // Graphics of the world are compared below, at the place where a view shows them.
            var look = item.IsOverlay ? Describe(item, view, all) : new DrawnGraphic(item.Graphic, 0, default, SKRectI.Empty, 0, 0, IsNew: false);
            Compare(_shown, look, all, item.IsOverlay ? item.Graphic as Particles : null);
            if (item is not { IsOverlay: true, Graphic: CameraView { Camera: { IsDestroyed: false } camera } panel }) continue;
            var world = Renderer.GetWorldMatrix(camera, panel.Node.Size, CameraView.AlignToPixels(look.Place));
            foreach (var thing in items)
            {
                if (!thing.IsDrawnBy(camera)) continue;
                Compare(_seen, Describe(thing, world, look.Area), all);
                // Views inside views are too rare to compare; repaint everything then.
                isKnown &= thing.Graphic is not CameraView;
            }
        }
        AddRemoved(_shown, _shown.Last.Count, all);
        AddRemoved(_seen, _seen.Last.Count, all);
        long found = 0;
        foreach (var part in Found) found += Count(part);
        return isKnown && found < FullRedrawShare * screen.X * screen.Y;
    }

    /// <summary>Adds an area that can only be painted as a whole, if it is new or overlaps a changed part.</summary>
    public void AddWhole(SKRectI whole, bool isNew, Vector2 screen)
    {
        for (int i = 0; i < Found.Count; i++)
        {
            if (!Found[i].IntersectsWith(whole)) continue;
            whole = SKRectI.Union(whole, Found[i]);
            Found.RemoveAt(i);
            (i, isNew) = (-1, true);
        }
        whole.Intersect(new SKRectI(0, 0, (int)screen.X, (int)screen.Y));
        if (isNew && whole is { Width: > 0, Height: > 0 }) Found.Add(whole);
    }

    /// <summary>Whether a graphic of the last comparison may touch a part of the screen.</summary>
    public bool Touches(int item, in SKRectI part) => _shown.Now[item].Area.IntersectsWith(part);

    /// <param name="scattered">The graphic itself if it covers only small spots of its area, such as particles; else null.</param>
    private void Compare(DrawnGraphics looks, DrawnGraphic look, in SKRectI all, Particles? scattered = null)
    {
        int index = looks.Find(look.Graphic);
        if (index < 0)
        {
            NewGraphicsCount++;
            Add(look.Area, all);
            scattered?.Locate(look.Place);
            looks.Now.Add(look with { IsNew = true });
            return;
        }
        AddRemoved(looks, index, all);
        looks.Next++;
        var before = looks.Last[index];
        if (before.Version != look.Version) NewGraphicsCount++;
        bool isNew = before with { IsNew = false } != look;
        looks.Now.Add(look with { IsNew = isNew });
        // A graphic that has just stopped moving is painted once more, at full quality.
        if (!isNew && !before.IsNew) return;
        if (scattered != null)
        {
            AddSpots(scattered, all);
            scattered.Locate(look.Place);
            AddSpots(scattered, all);
        }
        else if (before.Area.IsEmpty || look.Area.IsEmpty) Add(before.Area.IsEmpty ? look.Area : before.Area, all);
        else Add(SKRectI.Union(before.Area, look.Area), all);
    }

    /// <summary>Adds the areas of graphics that were there in the last frame, up to an index, and are gone now.</summary>
    private void AddRemoved(DrawnGraphics looks, int end, in SKRectI all)
    {
        for (; looks.Next < end; looks.Next++) Add(looks.Last[looks.Next].Area, all);
    }

    private static DrawnGraphic Describe(in DrawItem item, in Matrix3x2 view, in SKRectI window)
    {
        var graphic = item.Graphic;
        var place = Renderer.GetNodeMatrix(graphic.Node, view);
        var area = SKRectI.Intersect(AreaOf(place, graphic.Node.Size, graphic.Overhang), window);
        return new DrawnGraphic(graphic, graphic.Version, place, area, item.Alpha, item.Clip, IsNew: false);
    }

    private static SKRectI AreaOf(in SKMatrix place, Vector2 size, float overhang)
    {
        if (float.IsInfinity(overhang)) return new SKRectI(short.MinValue, short.MinValue, short.MaxValue, short.MaxValue);
        var area = SKRectI.Ceiling(place.MapRect(SKRect.Inflate(new SKRect(0, 0, size.X, size.Y), overhang, overhang)), outwards: true);
        area.Inflate(1, 1);
        return area;
    }

    /// <summary>Returns the number of pixels.</summary>
    private static long Count(in SKRectI part) => (long)part.Width * part.Height;

    private void AddSpots(Particles scattered, in SKRectI all)
    {
        foreach (var spot in scattered.Spots) Add(spot, all);
    }

    private void Add(SKRectI part, in SKRectI all)
    {
        if (!part.IntersectsWith(all)) return;
        part.Intersect(all);
        for (int i = 0; i < Found.Count; i++)
        {
            var both = SKRectI.Union(part, Found[i]);
            // Keep two parts separate when they have fewer pixels than the rectangle around both.
            if (Found.Count < MaxParts && Count(both) > Count(part) + Count(Found[i]) + PartCost) continue;
            part = both;
            Found.RemoveAt(i);
            i = -1;
        }
        Found.Add(part);
    }

    private readonly record struct Window(Mask Mask, int Outer, SKMatrix Place, Vector2 Size);

    /// <param name="Area">The pixels that the graphic may touch.</param>
    /// <param name="IsNew">Whether the graphic has changed since the frame before.</param>
    private readonly record struct DrawnGraphic(Graphic Graphic, int Version, SKMatrix Place, SKRectI Area, float Alpha, int Clip, bool IsNew);

    /// <summary>The graphics in drawing order, in this frame and in the last one.</summary>
    private sealed class DrawnGraphics
    {
        public List<DrawnGraphic> Last { get; private set; } = [];

        public List<DrawnGraphic> Now { get; private set; } = [];

        /// <summary>The index of the first graphic of the last frame that hasn't been matched yet.</summary>
        public int Next { get; set; }

        public void Begin()
        {
            (Last, Now, Next) = (Now, Last, 0);
            Now.Clear();
        }

        /// <summary>Returns the index of a graphic in the last frame; -1 when it isn't there or comes before the graphics already matched.</summary>
        public int Find(Graphic graphic)
        {
            for (int i = Next; i < Last.Count; i++)
                if (Last[i].Graphic == graphic) return i;
            return -1;
        }
    }
}
