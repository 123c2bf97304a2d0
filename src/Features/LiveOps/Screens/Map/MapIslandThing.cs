namespace Twinsight.LiveOps;

/// <summary>A thing at a fixed place on an island. On narrow screens, all things move towards the centre and become smaller.</summary>
internal sealed class MapIslandThing : Component
{
    // The distance from the centre that must stay visible, and how far things are moved and scaled down at most for that.
    private const float Outermost = 490, Closest = 0.8f, Smallest = 0.86f;

    private readonly MapThing _thing;
    private readonly float _minDistance;

    private MapIslandThing(MapThing thing, float nearest) => (_thing, _minDistance) = (thing, nearest);

    /// <summary>The cost of covering the thing with a preview: low for a tree, highest for a figure that dances.</summary>
    public float CoverCost => _thing.IsPlain ? 0.2f : _thing.IsLively ? 3 : 1;

    private static float Scale => Measures.Of(1, phone: 0.62f);

    /// <summary>Adds all things of an island.</summary>
    /// <param name="top">The island's upper edge on the map.</param>
    public static IEnumerable<MapIslandThing> Put(Node land, MapIslandLook island, MapStageShape shape, float top)
    {
        for (int i = 0; i < island.Things.Count; i++)
        {
            if (island.Things[i] is not { Picture: { } picture } thing) continue;
            var (at, size) = (MapStageShape.ToDevicePosition(new Vector2(thing.X, thing.Y)), new Vector2(thing.Left + thing.Right, thing.Top + thing.Bottom));
            var node = new Node("Thing",
                land) { Anchor = new Vector2(0.5f, 1), Pivot = new Vector2(thing.Left, thing.Bottom) / size, Offset = new Vector2(at.X, -top - at.Y) };
            NightFilter.Darken(node.Add(new Image(picture) { CatchesInput = false }));
            if (thing.Light is { } light)
            {
                var beyond = new Vector2(thing.Halo) / size;
                new Node("Light", node) { AnchorMin = -beyond, AnchorMax = Vector2.One + beyond }
                    .Add(new Image(light) { CatchesInput = false }).Themed(static image => image.Enabled = Tones.IsDark);
            }
            float late = i * 0.3f;
            if (thing.IsLively) node.Add(new IdleMotion(time => Dance(node, time + late)));
            yield return node.Add(
                new MapIslandThing(thing, shape.GetPathExtent(Math.Sign(at.X), at.Y - thing.Top * Scale / 2, at.Y + thing.Bottom * Scale) + MapLevel.Size / 2));
        }
    }

    /// <summary>Moves the node down with every beat, and tilts it to the other side with every second beat.</summary>
    private static void Dance(Node node, float time)
    {
        const float Beat = 0.7f, Lean = 4;
        float down = IdleMotion.Wave(time, Beat);
        (node.Rotation, node.Scale) = (Lean * MathF.Sin(MathF.PI * time / Beat), new Vector2(1 + 0.03f * down, 1 - 0.06f * down));
    }

    /// <summary>Positions and scales the thing for a screen width.</summary>
    public void AdaptToWidth(float screen)
    {
        float far = MapStageShape.ToDevicePosition(new Vector2(_thing.X, _thing.Y)).X, side = Math.Sign(far),
            outermost = MapStageShape.ToDevicePosition(new Vector2(Outermost, 0)).X;
        float closer = Math.Clamp(screen / 2 / outermost, Closest, 1), scale = Scale * float.Lerp(Smallest, 1, (closer - Closest) / (1 - Closest));
        Node.Size = new Vector2(_thing.Left + _thing.Right, _thing.Top + _thing.Bottom) * scale;
        // Keep the thing off the path.
        float nearest = _minDistance + (side > 0 ? _thing.Left : _thing.Right) * scale;
        Node.Offset = Node.Offset with { X = side * Math.Max(side * far * closer, Math.Min(side * far, nearest)) };
    }
}
