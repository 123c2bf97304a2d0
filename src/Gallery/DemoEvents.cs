using Twinsight.LiveOps;

namespace Twinsight.Gallery;

/// <summary>Looks of made-up events.</summary>
internal static class DemoEvents
{
    public static readonly MapVisualSettings Lanterns = new()
    {
        MapMedalBronze = Icons.Get("medal-bronze"), MapMedalSilver = Icons.Get("medal-silver"), MapMedalGold = Icons.Get("medal-gold"),
        BackgroundObjectsLeft = Load("levels/shared/tree", "levels/shared/paper-lantern", "drawings/tree"),
        BackgroundObjectsRight = Load("drawings/tree", "drawings/house", "levels/shared/lantern", "levels/shared/tree"),
        WaterObjects = Load("levels/harbour/sailboat", "levels/beach/boat"),
    };

    public static readonly MapVisualSettings Winter = new()
    {
        GradientTop = new(0x24, 0x40, 0x7F), GradientBottom = new(0xA9, 0xDD, 0xEB),
        IslandColor = new(0xF3, 0xFA, 0xFF), IslandRimColor = new(0xC4, 0xE6, 0xF8), IslandEdgeColor = new(0x77, 0xAE, 0xDC),
        PathColor = new(0xA6, 0xDC, 0xF5), PathEdgeColor = new(0x6F, 0xB2, 0xDD),
        LockedColor = new(0xE8, 0xF1, 0xFA), LockedEdgeColor = new(0xA9, 0xC2, 0xDD), LockColor = new(0x7E, 0x93, 0xB4),
        CloudsSolidColor = new(0xE9, 0xF4, 0xFF), CloudsTransparentColor = new(0xE9, 0xF4, 0xFF, 0xD8),
        BottomObjectTop = new(0x7F, 0xC4, 0xDE), BottomObjectBottom = new(0x5C, 0xAC, 0xD0),
        BridgeTopColor = SKColors.White, SnowColor = SKColors.White,
        MapMedalBronze = Icons.Get("medal-bronze"), MapMedalSilver = Icons.Get("medal-silver"), MapMedalGold = Icons.Get("medal-gold"),
        BackgroundObjectsLeft = Load("drawings/tree"),
        BackgroundObjectsRight = Load("drawings/tree"),
    };

    public static readonly LiveOpsBundleData Lantern = new()
    {
        EventIcon = Icons.Get("lantern-color"), EventTopColor = new(0x68, 0x52, 0xC8), EventBottomColor = new(0xEF, 0xA5, 0xC4), Map = Lanterns,
        QualityAwards = [new() { Quality = 1, Sprite = Icons.Get("medal-bronze") }, new() { Quality = 2, Sprite = Icons.Get("medal-silver") }, new() { Quality = 3, Sprite = Icons.Get("medal-gold") }],
    };

    public static readonly LiveOpsBundleData Whales = new()
    {
        EventTopColor = new(0x1E, 0x8C, 0xA6), EventBottomColor = new(0xBD, 0xEB, 0xDD),
        Postcards = new PostcardVisualSettings { GroundColor = new(0x1E, 0x8C, 0xA6), LeftObject = Load("levels/beach/boat")[0], RightObject = Load("levels/harbour/sailboat")[0] },
        QualityAwards = [.. DemoPictures.Landscapes().Take(4).Select(static (picture, index) => new QualityAward { Quality = index + 1, Sprite = picture })],
    };

    /// <summary>A card of which so many levels are done, and one is begun.</summary>
    public static PostcardStage Card(int index, int levels, int done, StageState state) => new(Whales.QualityAwards[index].Sprite, [.. Enumerable.Range(0, levels).Select(i => new LiveOpsLevel
    {
        LevelNum = i + 1, Difficulty = 1 + i % 3, Progress = i < done ? 1 : i == done + 1 ? 0.5f : 0, State = i < done ? LiveOpsLevelState.Complete : LiveOpsLevelState.Unlocked,
    })], state);

    private static List<Picture> Load(params string[] paths) => [.. paths.Select(static path => App.Current.Resources.Load<SvgPicture>(path)).OfType<Picture>()];
}
