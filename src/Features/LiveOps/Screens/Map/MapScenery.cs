namespace Twinsight.LiveOps;

/// <summary>A picture beside the path. It is hidden if the screen has no room for it.</summary>
/// <param name="side">1 for the right side, -1 for the left.</param>
/// <param name="nearest">The minimum distance from the centre of the island.</param>
/// <param name="shore">The width of the island at this height, relative to its full width.</param>
/// <param name="place">The position between the minimum distance and the shore, from 0 to 1.</param>
internal sealed class MapScenery(int side, float nearest, float shore, float place) : Component
{
    // The part of a picture that the screen's edge may cut off.
    private const float Overlap = 0.25f;

    // Pictures in the water are shown only on screens of at least this width, at this distance from the edge.
    private const float MinWidthForWater = 1140, WaterEdge = 28;

    private bool _isInWater, _isExtra;

    /// <summary>Adds pictures to both sides of an island, from bottom to top. Each side has its own list of pictures, used in turn for the whole map.</summary>
    /// <param name="top">The island's upper edge on the map.</param>
    public static IEnumerable<MapScenery> PutOnLand(Node land, MapStageShape shape, float top, MapPictures pictures)
    {
        float scale = Measures.Of(0.5f, phone: 0.36f);
        var random = new Random((int)shape.Height);
        var found = new List<(float Y, int Side, Picture Picture)>();
        foreach (int side in (int[])[-1, 1])
        {
            float y = shape.Height - random.Next(50, 100);
            while (y > Measures.Of(118, phone: 100) && (side < 0 ? pictures.Left : pictures.Right).Next() is { } picture)
            {
                found.Add((y, side, picture));
                y -= Math.Max(80, picture.Size.Y * scale * 0.85f) + random.Next(0, 50);
            }
        }
        // Pictures further up are further away, so they are drawn first.
        foreach (var (y, side, picture) in found.OrderBy(static thing => thing.Y))
        {
            float place = (float)random.NextDouble() * 0.3f;
            if ((side < 0 ? pictures.Left : pictures.Right).Next() is { } extra) yield return Plant(extra, side, y - 30, place, isExtra: true);
            yield return Plant(picture, side, y, 1 - place, isExtra: false);
        }

        MapScenery Plant(Picture picture, int side, float y, float place, bool isExtra)
        {
            var size = picture.Size * scale;
            float path = Math.Max(-60, shape.GetPathExtent(side, y - size.Y - 30, y + 50)) + Measures.Of(50, phone: 42);
            return Put(land, picture, size, top + y).Add(
                new MapScenery(side, path, MapIsland.GetRelativeWidth(shape.Height, y - 10), place) { _isExtra = isExtra });
        }
    }

    /// <summary>Adds pictures that float in the water beside the upper end of an island.</summary>
    public static IEnumerable<MapScenery> PutInWater(Node water, float top, MapPictures pictures)
    {
        foreach (int side in (int[])[-1, 1])
        {
            if (pictures.Water.Next() is not { } picture) yield break;
            var node = Put(water, picture, picture.Size / 2, top + (side < 0 ? 160 : 210));
            float y = node.Offset.Y;
            node.Add(new IdleMotion(time => node.Offset = node.Offset with { Y = y + 5 * IdleMotion.Wave(time, 3.2f) }));
            yield return node.Add(new MapScenery(side, 0, 1, 1) { _isInWater = true });
        }
    }

    /// <summary>Adds a picture at the start of the path, half of it on the first island's shore.</summary>
    /// <param name="bottom">The island's lower edge.</param>
    public static void PutStart(Node land, Picture picture, float bottom)
    {
        var size = picture.Size * Measures.Of(0.5f, phone: 0.36f);
        Put(land, picture, size, bottom + size.Y / 2);
    }

    /// <summary>Positions the picture for a screen width, or hides it if there is no room.</summary>
    public void AdaptToWidth(float screen)
    {
        float width = Node.Width, from = nearest + width / 2;
        float to = _isInWater
            ? screen / 2 - WaterEdge - width / 2
            : Math.Min(screen / 2 + Overlap * width, MapIsland.GetHalfWidth(screen) * shore * 0.97f) - width / 2;
        // Two pictures stand side by side only if neither covers the other.
        Node.Active = _isInWater ? screen >= MinWidthForWater : to - from >= (_isExtra ? 1.9f * Math.Max(width, 100) : 0);
        if (Node.Active) Node.Offset = Node.Offset with { X = side * float.Lerp(from, to, place) };
    }

    private static Node Put(Node parent, Picture picture, Vector2 size, float y)
    {
        var node = new Node("Scenery", parent) { Anchor = new Vector2(0.5f, 1), Pivot = new Vector2(0.5f, 0), Size = size, Offset = new Vector2(0, -y) };
        NightFilter.Darken(node.Add(new Image(picture) { CatchesInput = false }));
        return node;
    }
}

/// <summary>The pictures beside the path. After its last picture, each list starts again.</summary>
internal sealed class MapPictures(MapVisualSettings look)
{
    public PictureCycle Left { get; } = new(look.BackgroundObjectsLeft);

    public PictureCycle Right { get; } = new(look.BackgroundObjectsRight);

    public PictureCycle Water { get; } = new(look.WaterObjects);

    internal sealed class PictureCycle(IReadOnlyList<Picture> pictures)
    {
        private int _next;

        /// <summary>Returns the next picture; null when the list is empty.</summary>
        public Picture? Next() => pictures.Count == 0 ? null : pictures[_next++ % pictures.Count];
    }
}
