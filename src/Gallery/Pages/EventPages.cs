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
    public static void BuildWinter(Node page)
    {
        var map = PutMap(page, DemoEvents.Winter, new(0x3B, 0x6F, 0xC4), current: 11);
        map.SetLevelProgress(11, 0.5f);
        var preview = LiveOpsLevelPreviewController.Put(map.Above);
        preview.Point(map.GetLevelNode(11), DemoPictures.Landscape());
        preview.Show(isAnimated: false);
    }

    /// <summary>Where the path ends.</summary>
    [GalleryPage("event-map-end")]
    public static void BuildEnd(Node page) => PutMap(page, DemoEvents.Lanterns, DemoEvents.Lantern.EventTopColor, current: 23);

    /// <summary>And where it begins.</summary>
    [GalleryPage("event-map-begin")]
    public static void BuildBegin(Node page) => PutMap(page, DemoEvents.Lanterns, DemoEvents.Lantern.EventTopColor, current: 0);

    [GalleryPage("event-postcards")]
    public static void BuildPostcards(Node page, PageSteps steps)
    {
        page.Need<WindowsManager>();
        var window = new Node("Event", page).Stretch();
        var strip = PostcardStrip.Put(window);
        var look = DemoEvents.Whales;
        PostcardStage[] cards = [DemoEvents.Card(0, 4, 4, StageState.Complete), DemoEvents.Card(1, 9, 5, StageState.Playing), DemoEvents.Card(2, 9, 0, StageState.Locked), DemoEvents.Card(3, 9, 0, StageState.Locked)];
        strip.Show(cards, look.Postcards ?? new(), (look.EventTopColor, look.EventBottomColor), active: 1, isWon: false);
        strip.GoTo(1, isAnimated: false);
        strip.Stages[1].Letters[5].Select(true);
        strip.Next.Subscribe(() => strip.GoTo(strip.Current + 1, isAnimated: true));
        strip.Back.Subscribe(() => strip.GoTo(1, isAnimated: true));
        PutFrame(window, look.EventTopColor);
        steps.Do("Look at the next card", () => strip.GoTo(2, isAnimated: true));
    }

    [GalleryPage("event-reward")]
    public static void BuildReward(Node page)
    {
        BuildMap(page, new PageSteps());
        PutWindow(page, EventRewardPopUpVc.Build).Show(LiveOpsRewardType.Medal, Icons.Get("medal-silver"), null, grade: 2, hints: 3);
    }

    [GalleryPage("event-reward-postcard")]
    public static void BuildPostcardReward(Node page)
    {
        BuildPostcards(page, new PageSteps());
        PutWindow(page, EventRewardPopUpVc.Build).Show(LiveOpsRewardType.Postcard, DemoEvents.Whales.QualityAwards[1].Sprite, null, grade: 2, hints: 3);
    }

    [GalleryPage("event-reward-hints")]
    public static void BuildHints(Node page)
    {
        BuildMap(page, new PageSteps());
        PutWindow(page, EventRewardPopUpVc.Build).Show(LiveOpsRewardType.Hint, null, null, grade: 0, hints: 3);
    }

    [GalleryPage("event-won")]
    public static void BuildWon(Node page) => PutOverMenu(page, EventFinishedPopUpVc.Build).ShowWon(DemoEvents.Lantern.QualityAwards, arePostcards: false);

    [GalleryPage("event-won-postcards")]
    public static void BuildWonPostcards(Node page) => PutOverMenu(page, EventFinishedPopUpVc.Build).ShowWon(DemoEvents.Whales.QualityAwards, arePostcards: true);

    [GalleryPage("event-over")]
    public static void BuildOver(Node page) => PutOverMenu(page, EventFinishedPopUpVc.Build).ShowOver(DemoEvents.Lantern.EventIcon, ground: null);

    [GalleryPage("event-tutorial", IsMirrored = false)]
    public static void BuildTutorial(Node page, PageSteps steps)
    {
        var manager = page.Add(new WindowsManager());
        page.Add(new DefaultBackButtonListener());
        LocalizationListener? language = null;
        if (LocalizationController.Instance is { } controller) (language = new LocalizationListener(controller)).Initialize();
        manager.Initialize(new UiSceneSettings().Add(MapWindow.Build).Add(TutorialPopup.Build), language);
        manager.Open<MapWindow>();
        var popup = manager.Open<TutorialPopup, PagesSettings>(new PagesSettings(EventTutorialPage.Of(DemoEvents.Lantern)), isPopup: true);
        steps.Do("Turn to the second page", () => popup.Snap(1)).Do("Turn to the last page", () => popup.Snap(2));
    }

    private static T PutOverMenu<T>(Node page, Func<Node, T> build) where T : Component
    {
        PutWindow(page, window => MainMenuView.Build(window, DemoFeatures.All));
        return PutWindow(page, build);
    }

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

    private sealed class MapWindow : AbstractWindowViewController
    {
        public override string ScreenId => "map";

        public static MapWindow Build(Node window)
        {
            MapController.Put(window).CreateMap(Stages, DemoEvents.Lanterns, static _ => { });
            PutFrame(window, DemoEvents.Lantern.EventTopColor);
            return new MapWindow();
        }
    }

    private sealed class TutorialPopup(SlidedPopUpParts parts) : SlidedPopUpVc<PagesSettings>(parts)
    {
        public override string ScreenId => "tutorial";

        public static TutorialPopup Build(Node window) => new(LiveOpsEventTutorialPopUpVc.PutParts(window));

        protected override void SendOnBoardingStep(int stepNumber, int fromPage) { }
    }
}
