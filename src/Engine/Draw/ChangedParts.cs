using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Finds where the screen differs from the last picture: without a graphics card no more than that is painted.</summary>
/// <remarks>The lists are kept from frame to frame, so looking allocates nothing.</remarks>
internal sealed class ChangedParts
{
    // So many parts are painted one by one; of more some are joined.
    private const int Most = 40;

    // To begin with a part takes as long as to copy so many pixels.
    private const long Beginning = 20_000;

    // So much of the screen is painted quicker at once.
    private const float Much = 0.7f;

    // What is on the screen, and the world's things once for each view in which they are seen.
    private readonly Looks _shown = new(), _seen = new();
    private List<Window> _lastWindows = [], _windows = [];

    /// <summary>What the last <see cref="Find"/> has found, in pixels.</summary>
    public List<SKRectI> Found { get; } = [];

    /// <summary>How many things the last <see cref="Find"/> has seen for the first time, or with another look.</summary>
    public int News { get; private set; }

    /// <summary>Compares what is visible now with what was visible the last time.</summary>
    /// <returns>False when it is better to paint everything.</returns>
    public bool Find(ReadOnlySpan<DrawItem> items, ReadOnlySpan<(Mask Mask, int Outer)> masks, Vector2 screen)
    {
        (_lastWindows, _windows) = (_windows, _lastWindows);
        _shown.Begin();
        _seen.Begin();
        _windows.Clear();
        Found.Clear();
        News = 0;
        var view = Renderer.Upright(screen);
        foreach (var (mask, outer) in masks) _windows.Add(new Window(mask, outer, Renderer.Place(mask.Node, view), mask.Node.Size));
        bool isKnown = CollectionsMarshal.AsSpan(_windows).SequenceEqual(CollectionsMarshal.AsSpan(_lastWindows));
        var all = new SKRectI(0, 0, (int)screen.X, (int)screen.Y);
        foreach (var item in items)
        {
            // What a camera sees is compared where it is seen.
            var look = item.IsOverlay ? LookOf(item, view, all) : new Look(item.Graphic, 0, default, SKRectI.Empty, 0, 0, IsNew: false);
            Compare(_shown, look, all, item.IsOverlay ? item.Graphic as Particles : null);
            if (item is not { IsOverlay: true, Graphic: CameraView { Camera: { IsDead: false } camera } panel }) continue;
            var world = Renderer.Through(camera, panel.Node.Size, CameraView.Begin(look.Place));
            foreach (var thing in items)
            {
                if (!thing.IsOf(camera)) continue;
                Compare(_seen, LookOf(thing, world, look.Area), all);
                // A view in a view is too rare to look there too.
                isKnown &= thing.Graphic is not CameraView;
            }
        }
        AddGone(_shown, _shown.Last.Count, all);
        AddGone(_seen, _seen.Last.Count, all);
        long found = 0;
        foreach (var part in Found) found += Count(part);
        return isKnown && found < Much * screen.X * screen.Y;
    }

    /// <summary>Adds something that lies over others and is painted only as a whole, if it is new or anything that touches it is.</summary>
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

    /// <summary>Whether one of the things that were compared last may touch a part of the screen.</summary>
    public bool Touches(int item, in SKRectI part) => _shown.Now[item].Area.IntersectsWith(part);

    /// <param name="scattered">The thing itself, if it covers only spots of its area.</param>
    private void Compare(Looks looks, Look look, in SKRectI all, Particles? scattered = null)
    {
        int index = looks.Find(look.Graphic);
        if (index < 0)
        {
            News++;
            Add(look.Area, all);
            scattered?.Locate(look.Place);
            looks.Now.Add(look with { IsNew = true });
            return;
        }
        AddGone(looks, index, all);
        looks.Next++;
        var before = looks.Last[index];
        if (before.Version != look.Version) News++;
        bool isNew = before with { IsNew = false } != look;
        looks.Now.Add(look with { IsNew = isNew });
        // What has come to rest is painted once more, sharp.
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

    /// <summary>Adds what was there the last time up to an index, and is not any more.</summary>
    private void AddGone(Looks looks, int end, in SKRectI all)
    {
        for (; looks.Next < end; looks.Next++) Add(looks.Last[looks.Next].Area, all);
    }

    private static Look LookOf(in DrawItem item, in Matrix3x2 view, in SKRectI window)
    {
        var graphic = item.Graphic;
        var place = Renderer.Place(graphic.Node, view);
        var area = SKRectI.Intersect(AreaOf(place, graphic.Node.Size, graphic.Overhang), window);
        return new Look(graphic, graphic.Version, place, area, item.Alpha, item.Clip, IsNew: false);
    }

    private static SKRectI AreaOf(in SKMatrix place, Vector2 size, float overhang)
    {
        if (float.IsInfinity(overhang)) return new SKRectI(short.MinValue, short.MinValue, short.MaxValue, short.MaxValue);
        var area = SKRectI.Ceiling(place.MapRect(SKRect.Inflate(new SKRect(0, 0, size.X, size.Y), overhang, overhang)), outwards: true);
        area.Inflate(1, 1);
        return area;
    }

    /// <summary>Counts the pixels.</summary>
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
            // Two that only touch at a corner, or lie apart, are less by themselves than what lies around both.
            if (Found.Count < Most && Count(both) > Count(part) + Count(Found[i]) + Beginning) continue;
            part = both;
            Found.RemoveAt(i);
            i = -1;
        }
        Found.Add(part);
    }

    private readonly record struct Window(Mask Mask, int Outer, SKMatrix Place, Vector2 Size);

    /// <param name="Area">The pixels that it may touch.</param>
    /// <param name="IsNew">Whether it looked different the time before.</param>
    private readonly record struct Look(Graphic Graphic, int Version, SKMatrix Place, SKRectI Area, float Alpha, int Clip, bool IsNew);

    /// <summary>Things in the order of drawing, as they are now and as they were the last time.</summary>
    private sealed class Looks
    {
        public List<Look> Last { get; private set; } = [];

        public List<Look> Now { get; private set; } = [];

        /// <summary>The first of the last ones that was not met again.</summary>
        public int Next { get; set; }

        public void Begin()
        {
            (Last, Now, Next) = (Now, Last, 0);
            Now.Clear();
        }

        /// <summary>Where a thing was the last time; -1 if it was not there, or before what was met already.</summary>
        public int Find(Graphic graphic)
        {
            for (int i = Next; i < Last.Count; i++)
                if (Last[i].Graphic == graphic) return i;
            return -1;
        }
    }
}
