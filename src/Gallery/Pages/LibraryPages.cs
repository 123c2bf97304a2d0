namespace Twinsight.Gallery;

/// <summary>The library of levels with made-up progress, and what is opened from it.</summary>
internal static class LibraryPages
{
    private const int Won = 7, All = 60;

    private static readonly TokenType[] Tokens = [TokenType.Gold, TokenType.Silver, TokenType.Gold, TokenType.Bronze, TokenType.Silver, TokenType.None];

    [GalleryPage("menu-library")]
    public static void Build(Node page)
    {
        var view = Build(page, DemoFeatures.All, Stages());
        view.SetZendeskUnreadMessageCount(1);
        view.SetAwardsUnreadMessageCount(3);
        view.Tabs?.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.Main);
    }

    [GalleryPage("menu-library-plain")]
    public static void BuildPlain(Node page) => Build(page, new MenuFeatures(), Stages());

    /// <summary>The player comes back from the last level of a stage.</summary>
    [GalleryPage("menu-library-won")]
    public static void BuildWon(Node page) => Build(page, new MenuFeatures(), Stages(wonJustNow: true), 4);

    /// <summary>No level is left.</summary>
    [GalleryPage("menu-library-end")]
    public static void BuildEnd(Node page) => Build(page, new MenuFeatures(), Stages(next: All), All - 1);

    /// <summary>The pictures are still on their way.</summary>
    [GalleryPage("menu-library-coming")]
    public static void BuildComing(Node page, PageSteps steps)
    {
        var previews = new DemoPreviews { IsSlow = true };
        Build(page, new MenuFeatures(), Stages(), previews: previews);
        steps.Do("Let them come", previews.Deliver);
    }

    [GalleryPage("popup-premium-level")]
    public static void BuildPremium(Node page, PageSteps steps)
    {
        BuildPlain(page);
        var view = PutWindow(page, static window => BuyPremiumLevelPopupView.Build(window, new DemoPreviews()));
        var level = new Level("/1", true, 1);
        view.Preview.Show(level, color: false);
        view.Setup(9);
        steps.Do("Unlock it", () => view.Preview.Unlock(level, () => view.Preview.Show(level, color: false)));
    }

    [GalleryPage("popup-replay-level")]
    public static void BuildReplay(Node page)
    {
        BuildPlain(page);
        var view = PutWindow(page, static window => ReplayLevelPopupView.Build(window, new DemoPreviews()));
        view.Preview.Show(new Level("/1", true, 1), color: true);
        view.Preview.ShowMark("token-silver");
    }

    /// <summary>Pictures that are opened with keys; the second one gets its last key.</summary>
    [GalleryPage("menu-level-keys", IsScreen = false)]
    public static void BuildKeys(Node page, PageSteps steps)
    {
        page.Add(new Ground());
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
        steps.Do("Lay the last key on the next picture", () => items[1].UpdateKeysCounter(5, withAnimation: true))
            .Check("It can be played", () => items[1].Node.GetBelow<LevelCell>()?.Next != null);
    }

    private static MainMenuLibraryModeView Build(
        Node page, MenuFeatures features, List<RowDataStage> stages, int place = 5 + Won, DemoPreviews? previews = null)
    {
        var view = PutWindow(page, window => MainMenuLibraryModeView.Build(window, features, previews ?? new DemoPreviews(), hasCoins: true));
        view.TopPanel.SetCount(250);
        view.MainMenuLibrary.SetScrollData(stages, isAllWon: stages[^1].State == LevelsStageState.Completed);
        var level = stages.SelectMany(static stage => stage.Cells).ElementAt(place).Level;
        view.MainMenuLibrary.JumpTo(level);
        view.MainMenuLibrary.StageChanged += () => view.TopPanel.Show(view.MainMenuLibrary.IsFolded ? view.MainMenuLibrary.StageInView : null);
        view.LevelClicked += view.ShowTooltip;
        return view;
    }

    private static List<RowDataStage> Stages(bool wonJustNow = false, int next = 5 + Won)
    {
        int index = 0;
        if (wonJustNow) next = 5;
        var stages = new List<RowDataStage>();
        foreach (int size in (ReadOnlySpan<int>)[5, 15, 20, 20])
        {
            int number = stages.Count + 1, total = index + size;
            var state = total <= next ? LevelsStageState.Completed : index <= next ? LevelsStageState.Unlocked : LevelsStageState.Locked;
            var stage = new RowDataStage(number, state, next, total) { StageCompletedJustNow = wonJustNow && index == next, Before = index };
            for (; index < total; index++)
            {
                stage.Cells.Add(new CellDataLevelPreview
                {
                    Level = new Level($"/{index}", true, 1) { Index = index, IsPremium = index % 10 == 8 },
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
            stages.Add(stage);
        }
        return stages;
    }
}
