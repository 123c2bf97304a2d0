namespace Twinsight.LiveOps;

/// <summary>The look of the map of an event with a path. The default values show an island in the evening.</summary>
public sealed class MapVisualSettings
{
    public MapType MapType { get; init; }

    /// <summary>The pictures beside the path, used in turn from bottom to top.</summary>
    public List<Picture> BackgroundObjectsLeft { get; init; } = [];

    /// <inheritdoc cref="BackgroundObjectsLeft"/>
    public List<Picture> BackgroundObjectsRight { get; init; } = [];

    /// <summary>The islands with a layout of their own, from the first one. They don't use <see cref="BackgroundObjectsLeft"/>.</summary>
    public MapIslandLook?[] Islands { get; init; } = [];

    /// <summary>The figure that stands on the player's level and hops to the next one.</summary>
    public Picture? Walker { get; init; }

    /// <summary>The pictures in the water beside the islands, used in turn from bottom to top. Shown only on wide screens.</summary>
    public List<Picture> WaterObjects { get; init; } = [];

    /// <summary>The picture below the first level.</summary>
    public Picture? BackgroundBottomObject { get; init; }

    /// <summary>The background picture for <see cref="MapType.WithBackImage"/>.</summary>
    public Picture? SingleBack { get; init; }

    public Picture? MapMedalBronze { get; init; }

    public Picture? MapMedalSilver { get; init; }

    public Picture? MapMedalGold { get; init; }

    public SKColor GradientTop { get; init; } = new(0x68, 0x52, 0xC8);

    public SKColor GradientBottom { get; init; } = new(0xEF, 0xA5, 0xC4);

    public SKColor BottomObjectTop { get; init; } = new(0xD8, 0x8F, 0xC2);

    public SKColor BottomObjectBottom { get; init; } = new(0xC0, 0x78, 0xB8);

    public SKColor PathColor { get; init; } = new(0xFF, 0xF0, 0xD8);

    /// <summary>The colour of the path's lower edge.</summary>
    public SKColor PathEdgeColor { get; init; } = new(0xDA, 0xA6, 0x74);

    /// <summary>The colours of an island: its ground, the rim, and the edge below the rim.</summary>
    public SKColor IslandColor { get; init; } = new(0x8E, 0xD4, 0x99);

    /// <inheritdoc cref="IslandColor"/>
    public SKColor IslandRimColor { get; init; } = new(0xFF, 0xE2, 0xB3);

    /// <inheritdoc cref="IslandColor"/>
    public SKColor IslandEdgeColor { get; init; } = new(0xE8, 0xB7, 0x87);

    /// <summary>The colour towards which the shaded parts of the ground are tinted.</summary>
    public SKColor ShadeColor { get; init; } = new(0x3B, 0x2F, 0x6B);

    /// <summary>The slope of the small strokes on the ground: 1 for grass, close to 0 for ripples in sand or snow.</summary>
    public float GroundSlope { get; init; } = 1;

    /// <summary>The colour on top of the bridges' planks, such as snow; transparent for none.</summary>
    public SKColor BridgeTopColor { get; init; }

    /// <summary>The colour of falling snow; transparent for none.</summary>
    public SKColor SnowColor { get; init; }

    /// <summary>The colours of a locked level: its face, its lower edge and its lock.</summary>
    public SKColor LockedColor { get; init; } = new(0xF2, 0xE6, 0xF0);

    /// <inheritdoc cref="LockedColor"/>
    public SKColor LockedEdgeColor { get; init; } = new(0xC8, 0xB2, 0xC8);

    /// <inheritdoc cref="LockedColor"/>
    public SKColor LockColor { get; init; } = new(0xA3, 0x86, 0xAD);

    /// <summary>The colour drawn over <see cref="SingleBack"/>.</summary>
    public SKColor BackColor { get; init; }

    public SKColor CloudsSolidColor { get; init; } = new(0xFF, 0xFF, 0xFF, 0xFA);

    public SKColor CloudsTransparentColor { get; init; } = new(0xFF, 0xFF, 0xFF, 0xD8);

    /// <summary>The space between a bridge and the title above it, when the map is scrolled to the bridge.</summary>
    public float BridgeVerticalOffset { get; init; } = 30;
}

/// <summary>The look of one island.</summary>
public sealed class MapIslandLook
{
    /// <summary>The light at this time of day: the colours of rim, edge and path are multiplied by it.</summary>
    public SKColor Tint { get; init; } = SKColors.White;

    /// <summary>The colour of the ground; transparent uses the event's colour.</summary>
    public SKColor GroundColor { get; init; }

    /// <summary>The things on the island, from back to front.</summary>
    public List<MapThing> Things { get; init; } = [];
}

/// <summary>A thing on an island. Its sizes are those on a tablet.</summary>
public sealed class MapThing
{
    public Picture? Picture { get; init; }

    /// <summary>The position: to the right from the island's centre, and down from its upper edge.</summary>
    public float X { get; init; }

    /// <inheritdoc cref="X"/>
    public float Y { get; init; }

    /// <summary>How far the picture extends from the position to each side.</summary>
    public float Left { get; init; }

    /// <inheritdoc cref="Left"/>
    public float Top { get; init; }

    /// <inheritdoc cref="Left"/>
    public float Right { get; init; }

    /// <inheritdoc cref="Left"/>
    public float Bottom { get; init; }

    /// <summary>The lights on the thing, drawn at night; null for none.</summary>
    public Picture? Light { get; init; }

    /// <summary>How far the lights extend beyond the picture on each side.</summary>
    public float Halo { get; init; }

    /// <summary>Whether the thing moves to the music.</summary>
    public bool IsLively { get; init; }

    /// <summary>Whether the thing is plain scenery, such as a tree, which the preview of a level may cover.</summary>
    public bool IsPlain { get; init; }
}

/// <summary>The background of the path.</summary>
public enum MapType
{
    /// <summary>Two colours, with pictures beside the path.</summary>
    WithBackObjects = 0,
    WithBackImage = 1,
}
