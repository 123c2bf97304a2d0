/*
 * Shows the art mode's menu in several states, with forty invented levels as progress. The page
 * methods choose features, keys and the current level; one Build overload makes the cells and
 * passes them to the other, which fills and wires the view. BuildKeys makes its own cells, because
 * the animation and the final check need the same list that the view shows.
 */
namespace Twinsight.Gallery;

/// <summary>The menu of the art mode with made-up progress, and the popups that open from it.</summary>
internal static class ArtMenuPages
{
    /// <summary>
    /// Current is an index from 0, so the six pictures 0 to 5 are completed before it.
    /// </summary>
    private const int KeysForOpen = 5, Current = 6;

    private static readonly TokenType[] Tokens = [TokenType.Gold, TokenType.Silver, TokenType.Bronze];

    [GalleryPage("menu-art")]
    public static void Build(Node page)
    {
        var view = Build(page, DemoFeatures.All, keys: 3);
        view.SetZendeskUnreadMessageCount(1);
        view.SetAwardsUnreadMessageCount(3);
    }

    /// <summary>
    /// Five keys equal KeysForOpen, so the current picture has all it needs.
    /// </summary>
    [GalleryPage("menu-art-plain")]
    public static void BuildPlain(Node page) => Build(page, new MenuFeatures(), keys: 5).HasOpenPicture = true;

    /// <summary>The first pictures need no keys, and a hand points to the next one.</summary>
    [GalleryPage("menu-art-first")]
    public static void BuildFirst(Node page)
    {
        // Index 1 is still one of the free pictures, so Cells gives it 0 of 0 keys and the finger,
        // whatever number of keys is passed.
        var view = Build(page, new MenuFeatures(), keys: 0, current: 1);
        view.HideControls();
        view.Pictures.Disable();
    }

    /// <summary>Nine keys, earned with a finished picture, fly to the next pictures.</summary>
    [GalleryPage("menu-art-keys")]
    public static void BuildKeys(Node page, PageSteps steps)
    {
        var cells = Cells(0, Current);
        var view = Build(page, DemoFeatures.All, cells, Current);
        view.ShowFingerTutorial();
        view.Keys.Init(9, cells, view.Pictures, static (_, _) => { });
        // The check relies on both steps before it. Of the nine keys, five fill picture 6, which
        // starts at 0, the other four go to picture 7, and none remain to be handed out.
        steps.Do("Animate the keys", () => view.Keys.Play(static () => { }))
            .Do("Skip the animation", view.Keys.StopAnimation)
            .Check("The keys are on two pictures", () => (cells[Current].KeysCurrent, cells[Current + 1].KeysCurrent, view.Keys.Count) == (5, 4, 0));
    }

    [GalleryPage("popup-not-enough-keys")]
    public static void BuildNotEnough(Node page)
    {
        // The menu is built first, so that the popup is added to a page that already has it.
        BuildPlain(page);
        PutWindow(page, NotEnoughKeysPopupController.Build);
    }

    [GalleryPage("art-welcome", IsMirrored = false)]
    public static void BuildWelcome(Node page, PageSteps steps)
    {
        var manager = WindowsPage.Open(page);
        var settings = new PaintpairWelcomePopupSettings(9, 35, 120, 14, static () => { });
        var popup = manager.Open<PaintpairWelcomePopupController, PaintpairWelcomePopupSettings>(settings, isPopup: true);
        steps.Do("Go to the keys", () => popup.Snap(1)).Do("Go to the coins", () => popup.Snap(2));
    }

    private static MainMenuPaintpairView Build(Node page, MenuFeatures features, int keys, int current = Current) =>
        Build(page, features, Cells(keys, current), current);

    private static MainMenuPaintpairView Build(Node page, MenuFeatures features, List<CellDataLevelPreview> cells, int current)
    {
        var view = PutWindow(page, window => MainMenuPaintpairView.Build(window, features, new DemoPreviews()));
        // The cells go in before the jump, which looks for a level among them.
        view.Pictures.SetData(cells);
        view.Pictures.JumpTo(cells[current].Level);
        view.LevelClicked += view.ShowTooltip;
        // Tabs can be null, and then no buttons are set.
        view.Tabs?.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.Main);
        return view;
    }

    /// <summary>
    /// Makes forty cells, so current must be below 40. With 3 keys and current 6, pictures 0 and 1
    /// have 0 of 0 keys, 2 to 5 have 5 of 5, 6 has 3 of 5, and the rest have 0 of 5.
    /// </summary>
    private static List<CellDataLevelPreview> Cells(int keys, int current)
    {
        var cells = new List<CellDataLevelPreview>();
        for (int i = 0; i < 40; i++)
        {
            // Being free is tested before the place in the order, so a free picture has no keys
            // even when completed or current.
            bool isFree = i < 2;
            cells.Add(new CellDataLevelPreview
            {
                Level = new Level($"/{i}", true, 1) { Index = i },
                State = i < current
                    ? CellDataLevelPreview.CellState.Completed
                    : i == current ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked,
                IsPaintpairMode = true,
                IsPurchased = true,
                IsReplayable = true,
                IsActiveLevel = i == current,
                KeysTotal = isFree ? 0 : KeysForOpen,
                KeysCurrent = isFree || i > current ? 0 : i == current ? keys : KeysForOpen,
                ShowTutorialFinger = isFree && i == current,
                Token = Tokens[i % Tokens.Length],
            });
        }
        return cells;
    }
}
