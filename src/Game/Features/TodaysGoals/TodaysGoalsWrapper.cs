using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Connects Today's Goals to the game if they are enabled, and provides them to the menus and win windows.</summary>
public sealed class TodaysGoalsWrapper(
    IQuorAbController abController, LevelsContent levelsContent, PreloadController preloader,
    Func<bool> areEventsKnown, TodaysGoalsInitializationData data)
    : IMenuGoals, IWinGoals
{
    // The maximum number of seconds to wait for the list of live events, which may never arrive without a network connection.
    private const double MaxWaitSeconds = 20;

    /// <summary>The controller of the goals; null if they are disabled.</summary>
    public TodaysGoalsController? Controller { get; private set; }

    /// <summary>Starts the goals as soon as the A/B tests have started and the levels are known.</summary>
    public void Initialize() => abController.AllTestsStarted.Then(() =>
    {
        if (!RemoteValues.TodaysGoalEnabled.IsOn) return;
        Controller = new TodaysGoalsController(data);
        levelsContent.LevelUpdated += InitTodaysGoals;
        InitTodaysGoals();
    });

    public bool IsReady => Controller?.UiDataProvider.Initialized.HasNotifiedAll != false;

    public IMenuBanner PutBanner(Node place)
    {
        // Between the other banners of the level library there is only room for the compact view.
        bool isSlide = place.Get<Arranger>() == null;
        return new TodaysGoalsBanner(Put(TodaysGoalsWidgetView.Put(place, isCompact: isSlide || Measures.IsPhone)));
    }

    public AbstractWidgetController PutWidget(Node row) => Put(TodaysGoalsTile.Put(row));

    private TodaysGoalsWidgetController Put(ITodaysGoalsView view) => TodaysGoalsWidgetController.Put(view, Controller?.UiDataProvider);

    private void InitTodaysGoals()
    {
        // The ladder may contain only the tutorial level at first.
        if (levelsContent.LadderLength <= 1 || Controller == null) return;
        levelsContent.LevelUpdated -= InitTodaysGoals;
        App.Current.Routines.Run(StartGoals(Controller));
    }

    /// <summary>Chooses the goals of the day among those that the player can reach, which requires the list of live events.</summary>
    private IEnumerator<Wait> StartGoals(TodaysGoalsController goals)
    {
        // Start counting now, because the player may win a level before the goals are chosen.
        goals.Count();
        double last = App.Current.Clock.RealNow + MaxWaitSeconds;
        yield return Wait.Until(() => areEventsKnown() || App.Current.Clock.RealNow >= last);
        goals.Initialize();
        new TodaysGoalsPreloader(goals, preloader).Initialize();
    }

    private sealed class TodaysGoalsBanner(TodaysGoalsWidgetController widget) : IMenuBanner
    {
        public void Show() => widget.Show();

        public void Hide() => widget.Hide();

        public void Subscribe() => widget.Subscribe();

        public void Unsubscribe() => widget.Unsubscribe();
    }
}
