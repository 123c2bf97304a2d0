namespace Twinsight.LiveOps;

/// <summary>The levels and medals of a map.</summary>
public sealed class MapBuildSettings
{
    /// <summary>The number of levels of each stage.</summary>
    public required IReadOnlyList<int> LevelsByStage { get; init; }

    /// <summary>The numbers of the levels, from 1, that bring the bronze, silver and gold medal.</summary>
    public IReadOnlyList<int> MedalsByIncreasing { get; init; } = [];
}

/// <summary>Builds a map from bottom to top: an island for each stage, with a bridge to the next one.</summary>
internal sealed class LiveOpsMapBuilder
{
    private readonly List<MapLevel> _levels = [];
    private readonly List<MapStageBridge> _bridges = [];
    private readonly List<MapScenery> _scenery = [];
    private readonly List<MapIslandThing> _islandThings = [];
    private readonly List<(float Top, float Bottom)> _signs = [];
    private readonly MapBuildSettings _settings;
    private readonly MapVisualSettings _look;
    private readonly Action<int> _onClick;
    private readonly Node _islands, _bridgeLayer, _objectLayer, _snowLayer, _levelLayer, _cloudLayer;

    private LiveOpsMapBuilder(Node content, MapBuildSettings settings, MapVisualSettings look, Action<int> onClick)
    {
        (_settings, _look, _onClick) = (settings, look, onClick);
        var water = new Node("Water", content).Stretch();
        // The colour of the water changes with the time of day from the first island to the last.
        if (look.MapType == MapType.WithBackObjects) water.Add(new MapSky(look.GradientTop, look.GradientBottom, hasLight: true) { CatchesInput = false });
        else water.Add(new MapWater { CatchesInput = false });
        (_islands, _bridgeLayer) = (Layer("Islands"), Layer("Bridges"));
        NightFilter.Put(Layer("Night"));
        (_objectLayer, _snowLayer, _levelLayer, _cloudLayer) = (Layer("Things"), Layer("Air"), Layer("Levels"), Layer("Sky"));

        Node Layer(string name) => new Node(name, content).Stretch();
    }

    // The distances between two islands, above the last and below the first one, and the overlap of a bridge with each shore.
    private static float Gap => Measures.Of(172, phone: 126);

    private static float TopMargin => Measures.Of(250, phone: 190);

    private static float BottomMargin => Measures.Of(130, phone: 108);

    private static float ShoreOverlap => Measures.Of(46, phone: 36);

    /// <summary>Builds a map in an empty node and sets the node's height.</summary>
    /// <param name="onClick">Called with the index of the level that the player presses.</param>
    public static MapElements Build(Node content, MapBuildSettings settings, MapVisualSettings look, Action<int> onClick)
    {
        if (settings.LevelsByStage.Sum() <= 0) throw new ArgumentException("LevelsByStage<=0", nameof(settings));
        return new LiveOpsMapBuilder(content, settings, look, onClick).Build(content);
    }

    private MapElements Build(Node content)
    {
        var pictures = new MapPictures(_look);
        var stages = _settings.LevelsByStage.Select(static (levels, index) => new MapStageShape(levels, isMirrored: index % 2 == 1)).ToArray();
        float height = TopMargin + stages.Sum(static stage => stage.Height) + (stages.Length - 1) * Gap + BottomMargin, bottom = height - BottomMargin;
        content.Height = height;
        if (_look.MapType == MapType.WithBackObjects)
            new Node("Shore", content) { Index = 1 }.Stretch().Inset(Edge.Bottom, -Measures.Of(10, phone: 6), BottomMargin * 0.62f)
                .Add(new MapShore(_look.BottomObjectTop, _look.BottomObjectBottom) { CatchesInput = false });
        if (_look.BackgroundBottomObject is { } start) MapScenery.PutStart(_objectLayer, start, bottom);
        for (int i = 0; i < stages.Length; i++)
        {
            float top = bottom - stages[i].Height;
            PutStage(stages[i], top, pictures, _look.Islands.ElementAtOrDefault(i));
            if (i < stages.Length - 1) _bridges.Add(
                MapStageBridge.Put(_bridgeLayer, _cloudLayer, _look, i + 2, stages.Length, top - Gap - ShoreOverlap, top + ShoreOverlap));
            _signs.Add(i < stages.Length - 1 ? _bridges[i].Sign : PutFlag(top + ShoreOverlap));
            bottom = top - Gap;
        }
        return new MapElements(_levels, _bridges, _signs, _scenery, _islandThings, _snowLayer, _cloudLayer);
    }

    private void PutStage(MapStageShape shape, float top, MapPictures pictures, MapIslandLook? island)
    {
        new Node("Island", _islands).Stretch().Inset(Edge.Top, top, shape.Height + MapIsland.Edge)
            .Add(new MapIsland(shape, _look, island ?? new MapIslandLook()) { CatchesInput = false });
        if (_look.MapType == MapType.WithBackObjects)
        {
            _scenery.AddRange(MapScenery.PutInWater(_objectLayer, top, pictures));
            if (island != null) _islandThings.AddRange(MapIslandThing.Put(_objectLayer, island, shape, top));
            else _scenery.AddRange(MapScenery.PutOnLand(_objectLayer, shape, top, pictures));
        }
        foreach (var place in shape.Levels)
        {
            int index = _levels.Count;
            var level = MapLevel.Put(_levelLayer, index, _look, MedalOf(index + 1), _onClick);
            (level.Node.Anchor, level.Node.Offset) = (new Vector2(0.5f, 1), new Vector2(place.X, -top - place.Y));
            level.SetState(index == 0 ? MapLevelStateType.Current : MapLevelStateType.Locked);
            level.SetProgress(0);
            _levels.Add(level);
        }
    }

    /// <summary>Adds the flag at the end of the path, and the last clouds behind the treetops.</summary>
    /// <returns>The upper and lower end of the flag.</returns>
    private (float Top, float Bottom) PutFlag(float y)
    {
        float size = Measures.Of(64, phone: 52);
        var flag = new Node("Flag",
            _objectLayer) { Anchor = new Vector2(0.5f, 1), Pivot = new Vector2(0.2f, 0), Size = new Vector2(size), Offset = new Vector2(0, -y - 6) };
        NightFilter.Darken(flag.Add(new Image(Icons.Get("flag")) { Fit = PictureFit.Inside, Color = Tones.Coral, CatchesInput = false }));
        var above = new Node("Sky", _bridgeLayer) { Anchor = new Vector2(0.5f, 1), Offset = new Vector2(0, -y + Measures.Of(150, phone: 130)) };
        CloudsController.Put(above, _look);
        return (y + 6 - size, y + 6);
    }

    /// <summary>Returns the medal that a level brings; null for most levels.</summary>
    private Picture? MedalOf(int number)
    {
        ReadOnlySpan<Picture?> medals = [_look.MapMedalBronze, _look.MapMedalSilver, _look.MapMedalGold];
        for (int i = 0; i < Math.Min(medals.Length, _settings.MedalsByIncreasing.Count); i++)
            if (_settings.MedalsByIncreasing[i] == number) return medals[i];
        return null;
    }
}

/// <summary>The parts of a map that move or change: the levels in their order, the bridges from bottom to top, and the pictures beside the path.</summary>
/// <param name="SnowLayer">The layer above the land and below the levels.</param>
/// <param name="Signs">The upper and lower end of the sign or flag at the end of each stage.</param>
internal sealed record MapElements(
    IReadOnlyList<MapLevel> Levels, IReadOnlyList<MapStageBridge> Bridges, IReadOnlyList<(float Top, float Bottom)> Signs, IReadOnlyList<MapScenery> Scenery,
    IReadOnlyList<MapIslandThing> Things, Node SnowLayer, Node OverlayLayer);
