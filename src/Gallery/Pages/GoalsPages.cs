using Twinsight.TodaysGoals;

namespace Twinsight.Gallery;

/// <summary>Today's goals in all their forms.</summary>
internal static class GoalsPages
{
    private static TodaysGoalsWidgetModel Goals => new([new("tg_any_lvls", 3, 3, false), new("tg_dc_lvls", 1, 0, false), new("tg_use_hints", 2, 1, false)]);

    [GalleryPage("todays-goals")]
    public static void Build(Node page, PageSteps steps)
    {
        page.Add(new Ground());
        var all = new Node("All", page).Stretch();
        all.Add<Chain>(Measures.IsPhone ? new Column { Spacing = 16, Align = new Vector2(0.5f) } : new Row { Spacing = 40, Align = new Vector2(0.5f) });
        TodaysGoalsWidgetView? first = null;
        foreach (var state in (ReadOnlySpan<TodaysGoalsWidgetState>)[TodaysGoalsWidgetState.Goals, TodaysGoalsWidgetState.SecretLevel, TodaysGoalsWidgetState.Completed])
        {
            var column = new Node("Place", all);
            column.Add(new Column { ExpandWidth = true });
            column.Add(new LayoutItem { MinWidth = Measures.Of(296, phone: 343), PreferredWidth = Measures.Of(296, phone: 343), Priority = 2 });
            var view = TodaysGoalsWidgetView.Put(column, Measures.IsPhone);
            Show(view, state);
            first ??= view;
        }
        steps.Do("Reach the last goals", () =>
        {
            var goals = Goals;
            foreach (var goal in goals.Goals) goal.Value = goal.Goal;
            first?.ShowGoals(goals, animated: false, () => first.ShowSecretLevel(0, 1, isBegun: false, animated: false, afterGoals: true));
        });
    }

    /// <summary>The low forms among the library's banners.</summary>
    [GalleryPage("todays-goals-banners")]
    public static void BuildBanners(Node page)
    {
        page.Add(new Ground());
        var all = new Node("All", page).Stretch();
        all.Add<Chain>(Measures.IsPhone ? new Column { Spacing = 16, Align = new Vector2(0.5f) } : new Row { Spacing = 16, Align = new Vector2(0.5f) });
        foreach (var state in (ReadOnlySpan<TodaysGoalsWidgetState>)[TodaysGoalsWidgetState.Goals, TodaysGoalsWidgetState.SecretLevel, TodaysGoalsWidgetState.Completed])
        {
            var slide = new Node("Slide", all) { Size = Measures.Of(new Vector2(317, 164), phone: new Vector2(300, 148)) };
            slide.Add(new LayoutItem { MinWidth = slide.Width, PreferredWidth = slide.Width, MinHeight = slide.Height, PreferredHeight = slide.Height, Priority = 2 });
            var view = TodaysGoalsWidgetView.Put(slide, isCompact: true);
            view.Title = Words.With("month_05_day", 15);
            Show(view, state);
        }
    }

    public static void Show(TodaysGoalsWidgetView view, TodaysGoalsWidgetState state)
    {
        view.TimeLeft = new TimeSpan(9, 24, 0);
        if (state == TodaysGoalsWidgetState.Goals) view.ShowGoals(Goals, animated: false, static () => { });
        else if (state == TodaysGoalsWidgetState.SecretLevel) view.ShowSecretLevel(0, 1, isBegun: false, animated: false, afterGoals: false);
        else view.ShowCompleted(1, 1, animated: false);
    }
}
