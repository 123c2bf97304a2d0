namespace Twinsight.TodaysGoals;

/// <summary>The card with the three goals and the locked secret level behind them.</summary>
internal sealed class GoalsPanel : Component
{
    private const float Edge = 16, Gap = 8, RowHeight = 50, HeadHeight = 26;
    private const double UnlockAt = 1.9, UnlockSeconds = 0.5;

    private readonly Text? _focus;
    private readonly TodaysGoalBehaviour[] _rows;
    private Sequence? _moves;

    private GoalsPanel(Chip? time, Text? focus, TodaysGoalBehaviour[] rows) => (Time, _focus, _rows) = (time, focus, rows);

    /// <summary>How high it is with rows of full size.</summary>
    public static float FullHeight => 2 * Edge + HeadHeight + (TodaysGoalsTasks.PerDay + 1) * (RowHeight + Gap);

    /// <summary>Not where it is one line.</summary>
    public Chip? Time { get; }

    public bool IsMoving => _moves is { IsActive: true };

    /// <param name="isCompact">Where there is little room; still less where the panel has to fill a place.</param>
    public static GoalsPanel Put(Node parent, bool isCompact, bool fills)
    {
        var card = Cards.Card(parent).Node;
        card.Add(new Column { Spacing = isCompact ? 6 : Gap, Padding = new Padding(Edge, isCompact ? 10 : Edge), ExpandWidth = true });
        var head = new Node("Head", card).AsRow(8);
        head.Add(new LayoutItem { MinHeight = HeadHeight, PreferredHeight = HeadHeight, Priority = 2 });
        var title = Labels.Lines(head, TypeStyle.H3, "um_tg_banner_title");
        title.Align = new TextAlign(TextAcross.Left, TextDown.Capline);
        title.Node.Add(new LayoutItem { FlexibleWidth = 1 });
        var time = Chip.Put(head, Words.Plain(""), "clock");
        return card.Add(new GoalsPanel(time, null, PutGoals(card, isCompact ? GoalForm.LowRow : GoalForm.Row, !isCompact ? RowHeight : fills ? 20 : 25)));
    }

    /// <summary>All goals in one line, which names the one that the player has just come closer to, or else the next one.</summary>
    public static GoalsPanel PutLine(Node parent)
    {
        var card = Cards.Card(parent).Node;
        card.Add(new LayoutItem { MinHeight = LowBanner.Height, PreferredHeight = LowBanner.Height });
        card.AsRow(6, 16);
        var words = new Node("Words", card);
        words.Add(new Column { Align = new Vector2(0, 0.5f) });
        words.Add(new LayoutItem { FlexibleWidth = 1 });
        Labels.Line(words, TypeStyle.Caption.In(Tone.Ink2), "um_tg_banner_title");
        var focus = Labels.Line(words, TypeStyle.Small.At(Measures.Of(16, phone: 14)).In(Tone.Ink), Words.Plain(""));
        focus.Align = new TextAlign(TextAcross.Left, TextDown.Capline);
        return card.Add(new GoalsPanel(null, focus, PutGoals(card, GoalForm.Sign, 28)));
    }

    /// <summary>Shows the goals as the player has seen them last.</summary>
    public void Show(TodaysGoalsWidgetModel model)
    {
        _moves?.Stop();
        for (int i = 0; i < _rows.Length - 1; i++)
        {
            _rows[i].Node.Active = i < model.Goals.Count;
            if (i < model.Goals.Count) _rows[i].Show(model.Goals[i]);
        }
        _rows[^1].ShowSecretLevel(isOpen: model.IsCompletedGoals && !model.IsNeedAnimation);
        _focus?.Say(
            (model.Goals.FirstOrDefault(static goal => goal.IsNeedAnimation) ?? model.Goals.FirstOrDefault(static goal => !goal.IsComplete))?.LocalizationKey
            ?? "um_tg_goal_secret_level");
    }

    /// <summary>Lets the player see what was done since, and at last the lock open.</summary>
    public void Animate(TodaysGoalsWidgetModel model, Action onOpen)
    {
        _moves = new Sequence(this);
        for (int i = 0; i < model.Goals.Count; i++)
            if (model.Goals[i].IsNeedAnimation) _rows[i].Animate(_moves, model.Goals[i]);
        if (!model.IsCompletedGoals) return;
        _rows[^1].Unlock(_moves, UnlockAt);
        _moves.Call(UnlockAt + UnlockSeconds, onOpen);
    }

    private static TodaysGoalBehaviour[] PutGoals(Node parent, GoalForm form, float height) =>
        [.. Enumerable.Range(0, TodaysGoalsTasks.PerDay + 1).Select(_ => TodaysGoalBehaviour.Put(parent, form, height))];
}
