/*
 * Shows the tournament's screens with data from DemoTournament. The helpers build on one another:
 * Prepare makes the window manager and starts the tournament, Open also opens the slots screen,
 * and OpenLeaderboard then presses a segment on it. Most pages call one of these and open a popup
 * on top, through the returned manager or the tournament's own UiController. Press drives the real
 * buttons, so the steps take the same way as a player.
 */
using Twinsight.Slots;

namespace Twinsight.Gallery;

/// <summary>All screens of the tournament; its slot machine can be played.</summary>
internal static class SlotsPages
{
    [GalleryPage("slots", IsMirrored = false)]
    public static void Build(Node page, PageSteps steps)
    {
        Open(page, out var slots);
        // The expected 11 chips depend on the balance the demo tournament starts with, so a change
        // there must be matched here.
        steps.Do("Spin", () => Press(page, "Buttons/Button"))
            .Check("A chip was used", () => slots.BalanceController.ChipsCount == 11)
            .Do("Win three chests", () =>
            {
                // Has to be set before the press, since the press starts the spin that should end
                // on these values.
                slots.SlotMachineController.DebugWheelValue = [51, 47, 44];
                Press(page, "Buttons/Button");
            });
    }

    [GalleryPage("slots-empty", IsMirrored = false, IsScreen = false)]
    public static void BuildEmpty(Node page)
    {
        Open(page, out var slots);
        // Spin both uses a chip and tells whether it could, so the loop empties the balance
        // without going through the button. The press that follows then meets an empty balance.
        while (slots.BalanceController.Spin()) { }
        // Waits until the layout has placed everything.
        Tween.Call(0.1, () => Press(page, "Buttons/Button"), page);
    }

    [GalleryPage("slots-panel", IsMirrored = false)]
    public static void BuildPanel(Node page)
    {
        // Stops at Prepare, because the UiController opens the slots itself here; Open would
        // already have put a screen there.
        Prepare(page, out var slots);
        slots.UiController.OpenSlots(SlotsOpenPlacement.g_winscreen, isModal: true, sendRequest: false);
    }

    /// <summary>
    /// Equal places mean that the player hasn't moved since the last visit.
    /// </summary>
    [GalleryPage("slots-leaderboard", IsMirrored = false)]
    public static void BuildLeaderboard(Node page) => OpenLeaderboard(page, place: 4, oldPlace: 4);

    /// <summary>
    /// Goes from place 17 up to 3, so the list has a long way to show.
    /// </summary>
    [GalleryPage("slots-climb", IsMirrored = false, IsScreen = false)]
    public static void BuildClimb(Node page) => OpenLeaderboard(page, place: 3, oldPlace: 17);

    /// <summary>
    /// The opposite case: the player drops from 27 to 30, and the screen is opened as a popup.
    /// </summary>
    [GalleryPage("slots-panel-leaderboard", IsMirrored = false, IsScreen = false)]
    public static void BuildPanelLeaderboard(Node page) => OpenLeaderboard(page, place: 30, oldPlace: 27, isModal: true);

    /// <summary>
    /// The call to Open runs before the arguments of the second Open are evaluated, so slots is
    /// already set when its current event is read.
    /// </summary>
    [GalleryPage("slots-pays", IsMirrored = false)]
    public static void BuildPays(Node page) =>
        Open(page, out var slots).Open<SlotsPaysVc, SlotsPopUpData?>(new SlotsPopUpData(default, slots.EventController.CurrentEvent), isPopup: true);

    [GalleryPage("slots-tutorial", IsMirrored = false)]
    public static void BuildTutorial(Node page, PageSteps steps)
    {
        var popup = Open(page, out _).Open<SlotsTutorialVc, SlotsTutorialVcSettings>(SlotsUiController.GetTutorialSettings(default), isPopup: true);
        // Pages count from zero, so Snap(1) shows the second page and Snap(2) the third.
        steps.Do("Go to the second page", () => popup.Snap(1)).Do("Go to the last page", () => popup.Snap(2));
    }

    [GalleryPage("slots-award", IsMirrored = false, Rest = 1.6)]
    public static void BuildAward(Node page) => Open(page, out var slots).Open<SlotsAwardPopUpVc, SlotsAwardPopUpData>(
        new SlotsAwardPopUpData(default, slots.EventController.CurrentEvent, TrophyType.Gold, "slots_default_gold"), isPopup: true);

    [GalleryPage("slots-next-time", IsMirrored = false)]
    public static void BuildNextTime(Node page) =>
        Open(page, out var slots).Open<SlotsNextTimePopUpVc, SlotsPopUpData>(new SlotsPopUpData(default, slots.EventController.CurrentEvent), isPopup: true);

    [GalleryPage("slots-offline", IsMirrored = false)]
    public static void BuildOffline(Node page)
    {
        Open(page, out var slots);
        slots.UiController.ShowPopup(SlotsPopupType.LeaderboardUpdateFail, default);
    }

    [GalleryPage("slots-wrong", IsMirrored = false)]
    public static void BuildWrong(Node page)
    {
        Open(page, out var slots);
        slots.UiController.ShowPopup(SlotsPopupType.SmthWrong, default);
    }

    /// <summary>The elements that open the tournament: its banner in all forms, also after the end, and the tile after a won level.</summary>
    [GalleryPage("slots-ways", IsScreen = false)]
    public static void BuildWays(Node page)
    {
        AddBackground(page);
        var body = Body(page);
        // The tournament needs a window manager, but this page shows only the entry points, so the
        // windows go into an inactive node. It must start before the banners and the tile are
        // shown.
        DemoTournament.Start(WindowsPage.Open(new Node("Windows", page) { Active = false }.Stretch()), place: 4, oldPlace: 7);
        PutBanner("As in the classic menu", 40, 296, 146);
        PutBanner("As in the art menu", 366, 317, 122);
        PutBanner("As a tile", 713, 120, 146);
        Note(body, "After a won level", 40, 250, 400);
        var tile = SlotsWidgetController.Put(new Node("Place", body).At(40, 274, 214, 72));
        tile.Node.Stretch();
        tile.Show();
        // Starts the tournament again as finished, before the last banner is created and shown, so
        // that this banner meets the ended state.
        DemoTournament.Start(isOver: true);
        Note(body, "When the tournament is over", 40, 380, 296);
        var banner = SlotsBanner.Put(new Node("Place", body).At(40, 404, 296, 146));
        banner.Show();

        // Puts the note at 40 and the banner at 64, so samples of different sizes line up at the
        // top.
        void PutBanner(string note, float left, float width, float height)
        {
            Note(body, note, left, 40, width);
            SlotsBanner.Put(new Node("Place", body).At(left, 64, width, height)).Show();
        }
    }

    private static WindowsManager Prepare(Node page, out SlotsController slots, int place = 4, int oldPlace = 7)
    {
        var manager = WindowsPage.Open(page);
        // The slots windows must be registered before anything opens them, as the manager from
        // WindowsPage.Open knows only the general demo windows.
        manager.AddUiSceneSettings(new UiSceneSettings().AddSlots());
        slots = DemoTournament.Start(manager, place, oldPlace);
        return manager;
    }

    private static WindowsManager Open(Node page, out SlotsController slots, int place = 4, int oldPlace = 7, bool isModal = false)
    {
        var manager = Prepare(page, out slots, place, oldPlace);
        // One flag decides both how the screen is set up and whether the manager treats it as a
        // popup, so the two can't disagree.
        manager.Open<SlotsScreenVc, SlotsScreenVcSettings>(new SlotsScreenVcSettings(isModal, SlotsOpenPlacement.debug_window), isPopup: isModal);
        return manager;
    }

    private static void OpenLeaderboard(Node page, int place, int oldPlace, bool isModal = false)
    {
        Open(page, out _, place, oldPlace, isModal);
        // Works only after Open, because Press looks for a button inside an existing slots screen.
        Press(page, "Segment 1");
    }

    /// <summary>
    /// Finds a button by the end of its node path and presses it. The button must also lie below a
    /// SlotsScreenVc, which rules out a button with the same path ending in another window. If none
    /// matches, nothing happens and no error is raised, so renaming a node silently turns a step
    /// into a no-op.
    /// </summary>
    private static void Press(Node page, string end) =>
        page.AllBelow<Button>()
            .Find(button => button.Node.Path.EndsWith(end, StringComparison.Ordinal) && button.Node.GetAbove<SlotsScreenVc>() != null)?.Press();
}
