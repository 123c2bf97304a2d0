namespace Twinsight.LiveOps;

/// <summary>A thing that stands on an island where its maker put it; where the screen is narrow, all of them move together and grow smaller.</summary>
internal sealed class MapIslandThing : Component
{
    // So far from the middle there is still something to be seen; how near the middle it comes for that, and how small it gets.
    private const float Outermost = 490, Closest = 0.8f, Smallest = 0.86f;

    private readonly MapThing _thing;
    private readonly float _nearest;

    private MapIslandThing(MapThing thing, float nearest) => (_thing, _nearest) = (thing, nearest);

    /// <summary>How great a pity it is to hide it: little for a tree, most for whoever dances.</summary>
    public float Worth => _thing.IsPlain ? 0.2f : _thing.IsLively ? 3 : 1;

    private static float Scale => Measures.Of(1, phone: 0.62f);

    /// <summary>Puts up what an island shows.</summary>
    /// <param name="top">The island's upper edge on the map.</param>
    public static IEnumerable<MapIslandThing> Put(Node land, MapIslandLook island, MapStageShape shape, float top)
    {
        for (int i = 0; i < island.Things.Count; i++)
        {
            if (island.Things[i] is not { Picture: { } picture } thing) continue;
            var (at, size) = (MapStageShape.Place(new Vector2(thing.X, thing.Y)), new Vector2(thing.Left + thing.Right, thing.Top + thing.Bottom));
            var node = new Node("Thing",
                land) { Anchor = new Vector2(0.5f, 1), Pivot = new Vector2(thing.Left, thing.Bottom) / size, Offset = new Vector2(at.X, -top - at.Y) };
            EventNight.Over(node.Add(new Image(picture) { CatchesInput = false }));
            if (thing.Light is { } light)
            {
                var beyond = new Vector2(thing.Halo) / size;
                new Node("Light", node) { AnchorMin = -beyond, AnchorMax = Vector2.One + beyond }
                    .Add(new Image(light) { CatchesInput = false }).Themed(static image => image.Enabled = Tones.IsDark);
            }
            float late = i * 0.3f;
            if (thing.IsLively) node.Add(new IdleMotion(time => Dance(node, time + late)));
            yield return node.Add(
                new MapIslandThing(thing, shape.Reach(Math.Sign(at.X), at.Y - thing.Top * Scale / 2, at.Y + thing.Bottom * Scale) + MapLevel.Size / 2));
        }
    }

    /// <summary>Goes down with every beat, and leans to the other side with every second one.</summary>
    private static void Dance(Node node, float time)
    {
        const float Beat = 0.7f, Lean = 4;
        float down = IdleMotion.Wave(time, Beat);
        (node.Rotation, node.Scale) = (Lean * MathF.Sin(MathF.PI * time / Beat), new Vector2(1 + 0.03f * down, 1 - 0.06f * down));
    }

    /// <summary>Finds its place on a screen of some width.</summary>
    public void Stand(float screen)
    {
        float far = MapStageShape.Place(new Vector2(_thing.X, _thing.Y)).X, side = Math.Sign(far), outermost = MapStageShape.Place(new Vector2(Outermost, 0)).X;
        float closer = Math.Clamp(screen / 2 / outermost, Closest, 1), scale = Scale * float.Lerp(Smallest, 1, (closer - Closest) / (1 - Closest));
        Node.Size = new Vector2(_thing.Left + _thing.Right, _thing.Top + _thing.Bottom) * scale;
        // Nothing comes so near that it would stand on the path.
        float nearest = _nearest + (side > 0 ? _thing.Left : _thing.Right) * scale;
        Node.Offset = Node.Offset with { X = side * Math.Max(side * far * closer, Math.Min(side * far, nearest)) };
    }
}
