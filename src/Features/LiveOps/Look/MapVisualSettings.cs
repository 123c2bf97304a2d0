namespace Twinsight.LiveOps;

/// <summary>The landscape of an event with a path.</summary>
public sealed class MapVisualSettings
{
    public MapType MapType { get; init; }

    /// <summary>What stands beside the path, in turn from below.</summary>
    public List<Picture> BackgroundObjectsLeft { get; init; } = [];

    /// <inheritdoc cref="BackgroundObjectsLeft"/>
    public List<Picture> BackgroundObjectsRight { get; init; } = [];

    /// <summary>What swims beside the islands, in turn from below; only wide screens have room for it.</summary>
    public List<Picture> WaterObjects { get; init; } = [];

    /// <summary>Stands below the first level.</summary>
    public Picture? BackgroundBottomObject { get; init; }

    /// <summary>The one picture of a <see cref="MapType.WithBackImage"/>.</summary>
    public Picture? SingleBack { get; init; }

    public Picture? MapMedalBronze { get; init; }

    public Picture? MapMedalSilver { get; init; }

    public Picture? MapMedalGold { get; init; }

    public SKColor GradientTop { get; init; }

    public SKColor GradientBottom { get; init; }

    public SKColor BottomObjectTop { get; init; }

    public SKColor BottomObjectBottom { get; init; }

    public SKColor PathColor { get; init; }

    /// <summary>The lower edge of the path.</summary>
    public SKColor PathEdgeColor { get; init; }

    /// <summary>The ground on which the path lies, its rim and the edge below that.</summary>
    public SKColor IslandColor { get; init; }

    /// <inheritdoc cref="IslandColor"/>
    public SKColor IslandRimColor { get; init; }

    /// <inheritdoc cref="IslandColor"/>
    public SKColor IslandEdgeColor { get; init; }

    /// <summary>What lies on the bridges' planks, such as snow; transparent for nothing.</summary>
    public SKColor BridgeTopColor { get; init; }

    /// <summary>Lets it snow in this colour.</summary>
    public SKColor SnowColor { get; init; }

    /// <summary>A level that can't be played yet, its lower edge and its lock.</summary>
    public SKColor LockedColor { get; init; }

    /// <inheritdoc cref="LockedColor"/>
    public SKColor LockedEdgeColor { get; init; }

    /// <inheritdoc cref="LockedColor"/>
    public SKColor LockColor { get; init; }

    /// <summary>Lies over a <see cref="SingleBack"/>.</summary>
    public SKColor BackColor { get; init; }

    public SKColor CloudsSolidColor { get; init; }

    public SKColor CloudsTransparentColor { get; init; }

    /// <summary>How far above a bridge the screen ends that shows the stage before it.</summary>
    public float BridgeVerticalOffset { get; init; } = 30;
}

/// <summary>What lies behind the path.</summary>
public enum MapType
{
    /// <summary>Two colours, and things that stand beside the path.</summary>
    WithBackObjects = 0,
    WithBackImage = 1,
}
