namespace Twinsight.LiveOps;

/// <summary>The landscape of an event with a path. What a pack does not name is as on an island in the evening.</summary>
public sealed class MapVisualSettings
{
    public MapType MapType { get; init; }

    /// <summary>What stands beside the path, in turn from below.</summary>
    public List<Picture> BackgroundObjectsLeft { get; init; } = [];

    /// <inheritdoc cref="BackgroundObjectsLeft"/>
    public List<Picture> BackgroundObjectsRight { get; init; } = [];

    /// <summary>The islands that are laid out by hand, from the first one. They need no <see cref="BackgroundObjectsLeft"/>.</summary>
    public MapIslandLook?[] Islands { get; init; } = [];

    /// <summary>Stands on the player's level, and hops to the next one.</summary>
    public Picture? Walker { get; init; }

    /// <summary>What swims beside the islands, in turn from below; only wide screens have room for it.</summary>
    public List<Picture> WaterObjects { get; init; } = [];

    /// <summary>Stands below the first level.</summary>
    public Picture? BackgroundBottomObject { get; init; }

    /// <summary>The one picture of a <see cref="MapType.WithBackImage"/>.</summary>
    public Picture? SingleBack { get; init; }

    public Picture? MapMedalBronze { get; init; }

    public Picture? MapMedalSilver { get; init; }

    public Picture? MapMedalGold { get; init; }

    public SKColor GradientTop { get; init; } = new(0x68, 0x52, 0xC8);

    public SKColor GradientBottom { get; init; } = new(0xEF, 0xA5, 0xC4);

    public SKColor BottomObjectTop { get; init; } = new(0xD8, 0x8F, 0xC2);

    public SKColor BottomObjectBottom { get; init; } = new(0xC0, 0x78, 0xB8);

    public SKColor PathColor { get; init; } = new(0xFF, 0xF0, 0xD8);

    /// <summary>The lower edge of the path.</summary>
    public SKColor PathEdgeColor { get; init; } = new(0xDA, 0xA6, 0x74);

    /// <summary>The ground on which the path lies, its rim and the edge below that.</summary>
    public SKColor IslandColor { get; init; } = new(0x8E, 0xD4, 0x99);

    /// <inheritdoc cref="IslandColor"/>
    public SKColor IslandRimColor { get; init; } = new(0xFF, 0xE2, 0xB3);

    /// <inheritdoc cref="IslandColor"/>
    public SKColor IslandEdgeColor { get; init; } = new(0xE8, 0xB7, 0x87);

    /// <summary>What the ground's shade goes towards.</summary>
    public SKColor ShadeColor { get; init; } = new(0x3B, 0x2F, 0x6B);

    /// <summary>How steep the small strokes of the ground are: 1 for grass, near 0 for ripples in sand or snow.</summary>
    public float GroundSlope { get; init; } = 1;

    /// <summary>What lies on the bridges' planks, such as snow; transparent for nothing.</summary>
    public SKColor BridgeTopColor { get; init; }

    /// <summary>Lets it snow in this colour.</summary>
    public SKColor SnowColor { get; init; }

    /// <summary>A level that can't be played yet, its lower edge and its lock.</summary>
    public SKColor LockedColor { get; init; } = new(0xF2, 0xE6, 0xF0);

    /// <inheritdoc cref="LockedColor"/>
    public SKColor LockedEdgeColor { get; init; } = new(0xC8, 0xB2, 0xC8);

    /// <inheritdoc cref="LockedColor"/>
    public SKColor LockColor { get; init; } = new(0xA3, 0x86, 0xAD);

    /// <summary>Lies over a <see cref="SingleBack"/>.</summary>
    public SKColor BackColor { get; init; }

    public SKColor CloudsSolidColor { get; init; } = new(0xFF, 0xFF, 0xFF, 0xFA);

    public SKColor CloudsTransparentColor { get; init; } = new(0xFF, 0xFF, 0xFF, 0xD8);

    /// <summary>How far above a bridge the screen ends that shows the stage before it.</summary>
    public float BridgeVerticalOffset { get; init; } = 30;
}

/// <summary>What happens on one island.</summary>
public sealed class MapIslandLook
{
    /// <summary>The hour: rim, edge and path are multiplied with it.</summary>
    public SKColor Tint { get; init; } = SKColors.White;

    /// <summary>The colour of the ground; transparent for that of the event.</summary>
    public SKColor GroundColor { get; init; }

    /// <summary>From back to front.</summary>
    public List<MapThing> Things { get; init; } = [];
}

/// <summary>A thing on an island, measured on a tablet.</summary>
public sealed class MapThing
{
    public Picture? Picture { get; init; }

    /// <summary>Where it stands: from the island's middle to the right, and from its upper edge down.</summary>
    public float X { get; init; }

    /// <inheritdoc cref="X"/>
    public float Y { get; init; }

    /// <summary>How far its picture reaches to each side of there.</summary>
    public float Left { get; init; }

    /// <inheritdoc cref="Left"/>
    public float Top { get; init; }

    /// <inheritdoc cref="Left"/>
    public float Right { get; init; }

    /// <inheritdoc cref="Left"/>
    public float Bottom { get; init; }

    /// <summary>What of it shines at night; null for most things.</summary>
    public Picture? Light { get; init; }

    /// <summary>How far that reaches beyond its picture on every side.</summary>
    public float Halo { get; init; }

    /// <summary>Whether it moves to the music.</summary>
    public bool IsLively { get; init; }

    /// <summary>Whether it is only a tree, or the like, which may be hidden for a while.</summary>
    public bool IsPlain { get; init; }
}

/// <summary>What lies behind the path.</summary>
public enum MapType
{
    /// <summary>Two colours, and things that stand beside the path.</summary>
    WithBackObjects = 0,
    WithBackImage = 1,
}
