using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Joins today's goals to the game, if the game has them, and shows them in its menus and after a win.</summary>
public sealed class TodaysGoalsWrapper(
    GameplaySettingsProvider gameplay, IQuorAbController ab, LevelsContent levels, PreloadController preload, Func<bool> areEventsKnown,
    TodaysGoalsInitializationData data)
    : IMenuGoals, IWinGoals
{
    // Without a network it may never be known which event there is.
    private const double Patience = 20;

    /// <summary>Null when the game has no goals.</summary>
    public TodaysGoalsController? Controller { get; private set; }

    /// <summary>Begins as soon as it is known whether there are goals, and which levels.</summary>
    public void Initialize() => ab.AllTestsStarted.Then(() =>
    {
        if (!gameplay.TodaysGoalEnabled) return;
        Controller = new TodaysGoalsController(data);
        levels.LevelUpdated += InitTodaysGoals;
        InitTodaysGoals();
    });

    public bool IsKnown => Controller?.UiDataProvider.Initialized.IsTold != false;

    public IMenuBanner PutBanner(Node place)
    {
        // Among the library's banners there is no room to grow.
        bool isSlide = place.Get<Arranger>() == null;
        return new TodaysGoalsBanner(Put(TodaysGoalsWidgetView.Put(place, isCompact: isSlide || Measures.IsPhone)));
    }

    public AbstractWidgetController PutWidget(Node row) => Put(TodaysGoalsTile.Put(row));

    private TodaysGoalsWidgetController Put(ITodaysGoalsView view) => TodaysGoalsWidgetController.Put(view, Controller?.UiDataProvider);

    private void InitTodaysGoals()
    {
        // At first a new player's ladder is the lesson alone.
        if (levels.LadderLength <= 1 || Controller == null) return;
        levels.LevelUpdated -= InitTodaysGoals;
        App.Current.Routines.Run(Begin(Controller));
    }

    /// <summary>The goals are chosen at once, and for the whole day, among those that the player can reach.</summary>
    private IEnumerator<Wait> Begin(TodaysGoalsController goals)
    {
        // Whoever goes on with a begun level may win it before that.
        goals.Count();
        double last = App.Current.Clock.RealNow + Patience;
        yield return Wait.Until(() => areEventsKnown() || App.Current.Clock.RealNow >= last);
        goals.Initialize();
        new TodaysGoalsPreloader(goals, preload).Initialize();
    }

    private sealed class TodaysGoalsBanner(TodaysGoalsWidgetController widget) : IMenuBanner
    {
        public void Show() => widget.Show();

        public void Hide() => widget.Hide();

        public void Subscribe() => widget.Subscribe();

        public void Unsubscribe() => widget.Unsubscribe();
    }
}
