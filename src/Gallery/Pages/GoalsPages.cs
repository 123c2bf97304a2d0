/*
 * Shows the goals widget three times, once in each state, as a full widget or as a low banner. Put
 * makes the grid and the widgets and has Show set the state of each. The step of the first page
 * then takes the first widget from reached goals on to the secret level. The views are returned in
 * the order of the states, and that step depends on it.
 */
using Twinsight.TodaysGoals;

namespace Twinsight.Gallery;

/// <summary>The widget of today's goals in all its states.</summary>
internal static class GoalsPages
{
    /// <summary>
    /// Creates a new model on each read, so values changed by a step don't reach other widgets. The
    /// goals stand at 3 of 3, 0 of 6 and 10 of 12.
    /// </summary>
    private static TodaysGoalsWidgetModel Goals =>
        new([new("tg_any_lvls", 3, 3, false), new("tg_liveops_lvls", 6, 0, false), new("tg_lvls_nohints", 12, 10, false)]);

    [GalleryPage("todays-goals")]
    public static void Build(Node page, PageSteps steps)
    {
        var views = Put(page, Measures.Of(new Vector2(296, 300), phone: new Vector2(343, 170)), isSlide: false);
        steps.Do("Reach the last goals", () =>
        {
            // Kept in a variable because another read of Goals would return a model without the
            // changed values.
            var goals = Goals;
            foreach (var goal in goals.Goals) goal.Value = goal.Goal;
            // The first view is the one in the goals state. Its callback moves on to the secret
            // level, with afterGoals set because the goals came before it.
            views[0].SetGoalsState(goals, animated: false, () => views[0].SetSecretLevelState(0, 1, isBegun: false, animated: false, afterGoals: true));
        });
    }

    /// <summary>The widget as a low banner, as in the library menu.</summary>
    [GalleryPage("todays-goals-banners")]
    public static void BuildBanners(Node page) => Put(page, Measures.Of(new Vector2(317, 164), phone: new Vector2(300, 148)), isSlide: true);

    public static void Show(ITodaysGoalsView view, TodaysGoalsWidgetState state)
    {
        view.TimeLeft = new TimeSpan(23, 59, 0);
        // The button can be pressed only while the secret level is offered. A view without a
        // button is left alone.
        view.Button?.Interactable = state == TodaysGoalsWidgetState.SecretLevel;
        if (state == TodaysGoalsWidgetState.Goals) view.SetGoalsState(Goals, animated: false, static () => { });
        else if (state == TodaysGoalsWidgetState.SecretLevel) view.SetSecretLevelState(0, 1, isBegun: false, animated: false, afterGoals: false);
        else view.SetCompletedState(1, 1, animated: false);
    }

    private static TodaysGoalsWidgetView[] Put(Node page, Vector2 size, bool isSlide)
    {
        page.Add(new ScreenBackground());
        var all = new Node("All", page).Stretch();
        all.Add(new Grid { Cell = size, Spacing = new Vector2(20), Align = new Vector2(0.5f), Padding = new Padding(12) });
        // The collection expression runs the query at once, so all widgets exist when the method
        // returns.
        return [.. new[] { TodaysGoalsWidgetState.Goals, TodaysGoalsWidgetState.SecretLevel, TodaysGoalsWidgetState.Completed }.Select(state =>
        {
            var place = new Node("Place", all);
            if (!isSlide) place.Add(new Column { ExpandWidth = true });
            // A phone gets the compact form even outside the banner page.
            var view = TodaysGoalsWidgetView.Put(place, isCompact: isSlide || Measures.IsPhone);
            Show(view, state);
            return view;
        })];
    }
}
