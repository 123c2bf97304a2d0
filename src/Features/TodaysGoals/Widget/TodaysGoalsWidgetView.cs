namespace Twinsight.TodaysGoals;

/// <summary>The large view of today's goals: a card with the goals, then one with the secret level, then a banner when it is won.</summary>
public sealed class TodaysGoalsWidgetView : Component, ITodaysGoalsView
{
    private const float ShowSeconds = 0.4f, ShowScale = 0.7f, FadeSeconds = 0.2f, BannerHeight = 148;

    private readonly Node _slot;
    private readonly Group _host, _root;
    private readonly GoalsPanel _goals;
    private readonly SecretLevelPanel _secretLevel, _completed;
    private Action? _pendingAnimation;
    private Tween? _fade;

    private TodaysGoalsWidgetView(Node slot, Group host, Group root, GoalsPanel goals, SecretLevelPanel secretLevel, SecretLevelPanel completed) =>
        (_slot, _host, _root, _goals, _secretLevel, _completed) = (slot, host, root, goals, secretLevel, completed);

    public SimpleButton? Button => _secretLevel.Button;

    public TimeSpan TimeLeft
    {
        set => _goals.Time.Text = _secretLevel.Time = Words.Format("um_tg_banner_timer", (int)value.TotalHours, value.Minutes);
    }

    public bool IsMoving => _slot.Active && (_pendingAnimation != null || _goals.IsMoving || _fade is { IsActive: true });

    /// <param name="place">A column, in which the card has the height that it needs, or a node of fixed size, which the card fills.</param>
    /// <param name="isCompact">Whether there is little room.</param>
    public static TodaysGoalsWidgetView Put(Node place, bool isCompact)
    {
        bool fills = place.Get<Arranger>() == null;
        var node = new Node("Todays goals", place);
        var root = new Node("Root", node);
        foreach (var part in (ReadOnlySpan<Node>)[node, root])
        {
            if (fills) part.Stretch();
            else part.Add(new Column { ExpandWidth = true });
        }
        var goals = GoalsPanel.Put(root, isCompact, fills);
        var secretLevel = SecretLevelPanel.Put(root, isCompact);
        // A level that is won needs only a low banner, which leaves more room for other elements.
        var completed = SecretLevelPanel.PutWon(root);
        if (fills)
            foreach (var panel in (ReadOnlySpan<Component>)[goals, secretLevel, completed]) panel.Node.Stretch();
        else
        {
            secretLevel.Node.Add(new LayoutItem { MinHeight = isCompact ? BannerHeight : GoalsPanel.FullHeight });
            completed.Node.Add(new LayoutItem { MinHeight = BannerHeight });
        }
        // If the view fills its parent, the whole parent is hidden with it.
        var view = node.Add(new TodaysGoalsWidgetView(fills ? place : node, node.Add(new Group()), root.Add(new Group()), goals, secretLevel, completed));
        view.ShowOnly(goals);
        return view;
    }

    public void Hide()
    {
        _pendingAnimation = null;
        _slot.Active = false;
    }

    public void SetGoalsState(TodaysGoalsWidgetModel model, bool animated, Action onOpen)
    {
        MakeVisible(animated);
        ShowOnly(_goals);
        _goals.Show(model);
        if (model.IsNeedAnimation) _pendingAnimation = () => _goals.Animate(model, onOpen);
    }

    public void SetSecretLevelState(int won, int count, bool isBegun, bool animated, bool afterGoals)
    {
        MakeVisible(animated);
        _secretLevel.SetTexts(won, count, isBegun);
        if (!afterGoals)
        {
            ShowOnly(_secretLevel);
            return;
        }
        _pendingAnimation = () => _fade = _goals.Node.GetOrAdd<Group>().AlphaTo(0, FadeSeconds).OnEnd(() =>
        {
            ShowOnly(_secretLevel);
            var group = _secretLevel.Node.GetOrAdd<Group>();
            group.Alpha = 0;
            _fade = group.AlphaTo(1, FadeSeconds);
        });
    }

    public void SetCompletedState(int won, int count, bool animated)
    {
        MakeVisible(animated);
        _completed.SetTexts(won, count, isBegun: false);
        ShowOnly(_completed);
    }

    /// <summary>Starts the animation when the surrounding window has faded in.</summary>
    protected override void OnUpdate()
    {
        if (_pendingAnimation is not { } next || _host.Alpha < 1) return;
        _pendingAnimation = null;
        next();
    }

    private void MakeVisible(bool animated)
    {
        _pendingAnimation = null;
        if (_slot.Active && _root.Alpha > 0) return;
        _slot.Active = true;
        App.Current.Tweens.Stop(_root);
        _root.Node.StopTweens();
        (_root.Alpha, _root.Node.Scale) = (1, Vector2.One);
        if (!animated) return;
        (_root.Alpha, _root.Node.Scale) = (0, new Vector2(ShowScale));
        _root.Node.ScaleTo(1, ShowSeconds).Ease(Easing.OutBack);
        _root.AlphaTo(1, ShowSeconds);
    }

    private void ShowOnly(Component shown)
    {
        foreach (var panel in (ReadOnlySpan<Component>)[_goals, _secretLevel, _completed])
        {
            var group = panel.Node.GetOrAdd<Group>();
            App.Current.Tweens.Stop(group);
            (panel.Node.Active, group.Alpha) = (panel == shown, 1);
        }
    }
}
