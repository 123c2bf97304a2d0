namespace Twinsight.TodaysGoals;

/// <summary>The card with the three goals and the locked secret level.</summary>
internal sealed class GoalsPanel : Component
{
    private const float Edge = 16, Gap = 8, RowHeight = 54, HeadHeight = 28, HeadGap = 8;
    private const double UnlockAt = 1.9, UnlockSeconds = 0.5;

    private readonly Text _title;
    private readonly TodaysGoalBehaviour[] _rows;
    private readonly bool _isInStrip;
    private Sequence? _animation;

    private GoalsPanel(Text title, Chip time, TodaysGoalBehaviour[] rows, bool isInStrip) =>
        (_title, Time, _rows, _isInStrip) = (title, time, rows, isInStrip);

    /// <summary>The height of the card with rows of full size.</summary>
    public static float FullHeight => 2 * Edge + HeadHeight + (TodaysGoalsTasks.PerDay + 1) * (RowHeight + Gap);

    public Chip Time { get; }

    public bool IsMoving => _animation is { IsActive: true };

    /// <param name="isCompact">Whether there is little room, so that the rows are lower. They are lowest if the card also fills its parent.</param>
    public static GoalsPanel Put(Node parent, bool isCompact, bool fills)
    {
        var card = Cards.Card(parent).In(TgThemeColorsKey.tg_content_back_main)
            .Themed(static p => p.Shadows = Elevation.LowIn(Tones.Of(TgThemeColorsKey.tg_goal_shadow_main))).Node;
        card.Add(new Column { Spacing = isCompact ? 6 : Gap, Padding = new Padding(Edge, isCompact ? 10 : Edge), ExpandWidth = true });
        var head = new Node("Head", card).AsRow(HeadGap);
        head.Add(new LayoutItem { MinHeight = HeadHeight, PreferredHeight = HeadHeight, Priority = 2 });
        var title = Labels.Lines(head, TypeStyle.H3.In(TgThemeColorsKey.tg_title_main), "um_tg_banner_title");
        title.Align = new TextAlign(HorizontalAlign.Left, VerticalAlign.Capline);
        title.Node.Add(new LayoutItem { FlexibleWidth = 1 });
        var time = Chip.Put(head, Words.Plain(""), "clock", ink: TgThemeColorsKey.tg_timer_main);
        // In narrow cards, only long texts would shrink, each to a different size.
        var words = fills && !Measures.IsPhone ? TypeStyle.Small.WithSize(13) : TypeStyle.Small;
        return card.Add(new GoalsPanel(title, time, PutGoals(card, isCompact, !isCompact ? RowHeight : fills ? 20 : 25, words), isInStrip: fills));
    }

    /// <summary>Shows the goals with the progress that the player has seen last.</summary>
    public void Show(TodaysGoalsWidgetModel model)
    {
        _animation?.Stop();
        // In a strip, all cards are about today, so the date is more useful than a title.
        var today = App.Current.Clock.LocalNow;
        if (_isInStrip) _title.SetText(Words.Format($"month_{today.Month:00}_day", today.Day));
        for (int i = 0; i < _rows.Length - 1; i++)
        {
            _rows[i].Node.Active = i < model.Goals.Count;
            if (i < model.Goals.Count) _rows[i].Show(model.Goals[i]);
        }
        _rows[^1].ShowSecretLevel(isOpen: model.IsCompletedGoals && !model.IsNeedAnimation);
    }

    /// <summary>Animates the new progress and, if all goals are reached, the opening of the lock.</summary>
    public void Animate(TodaysGoalsWidgetModel model, Action onOpen)
    {
        _animation = new Sequence(this);
        for (int i = 0; i < model.Goals.Count; i++)
            if (model.Goals[i].IsNeedAnimation) _rows[i].Animate(_animation, model.Goals[i]);
        if (!model.IsCompletedGoals) return;
        _rows[^1].Unlock(_animation, UnlockAt);
        _animation.Call(UnlockAt + UnlockSeconds, onOpen);
    }

    // If the title and the time are too long for a narrow card, hide the clock icon.
    protected override void OnLateUpdate()
    {
        if (Node.Width > 0) Time.Icon?.Active = _title.PreferredWidth + HeadGap + Time.FullWidth <= Node.Width - 2 * Edge;
    }

    private static TodaysGoalBehaviour[] PutGoals(Node parent, bool isLow, float height, TypeStyle words) =>
        [.. Enumerable.Range(0, TodaysGoalsTasks.PerDay + 1).Select(_ => TodaysGoalBehaviour.Put(parent, isLow, height, words))];
}
