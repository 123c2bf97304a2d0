namespace Twinsight.Gallery;

/// <summary>The menu with the library of levels, with made-up progress, and the popups that open from it.</summary>
internal static class LibraryPages
{
    private const int Won = 7, PremiumEvery = 5;

    // The number of levels up to the end of each stage.
    private static readonly int[] Ends = [5, 13, 23, 33, 43];

    private static readonly TokenType[] Tokens =
        [TokenType.Gold, TokenType.Silver, TokenType.Gold, TokenType.Bronze, TokenType.None, TokenType.Gold, TokenType.Silver];

    [GalleryPage("menu-library")]
    public static void Build(Node page)
    {
        var view = Build(page, DemoFeatures.All, Stages());
        view.SetZendeskUnreadMessageCount(1);
        view.SetAwardsUnreadMessageCount(3);
    }

    [GalleryPage("menu-library-plain")]
    public static void BuildPlain(Node page) => Build(page, new MenuFeatures(), Stages());

    /// <summary>The menu after the first level, when only the daily challenge is available.</summary>
    [GalleryPage("menu-library-first")]
    public static void BuildFirst(Node page) => Build(page, new MenuFeatures { Daily = DemoFeatures.All.Daily }, Stages(1));

    /// <summary>The menu after the last level of a stage was won.</summary>
    [GalleryPage("menu-library-won")]
    public static void BuildWon(Node page) => Build(page, new MenuFeatures(), Stages(Ends[0], wonJustNow: true));

    /// <summary>The menu when all levels are won.</summary>
    [GalleryPage("menu-library-end")]
    public static void BuildEnd(Node page) => Build(page, new MenuFeatures(), Stages(Ends[^1]));

    /// <summary>The menu while the level previews are still loading.</summary>
    [GalleryPage("menu-library-coming")]
    public static void BuildComing(Node page, PageSteps steps)
    {
        var previews = new DemoPreviews { IsSlow = true };
        Build(page, new MenuFeatures(), Stages(), previews);
        steps.Do("Load the previews", previews.ShowHeldPreviews);
    }

    [GalleryPage("popup-premium-level")]
    public static void BuildPremium(Node page, PageSteps steps)
    {
        BuildPlain(page);
        var view = PutWindow(page, static window => BuyPremiumLevelPopupView.Build(window, new DemoPreviews()));
        var level = new Level(DemoPreviews.Premium + 5, true, 1);
        view.Preview.Show(level, color: false);
        view.Setup(9);
        steps.Do("Show it without enough coins", () => view.Setup(null));
        steps.Do("Unlock the level", () => view.Preview.PlayUnlock(level, () => view.Preview.Show(level, color: false)));
    }

    [GalleryPage("popup-replay-level")]
    public static void BuildReplay(Node page)
    {
        BuildPlain(page);
        var view = PutWindow(page, static window => ReplayLevelPopupView.Build(window, new DemoPreviews()));
        view.Preview.Show(new Level("/1", true, 1), color: true);
        view.Preview.ShowMark("token-silver");
    }

    /// <summary>Pictures that are unlocked with keys; the second one receives its last key.</summary>
    [GalleryPage("menu-level-keys", IsScreen = false)]
    public static void BuildKeys(Node page, PageSteps steps)
    {
        page.Add(new ScreenBackground());
        var previews = new DemoPreviews();
        var items = new List<ScrollItemLevelPreview>();
        foreach (int keys in (ReadOnlySpan<int>)[5, 4, 0])
        {
            var item = ScrollItemLevelPreview.Put(page, previews, static _ => { }).At(32 + items.Count % 2 * 170, 60 + items.Count / 2 * 180, 150, 150);
            item.SetData(new CellDataLevelPreview
            {
                Level = new Level($"/{items.Count}", true, 1), IsPaintpairMode = true, IsPurchased = true, KeysTotal = 5, KeysCurrent = keys,
                State = keys == 5 ? CellDataLevelPreview.CellState.Completed : CellDataLevelPreview.CellState.Locked, IsActiveLevel = keys == 4,
            });
            items.Add(item);
        }
        steps.Do("Add the last key to the next picture", () => items[1].UpdateKeysCounter(5, withAnimation: true))
            .Check("The picture can be played", () => items[1].Node.GetBelow<LevelCell>()?.Next != null);
    }

    private static MainMenuLibraryModeView Build(Node page, MenuFeatures features, List<RowDataStage> stages, DemoPreviews? previews = null)
    {
        var view = PutWindow(page, window => MainMenuLibraryModeView.Build(window, features, previews ?? new DemoPreviews(), hasCoins: true));
        view.Tabs?.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.Main);
        view.TopPanel.SetCount(DemoCoins.Owned);
        view.MainMenuLibrary.SetScrollData(stages);
        // Scrolls to the level that was just won, otherwise to the next one, otherwise to the last one.
        var cells = stages.SelectMany(static stage => stage.Cells).Where(static cell => !cell.Level.IsPremium).ToList();
        var shown = cells.Find(static cell => cell.LevelCompletedJustNow) ?? cells.Find(static cell => cell.State == CellDataLevelPreview.CellState.Current);
        view.MainMenuLibrary.JumpTo((shown ?? cells[^1]).Level);
        view.MainMenuLibrary.StageChanged += () => view.TopPanel.Show(view.MainMenuLibrary.IsHeaderHidden ? view.MainMenuLibrary.StageInView : null);
        view.LevelClicked += view.ShowTooltip;
        return view;
    }

    /// <param name="next">The number of levels won so far.</param>
    /// <param name="wonJustNow">Whether the last of these levels was won just before the menu opened.</param>
    private static List<RowDataStage> Stages(int next = Won, bool wonJustNow = false)
    {
        var stages = new List<RowDataStage>();
        int index = 0;
        foreach (int end in Ends)
        {
            var state = end <= next ? LevelsStageState.Completed : index <= next ? LevelsStageState.Unlocked : LevelsStageState.Locked;
            var stage = new RowDataStage(stages.Count + 1, state, next, end) { StageCompletedJustNow = wonJustNow && index == next, LevelsBefore = index };
            stages.Add(stage);
            for (; index < end; index++)
            {
                if (index > 0 && index % PremiumEvery == 0) stage.Cells.Add(PremiumCell(index, next));
                stage.Cells.Add(new CellDataLevelPreview
                {
                    // Premium levels take a picture of their own, so the pictures of later levels move up by one each.
                    Level = new Level($"/{index + index / PremiumEvery}", true, 1) { Index = index },
                    State = index < next
                        ? CellDataLevelPreview.CellState.Completed
                        : index == next ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked,
                    LevelCompletedJustNow = wonJustNow && index == next - 1,
                    PrevLevelCompletedJustNow = wonJustNow && index == next,
                    PrevStageCompletedJustNow = wonJustNow,
                    IsPurchased = true,
                    IsReplayable = true,
                    LevelProgress = wonJustNow ? 0 : 0.62f,
                    Token = Tokens[index % Tokens.Length],
                });
            }
        }
        return stages;
    }

    private static CellDataLevelPreview PremiumCell(int index, int next) => new()
    {
        Level = new Level($"{DemoPreviews.Premium}{index + index / PremiumEvery - 1}", true, 1) { Index = index, IsPremium = true },
        State = index <= next ? CellDataLevelPreview.CellState.Current : CellDataLevelPreview.CellState.Locked,
        Price = DemoCoins.Price,
    };
}
