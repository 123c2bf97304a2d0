using Twinsight.LiveOps;

namespace Twinsight.Gallery;

/// <summary>The screens of timed events, with made-up ones.</summary>
internal static class EventPages
{
    private static readonly MapBuildSettings Stages = new() { LevelsByStage = [7, 8, 9], MedalsByIncreasing = [7, 15, 24] };

    [GalleryPage("event-map")]
    public static void BuildMap(Node page, PageSteps steps)
    {
        var map = PutMap(page, DemoEvents.Lanterns, new(0x68, 0x52, 0xC8), current: 5);
        steps.Do("Win the stage", () =>
        {
            for (int i = 5; i < 7; i++) map.SetLevelState(i, MapLevelStateType.Done, isAnimated: true);
            map.RunUnlockAnimation(0, () => map.SetLevelState(7, MapLevelStateType.Current, isAnimated: true));
        });
    }

    [GalleryPage("event-map-winter")]
    public static void BuildWinter(Node page) => PutMap(page, DemoEvents.Winter, new(0x3B, 0x6F, 0xC4), current: 11).SetLevelProgress(11, 0.5f);

    private static MapController PutMap(Node page, MapVisualSettings look, SKColor color, int current)
    {
        page.Need<WindowsManager>();
        var window = new Node("Event", page).Stretch();
        var map = MapController.Put(window);
        map.CreateMap(Stages, look, static _ => { });
        int stage = current < 7 ? 0 : current < 15 ? 1 : 2;
        for (int i = 0; i < current; i++) map.SetLevelState(i, MapLevelStateType.Done);
        map.SetLevelState(current, MapLevelStateType.Current);
        for (int i = 0; i < stage; i++) map.Bridges[i].Unlock(isAnimated: false);
        PutFrame(window, color);
        map.GoToLevel(current, stage);
        return map;
    }

    private static EventScreenFrame PutFrame(Node window, SKColor color)
    {
        var frame = EventScreenFrame.Put(window);
        frame.Paint(color);
        frame.Timer.StartTimer(LiveOpsTimeManager.Now.AddHours(53.5), null);
        return frame;
    }
}
