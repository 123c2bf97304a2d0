/*
 * Builds the gallery's demo pages for the win screen and for two coin popups. A page puts a window
 * into its node, sets the texts and bars that its case needs, and calls Show, which adds the
 * picture and starts the win animation; pages with a coin reward call ShowCoins after that. The
 * library, silver and classic pages share Build, which does all of this and returns the view for
 * the last touches. Collect opens a popup over the finished classic page, and Goals supplies the
 * goals tile.
 */
using Twinsight.TodaysGoals;

namespace Twinsight.Gallery;

/// <summary>The screen after a won level, with made-up features and without any.</summary>
internal static class WonPages
{
    /// <summary>The made-up tournament and goals.</summary>
    public static WinFeatures Features => new() { Tournament = new DemoTournamentFeature(), Goals = new Goals(TodaysGoalsWidgetState.Goals) };

    /// <summary>
    /// The 54 points lie above both 25 and 50, which Build passes to ShowProgress with them. The
    /// title isn't derived from the points, so change the two together.
    /// </summary>
    [GalleryPage("won-library")]
    public static void BuildLibrary(Node page) => Build(page, Features, 54, "win_title_gold").Page.LevelPlace.ShowStage(2, 7, 13);

    /// <summary>
    /// Here the 38 points lie between 25 and 50, to go with the silver title.
    /// </summary>
    [GalleryPage("won-library-silver")]
    public static void BuildSilver(Node page)
    {
        // The shared Features hold goals in another state, so this page makes its own set.
        var features = new WinFeatures { Tournament = new DemoTournamentFeature(), Goals = new Goals(TodaysGoalsWidgetState.SecretLevel) };
        Build(page, features, 38, "win_title_silver").Page.LevelPlace.ShowStage(2, 11, 13);
    }

    /// <summary>The screen after the last level of a stage.</summary>
    [GalleryPage("won-classic")]
    public static void BuildClassic(Node page)
    {
        // The empty features leave out the tournament and the goals, and 19 points stay below 25.
        var view = Build(page, new WinFeatures(), 19, "dc_congrats");
        view.Page.LevelPlace.ShowStage(1, 5, 5);
    }

    /// <summary>The screen after the very first level, when no features are available yet.</summary>
    [GalleryPage("won-first")]
    public static void BuildFirst(Node page)
    {
        // Build would show combo progress and a coin reward, so this page puts its window together
        // itself and switches the bars off.
        var view = PutWindow(page, window => WinWindowView.Build(window, new WinFeatures()));
        SetNextButton(view.LevelButton, "level_next");
        view.SetComboProgressActive(false);
        view.SetProgressBar(false);
        view.SetTitle("dc_congrats");
        view.Page.LevelPlace.ShowStage(1, 1, 5);
        Show(view);
    }

    [GalleryPage("won-replay")]
    public static void BuildReplay(Node page)
    {
        var view = PutWindow(page, window => WinWindowReplayView.Build(window, new WinFeatures()));
        view.SetTitle("dc_congrats");
        view.SetProgressBar(false);
        view.ComboWinProgressbarView.ShowProgress(14, 25, 50, 0.3f, 0.3f);
        Show(view);
    }

    [GalleryPage("won-event")]
    public static void BuildEvent(Node page)
    {
        var look = DemoEvents.Lanterns;
        var view = PutWindow(page, window => WinLiveOpsWindowView.Build(window, Features, look.EventTopColor, look.EventBottomColor));
        SetNextButton(view.LevelButton, "win_nextstage");
        view.SetTitle(Words.Format("win_title_daily", 1, 3));
        // An event without an icon skips this and leaves the level place as the window built it.
        if (look.EventIcon is { } icon) view.Page.LevelPlace.ShowIconAndText(icon, "event_lantern_title");
        // Index 1 takes the second award, so the demo event needs at least two.
        view.ShowAwardProgress(6, 4, look.GetCustomAwards()[1].Sprite, isPostcard: false);
        Show(view);
        ShowCoins(view);
    }

    [GalleryPage("won-secret-level")]
    public static void BuildSecretLevel(Node page)
    {
        var features = new WinFeatures { Tournament = new DemoTournamentFeature(), Goals = new Goals(TodaysGoalsWidgetState.Completed) };
        var view = PutWindow(page, window => WinWindowReplayView.Build(window, features));
        view.SetTitle("dc_congrats");
        view.SetComboProgressActive(false);
        view.Page.LevelPlace.ShowIconAndText("gift-color", "um_tg_secret_level");
        view.ContinueButton.SetText("win_main");
        Show(view);
        ShowCoins(view);
    }

    [GalleryPage("collect-coins")]
    public static void BuildCoins(Node page) => Collect(page, CollectCoinsPopupView.Build);

    [GalleryPage("collect-chest")]
    public static void BuildChest(Node page) => Collect(page, CollectCoinsFromBoxPopupView.Build);

    /// <summary>
    /// Sets the picture, the matching background tint and the buttons before the window appears.
    /// The window opens without its own animation, and the win animation is started separately
    /// afterwards.
    /// </summary>
    public static void Show(WinWindowViewBase view)
    {
        view.Page.Print.Image.Picture = DemoPictures.Level();
        view.Node.GetOrAdd<ScreenBackground>().Tint(PictureEdgeColors.Of(DemoPictures.Level()), seconds: 0);
        view.SetButtons(true, true);
        view.Show(playAnimation: false, null);
        view.RunWinAnimation();
    }

    public static void ShowCoins(WinWindowViewBase view)
    {
        view.WinProgress.SetReward(DemoCoins.Reward, isBoxMode: true);
        view.WinProgress.SetProgress(4, DemoCoins.Wins, 3, 0.8f);
    }

    /// <summary>
    /// Finishes the window, including its animation and coins, before returning it. What a caller
    /// changes on the result is therefore applied to a window that is already shown.
    /// </summary>
    private static WinWindowView Build(Node page, WinFeatures features, int points, Words title)
    {
        var view = PutWindow(page, window => WinWindowView.Build(window, features));
        SetNextButton(view.LevelButton, "level_next");
        view.SetTitle(title);
        view.ComboWinProgressbarView.ShowProgress(points, 25, 50, 0.3f, 0.3f);
        Show(view);
        ShowCoins(view);
        return view;
    }

    private static void SetNextButton(LevelButton button, Words words)
    {
        button.SetButtonText(words);
        button.SetProgressBarState(false);
    }

    /// <summary>
    /// Builds the classic page first so that the popup, added to the same page later, has a win
    /// screen behind it.
    /// </summary>
    private static void Collect<T>(Node page, Func<Node, T> build) where T : CollectCoinsPopupView
    {
        BuildClassic(page);
        var view = PutWindow(page, build);
        view.ShowReward(DemoCoins.Owned, DemoCoins.Reward);
        // The callback offers the same reward again, so the button can be tried repeatedly without
        // reopening the page.
        view.CollectButton.Subscribe(() => view.Collect(DemoCoins.Reward, () => view.ShowReward(DemoCoins.Owned, DemoCoins.Reward)));
        // Both parts get the doubled reward and are called one right after the other; the callback
        // of the second returns to the single reward.
        view.CollectX2Button.Subscribe(() =>
        {
            view.CollectX2Part1(2 * DemoCoins.Reward);
            view.CollectX2Part2(2 * DemoCoins.Reward, () => view.ShowReward(DemoCoins.Owned, DemoCoins.Reward));
        });
        view.Show(playAnimation: true, null);
    }

    /// <summary>
    /// Puts a goals tile in a fixed state into the window's row, without any real goals behind it.
    /// </summary>
    private sealed class Goals(TodaysGoalsWidgetState state) : IWinGoals
    {
        public AbstractWidgetController PutWidget(Node row)
        {
            var view = TodaysGoalsTile.Put(row);
            GoalsPages.Show(view, state);
            // The widget sits on the tile's own node, so its Group and ContentParent refer to the
            // tile.
            return view.Node.Add(new Widget());
        }
    }

    private sealed class Widget : AbstractWidgetController
    {
        public override event Action? OnShow;

        /// <summary>
        /// The empty accessors drop subscribers, which fits Hide: it does nothing and reports
        /// nothing.
        /// </summary>
        public override event Action? OnHide { add { } remove { } }

        public override Group Group => Node.GetOrAdd<Group>();

        public override Node ContentParent => Node;

        public override void Init() { }

        public override void Subscribe() { }

        public override void Unsubscribe() { }

        public override void Show() => OnShow?.Invoke();

        public override void Hide() { }
    }
}
