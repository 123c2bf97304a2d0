/*
 * Builds the gallery pages of the timed-event screens from demo looks and fixed progress. The map
 * pages go through PutMap, which creates the map, marks levels done up to the current one, opens
 * the bridges passed and adds the frame with its timer. The reward pages first build a map or
 * postcard page and then put a popup window on the same page, while the finished-event popups go
 * over a main menu through PutOverMenu. The tutorial takes another way: it registers window
 * builders with a WindowsManager and opens them by type.
 */
using Twinsight.LiveOps;

namespace Twinsight.Gallery;

/// <summary>The screens of timed events, with made-up progress.</summary>
internal static class EventPages
{
    /// <summary>
    /// The stages hold 4 + 5 + 6 = 15 levels, so level indexes run from 0 to 14. The medal limits
    /// 4, 9 and 15 are the running totals of those stages, and PutMap compares with the same 4 and
    /// 9, so these numbers have to change together.
    /// </summary>
    private static readonly MapBuildSettings Stages = new() { LevelsByStage = [4, 5, 6], MedalsByIncreasing = [4, 9, 15] };

    /// <summary>The banner of each event in a menu, as a card and as a tile.</summary>
    [GalleryPage("event-banners", IsScreen = false)]
    public static void BuildBanners(Node page)
    {
        page.Add(new ScreenBackground());
        LiveOpsBundleData[] looks = [DemoEvents.Harbour, DemoEvents.Lanterns, DemoEvents.Winter, DemoEvents.Whales, DemoEvents.Yeti];
        // Both sizes depend on the device, and all positions below derive from them. With 16 and
        // 134 the card is 254.6 wide, and the tile starts at 286.6 with a width of 160.8.
        float gap = Measures.Of(16, phone: 8), high = Measures.Of(134, phone: 112);
        for (int i = 0; i < looks.Length; i++)
        {
            Put(i, gap, high * 1.9f);
            Put(i, 2 * gap + high * 1.9f, high * 1.2f);
        }

        // Puts one banner into row i. A row starts at gap + i * (high + gap), so with 16 and 134
        // the second row starts at 166.
        void Put(int i, float left, float width)
        {
            var look = new LiveOpsBannerData { EventIcon = looks[i].EventIcon, TopColor = looks[i].EventTopColor, BottomColor = looks[i].EventBottomColor };
            LiveOpsBannerView.Put(new Node("Place", page).At(left, gap + i * (high + gap), width, high), look, i)
                .ShowActiveState(isReady: true, LiveOpsTimeManager.Now.AddHours(53.5), static () => { });
        }
    }

    [GalleryPage("event-map")]
    public static void BuildMap(Node page, PageSteps steps)
    {
        // With level 2 as the current one, levels 0 and 1 are done, and the step below needs just
        // levels 2 and 3 to finish the first stage of four.
        var map = PutMap(page, DemoEvents.Lanterns, current: 2);
        steps.Do("Win the stage", () =>
        {
            for (int i = 2; i < 4; i++) map.SetLevelState(i, MapLevelStateType.Done, isAnimated: true);
            // Bridge 0 leads from the first stage to the second. Level 4, the first one behind it,
            // becomes current only in the callback of the unlock animation.
            map.RunUnlockAnimation(0, () => map.SetLevelState(4, MapLevelStateType.Current, isAnimated: true));
        });
    }

    [GalleryPage("event-map-winter")]
    public static void BuildWinter(Node page)
    {
        // Level 5 is the second level of the second stage, so bridge 0 is open. The progress and
        // the preview below refer to the same index and have to follow if it changes.
        var map = PutMap(page, DemoEvents.Winter, current: 5);
        map.SetLevelProgress(5, 0.5f);
        var preview = LiveOpsLevelPreviewController.Put(map.OverlayLayer, map.GetCoverCost);
        preview.SetData(map.GetLevelNode(5), DemoPictures.Preview());
        preview.ShowAnimation(isAnimated: false);
    }

    /// <summary>The end of the map, with its last level as the next one.</summary>
    [GalleryPage("event-map-end")]
    public static void BuildEnd(Node page) => PutMap(page, DemoEvents.Lanterns, current: 14);

    /// <summary>The start of the map, with no level completed.</summary>
    [GalleryPage("event-map-begin")]
    public static void BuildBegin(Node page) => PutMap(page, DemoEvents.Harbour, current: 0);

    /// <summary>
    /// Shows three postcards in the three stage states, with the middle one active. The look needs
    /// at least three quality awards, because each card takes its picture from one of them.
    /// </summary>
    [GalleryPage("event-postcards")]
    public static void BuildPostcards(Node page, PageSteps steps)
    {
        page.GetOrAdd<WindowsManager>();
        var window = new Node("Event", page).Stretch();
        var strip = PostcardStrip.Put(window);
        var look = DemoEvents.Whales;
        var awards = look.QualityAwards;
        PostcardStage[] cards =
        [
            new(awards[0].Sprite, DemoEvents.Levels(4, done: 4), StageState.Complete), new(awards[1].Sprite, DemoEvents.Levels(9, done: 5), StageState.Playing),
            new(awards[2].Sprite, DemoEvents.Levels(9, done: 0), StageState.Locked),
        ];
        strip.Show(cards, look.Postcards ?? new(), (look.EventTopColor, look.EventBottomColor), active: 1, isWon: false);
        strip.MoveContentToSlideIndex(1, isAnimated: false);
        // Five of the nine levels of this card are done, so index 5 is the first one still open.
        strip.Stages[1].Letters[5].Select(true);
        strip.Next.Subscribe(() => strip.MoveContentToSlideIndex(strip.Current + 1, isAnimated: true));
        strip.Back.Subscribe(() => strip.MoveContentToSlideIndex(1, isAnimated: true));
        PutFrame(window, look.EventTopColor);
        steps.Do("Go to the next postcard", () => strip.MoveContentToSlideIndex(2, isAnimated: true));
    }

    [GalleryPage("event-reward")]
    public static void BuildReward(Node page)
    {
        // The map adds its step to a new PageSteps that nobody reads afterwards, so "Win the
        // stage" isn't offered on the reward page.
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
        // A hint reward passes no picture and grade 0, unlike the medal and postcard rewards; only
        // the number of hints counts here.
        PutWindow(page, EventRewardPopUpVc.Build).Show(LiveOpsRewardType.Hint, null, null, grade: 0, hints: 3);
    }

    [GalleryPage("event-won")]
    public static void BuildWon(Node page) => PutOverMenu(page, EventFinishedPopUpVc.Build).ShowWon(DemoEvents.Lanterns.QualityAwards, arePostcards: false);

    [GalleryPage("event-won-postcards")]
    public static void BuildWonPostcards(Node page) =>
        PutOverMenu(page, EventFinishedPopUpVc.Build).ShowWon(DemoEvents.Whales.QualityAwards, arePostcards: true);

    [GalleryPage("event-over")]
    public static void BuildOver(Node page) => PutOverMenu(page, EventFinishedPopUpVc.Build).ShowTimeOver(DemoEvents.Lanterns.EventIcon, ground: null);

    /// <summary>
    /// Opens the tutorial through a real WindowsManager. The builders have to be registered by
    /// Initialize before Open can find a window by its type, and the map is opened first so that
    /// the popup has a screen behind it.
    /// </summary>
    [GalleryPage("event-tutorial", IsMirrored = false)]
    public static void BuildTutorial(Node page, PageSteps steps)
    {
        var manager = page.Add(new WindowsManager());
        page.Add(new DefaultBackButtonListener());
        LocalizationListener? language = null;
        // Without a localization controller the listener stays null, and the manager is
        // initialized with null for the language.
        if (LocalizationController.Instance is { } controller) (language = new LocalizationListener(controller)).Initialize();
        manager.Initialize(new UiSceneSettings().Add(MapWindow.Build).Add(TutorialPopup.Build), language);
        manager.Open<MapWindow>();
        var look = DemoEvents.Lanterns;
        var popup = manager.Open<TutorialPopup, PagesSettings>(new PagesSettings(EventTutorialPage.CreatePages(look)), isPopup: true);
        popup.Parts.Popup.WithBackdrop(LiveOpsEventTutorialPopUpVc.CreateBackdropColors((look.EventTopColor, look.EventBottomColor)));
        // Page indexes start at 0, so Snap(2) is the last page only as long as CreatePages returns
        // three pages.
        steps.Do("Go to the second page", () => popup.Snap(1)).Do("Go to the last page", () => popup.Snap(2));
    }

    /// <summary>
    /// Builds the main menu first and the wanted window second on the same page, and returns the
    /// second so that the caller can fill it.
    /// </summary>
    private static T PutOverMenu<T>(Node page, Func<Node, T> build) where T : Component
    {
        PutWindow(page, window => MainMenuView.Build(window, DemoFeatures.All));
        return PutWindow(page, build);
    }

    /// <summary>
    /// Puts a map whose levels before the current one are done. The index has to lie between 0 and
    /// 14. For 5, levels 0 to 4 are done, level 5 is current, the stage is 1 and bridge 0 is open.
    /// </summary>
    private static MapController PutMap(Node page, LiveOpsBundleData look, int current)
    {
        page.GetOrAdd<WindowsManager>();
        var window = new Node("Event", page).Stretch();
        var map = MapController.Put(window);
        map.CreateMap(Stages, look.Map ?? new(), static _ => { });
        // Turns the level index into a stage index by the running totals of Stages: 3 is still in
        // stage 0, 4 starts stage 1 and 9 starts stage 2.
        int stage = current < 4 ? 0 : current < 9 ? 1 : 2;
        for (int i = 0; i < current; i++) map.SetLevelState(i, MapLevelStateType.Done);
        map.SetLevelState(current, MapLevelStateType.Current);
        // One bridge is opened for each stage already left: none in stage 0, and bridges 0 and 1
        // in stage 2. The animation is off because the page shows a finished state.
        for (int i = 0; i < stage; i++) map.Bridges[i].Unlock(isAnimated: false);
        PutFrame(window, look.EventTopColor);
        map.GoToLevel(current, stage);
        return map;
    }

    private static EventScreenFrame PutFrame(Node window, SKColor color)
    {
        var frame = EventScreenFrame.Put(window);
        frame.SetColor(color);
        // The end is counted from the current time, so the timer starts with 2 days and 5.5 hours
        // left whenever the page is built.
        frame.Timer.StartTimer(LiveOpsTimeManager.Now.AddHours(53.5), null);
        return frame;
    }

    /// <summary>
    /// The screen behind the tutorial popup. It exists as a class of its own because the manager
    /// opens windows by type.
    /// </summary>
    private sealed class MapWindow : AbstractWindowViewController
    {
        public override string ScreenId => "map";

        /// <summary>
        /// Fills the given node and returns the controller. No level state is set, so the map stays
        /// as CreateMap leaves it.
        /// </summary>
        public static MapWindow Build(Node window)
        {
            var look = DemoEvents.Lanterns;
            MapController.Put(window).CreateMap(Stages, look.Map ?? new(), static _ => { });
            PutFrame(window, look.EventTopColor);
            return new MapWindow();
        }
    }

    private sealed class TutorialPopup(SlidedPopUpParts parts) : SlidedPopUpVc<PagesSettings>(parts)
    {
        public override string ScreenId => "tutorial";

        public static TutorialPopup Build(Node window) => new(LiveOpsEventTutorialPopUpVc.PutParts(window));

        /// <summary>
        /// Does nothing, so turning the pages in the gallery sends no onboarding step.
        /// </summary>
        protected override void SendOnBoardingStep(int stepNumber, int fromPage) { }
    }
}
