using Twinsight.TodaysGoals;

namespace Twinsight.Gallery;

/// <summary>What follows a won level, with made-up features and without any.</summary>
internal static class WonPages
{
    /// <summary>Those that are made up.</summary>
    public static WinFeatures Features => new() { Tournament = new DemoTournamentFeature(), Goals = new Goals(TodaysGoalsWidgetState.Goals) };

    [GalleryPage("won-library")]
    public static void BuildLibrary(Node page)
    {
        var view = Build(page, Features, 38);
        view.SetTitle("dc_congrats");
        view.Page.Progress = (Words.With("game_stage", 2), Words.Plain("18/20"));
    }

    [GalleryPage("won-classic")]
    public static void BuildClassic(Node page) => Build(page, new WinFeatures(), 12).SetTitle(Words.With("win_title", 12));

    [GalleryPage("won-replay")]
    public static void BuildReplay(Node page)
    {
        var view = PutWindow(page, window => WinWindowReplayView.Build(window, new WinFeatures()));
        view.SetTitle("dc_congrats");
        view.SetProgressBar(false);
        view.SetComboProgressActive(false);
        Show(view);
    }

    [GalleryPage("won-event")]
    public static void BuildEvent(Node page)
    {
        var look = DemoEvents.Lanterns;
        var view = PutWindow(page, window => WinLiveOpsWindowView.Build(window, new WinFeatures(), look.EventTopColor, look.EventBottomColor));
        view.LevelButton.SetButtonText("win_nextstage");
        view.LevelButton.SetProgressBarState(false);
        view.SetTitle(Words.With("event_winscrn_part", 1, 3));
        view.SetProgressBar(false);
        Show(view);
    }

    [GalleryPage("won-secret-level")]
    public static void BuildSecretLevel(Node page)
    {
        var view = PutWindow(page, window => WinWindowReplayView.Build(window, new WinFeatures { Goals = new Goals(TodaysGoalsWidgetState.Completed) }));
        view.SetTitle("dc_congrats");
        view.SetComboProgressActive(false);
        view.WinProgress.Prepare(10, isBoxMode: true);
        Show(view);
        view.WinProgress.SetProgress(3, 5, 2, 0.8f, () => { });
    }

    [GalleryPage("collect-coins")]
    public static void BuildCoins(Node page) => Collect(page, CollectCoinsPopupView.Build);

    [GalleryPage("collect-chest")]
    public static void BuildChest(Node page) => Collect(page, CollectCoinsFromBoxPopupView.Build);

    private static WinWindowView Build(Node page, WinFeatures features, int points)
    {
        var view = PutWindow(page, window => WinWindowView.Build(window, features));
        view.LevelButton.SetButtonText("level_next");
        view.LevelButton.SetProgressBarState(false);
        view.ComboWinProgressbarView.ShowProgress(points, 25, 35, 0.3f, 0.3f);
        Show(view);
        view.WinProgress.Prepare(10, isBoxMode: true);
        view.WinProgress.SetProgress(3, 5, 2, 0.8f, () => view.SetButtons(true, true));
        return view;
    }

    public static void Show(WinWindowViewBase view)
    {
        view.Page.Print.Image.Picture = DemoPictures.Landscape();
        view.SetButtons(true, true);
        view.Show(playAnimation: false, null);
        view.RunWinAnimation();
    }

    private static void Collect<T>(Node page, Func<Node, T> build) where T : CollectCoinsPopupView
    {
        BuildClassic(page);
        var view = PutWindow(page, build);
        view.Say(250, 10);
        view.CollectButton.Subscribe(() => view.Collect(10, () => view.Say(250, 10)));
        view.CollectX2Button.Subscribe(() =>
        {
            view.CollectX2Part1(20);
            view.CollectX2Part2(20, () => view.Say(250, 10));
        });
        view.Show(playAnimation: true, null);
    }

    private sealed class Goals(TodaysGoalsWidgetState state) : IWinGoals
    {
        public AbstractWidgetController PutWidget(Node column)
        {
            var view = TodaysGoalsWidgetView.PutAfterWin(column);
            GoalsPages.Show(view, state);
            return view.Node.Add(new Widget());
        }
    }

    private sealed class Widget : AbstractWidgetController
    {
        public override event Action? OnShow;

        public override event Action? OnHide { add { } remove { } }

        public override Group Group => Node.Need<Group>();

        public override Node ContentParent => Node;

        public override void Init() { }

        public override void Subscribe() { }

        public override void Unsubscribe() { }

        public override void Show() => OnShow?.Invoke();

        public override void Hide() { }
    }
}
