using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Finds where the screen differs from the last picture: without a graphics card no more than that is painted.</summary>
/// <remarks>The lists are kept from frame to frame, so looking allocates nothing.</remarks>
internal sealed class ChangedParts
{
    // So many parts are painted one by one, which is enough for falling snow; of more some are joined.
    private const int Most = 100;

    // So much of the screen is painted quicker at once.
    private const float Much = 0.7f;

    private bool _hadOthers;
    private List<Look> _last = [], _now = [];
    private List<Window> _lastWindows = [], _windows = [];

    /// <summary>What the last <see cref="Find"/> has found, in pixels.</summary>
    public List<SKRectI> Found { get; } = [];

    /// <summary>Compares what is visible now with what was visible the last time.</summary>
    /// <param name="place">Tells where a node is, from its upper left corner to pixels.</param>
    /// <returns>False when it is better to paint everything.</returns>
    public bool Find(ReadOnlySpan<DrawItem> items, ReadOnlySpan<(Mask Mask, int Outer)> masks, Vector2 screen, Func<Node, SKMatrix> place)
    {
        (_last, _now, _lastWindows, _windows) = (_now, _last, _windows, _lastWindows);
        _now.Clear();
        _windows.Clear();
        Found.Clear();
        foreach (var (mask, outer) in masks) _windows.Add(new Window(mask, outer, place(mask.Node), mask.Node.Size));
        bool isAlike = items.Length == _last.Count && CollectionsMarshal.AsSpan(_windows).SequenceEqual(CollectionsMarshal.AsSpan(_lastWindows));
        var all = new SKRectI(0, 0, (int)screen.X, (int)screen.Y);
        for (int i = 0; i < items.Length; i++)
        {
            var graphic = items[i].Graphic;
            var at = place(graphic.Node);
            var look = new Look(graphic, graphic.Version, at, AreaOf(at, graphic.Node.Size, graphic.Overhang), items[i].Alpha, items[i].Clip, IsNew: false);
            // What a camera sees has its places elsewhere.
            isAlike = isAlike && items[i].IsOverlay && graphic is not CameraView && _last[i].Graphic == graphic;
            if (isAlike)
            {
                var last = _last[i];
                bool isNew = last with { IsNew = false } != look;
                // What has come to rest is painted once more, sharp.
                if (isNew || last.IsNew) Add(SKRectI.Union(last.Area, look.Area), all);
                look = look with { IsNew = isNew };
            }
            _now.Add(look);
        }
        long found = 0;
        foreach (var part in Found) found += (long)part.Width * part.Height;
        // When things came or went, nobody knows which of the others moved; so the next picture is painted anew as well.
        bool isKnown = isAlike && !_hadOthers;
        _hadOthers = !isAlike;
        return isKnown && found < Much * screen.X * screen.Y;
    }

    /// <summary>Whether one of the things that were compared last may touch a part of the screen.</summary>
    public bool Touches(int item, in SKRectI part) => _now[item].Area.IntersectsWith(part);

    private static SKRectI AreaOf(in SKMatrix place, Vector2 size, float overhang)
    {
        if (float.IsInfinity(overhang)) return new SKRectI(short.MinValue, short.MinValue, short.MaxValue, short.MaxValue);
        var area = SKRectI.Ceiling(place.MapRect(SKRect.Inflate(new SKRect(0, 0, size.X, size.Y), overhang, overhang)), outwards: true);
        area.Inflate(1, 1);
        return area;
    }

    private void Add(SKRectI part, in SKRectI all)
    {
        if (!part.IntersectsWith(all)) return;
        part.Intersect(all);
        for (int i = 0; i < Found.Count; i++)
        {
            if (Found.Count < Most && !Found[i].IntersectsWith(part)) continue;
            part.Union(Found[i]);
            Found.RemoveAt(i);
            i = -1;
        }
        Found.Add(part);
    }

    private readonly record struct Window(Mask Mask, int Outer, SKMatrix Place, Vector2 Size);

    /// <param name="Area">The pixels that it may touch.</param>
    /// <param name="IsNew">Whether it looked different the time before.</param>
    private readonly record struct Look(Graphic Graphic, int Version, SKMatrix Place, SKRectI Area, float Alpha, int Clip, bool IsNew);
}
