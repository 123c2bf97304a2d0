namespace Twinsight.TodaysGoals;

/// <summary>What a player sees of today's goals: a card with them, then one with the secret level, then one that says it is won.</summary>
public sealed class TodaysGoalsWidgetView : Component
{
    private const float ShowSeconds = 0.4f, ShowScale = 0.7f, FadeSeconds = 0.2f, BannerHeight = 148;

    private readonly Node _slot;
    private readonly Group _host, _root;
    private readonly GoalsPanel _goals;
    private readonly SecretLevelPanel _opened, _secretLevel, _completed;
    private Action? _next;
    private Tween? _change;

    /// <param name="opened">Takes the place of the goals when the player has just reached them all; later there is <paramref name="secretLevel"/>.</param>
    private TodaysGoalsWidgetView(
        Node slot, Group host, Group root, GoalsPanel goals, SecretLevelPanel opened, SecretLevelPanel secretLevel, SecretLevelPanel completed) =>
        (_slot, _host, _root, _goals, _opened, _secretLevel, _completed) = (slot, host, root, goals, opened, secretLevel, completed);

    /// <summary>Those that start the secret level; no more than one is to be seen.</summary>
    public IEnumerable<SimpleButton> PlayButtons => new[] { _opened.Button, _secretLevel.Button }.OfType<SimpleButton>().Distinct();

    public TimeSpan TimeLeft
    {
        set
        {
            var words = Words.With("um_tg_banner_timer", (int)value.TotalHours, value.Minutes);
            _goals.Time?.Text = words;
            _opened.Time = _secretLevel.Time = words;
        }
    }

    /// <summary>Whether the player has yet to see all that is new.</summary>
    public bool IsMoving => _slot.Active && (_next != null || _goals.IsMoving || _change is { IsActive: true });

    /// <param name="place">A column, in which the card is as high as it needs to be, or a place of fixed size, which it fills.</param>
    /// <param name="isCompact">Where there is little room.</param>
    public static TodaysGoalsWidgetView Put(Node place, bool isCompact)
    {
        bool fills = place.Get<Arranger>() == null;
        var (node, root) = PutRoot(place, fills);
        var goals = GoalsPanel.Put(root, isCompact, fills);
        var secretLevel = SecretLevelPanel.Put(root, isCompact, isWon: false);
        // Where all stands in one column, what is done makes room for what is to be done.
        bool isLow = isCompact || !ScreenUtils.IsLandscape;
        var completed = SecretLevelPanel.Put(root, isLow, isWon: true);
        if (fills)
            foreach (var panel in (ReadOnlySpan<Component>)[goals, secretLevel, completed]) panel.Node.Stretch();
        else
        {
            secretLevel.Node.Add(new LayoutItem { MinHeight = isCompact ? BannerHeight : GoalsPanel.FullHeight });
            completed.Node.Add(new LayoutItem { MinHeight = isLow ? BannerHeight : GoalsPanel.FullHeight });
        }
        return Finish(place, node, root, goals, secretLevel, secretLevel, completed);
    }

    /// <summary>
    /// Puts it among the cards after a won level. Only what is new may be large there, and where
    /// all cards stand in one column with the picture, each has one line.
    /// </summary>
    public static TodaysGoalsWidgetView PutAfterWin(Node column)
    {
        var (node, root) = PutRoot(column, fills: false);
        bool isLine = Measures.IsPhone || !ScreenUtils.IsLandscape;
        var goals = isLine ? GoalsPanel.PutLine(root) : GoalsPanel.Put(root, isCompact: false, fills: false);
        var secretLevel = SecretLevelPanel.PutLine(root, isWon: false);
        var opened = secretLevel;
        if (!isLine)
        {
            opened = SecretLevelPanel.Put(root, isCompact: false, isWon: false);
            opened.Node.Add(new LayoutItem { MinHeight = GoalsPanel.FullHeight });
        }
        return Finish(column, node, root, goals, opened, secretLevel, SecretLevelPanel.PutLine(root, isWon: true));
    }

    public void Hide()
    {
        _next = null;
        _slot.Active = false;
    }

    /// <summary>Shows the goals, and lets the player see what is new in them as soon as whoever hosts this has faded it in.</summary>
    /// <param name="onOpen">Called when that has opened the secret level.</param>
    public void ShowGoals(TodaysGoalsWidgetModel model, bool animated, Action onOpen)
    {
        Appear(animated);
        ShowOnly(_goals);
        _goals.Show(model);
        if (model.IsNeedAnimation) _next = () => _goals.Animate(model, onOpen);
    }

    /// <summary>Shows the way to the secret level.</summary>
    /// <param name="afterGoals">Whether the goals are there still, and fade first.</param>
    /// <inheritdoc cref="SecretLevelPanel.Say"/>
    public void ShowSecretLevel(int won, int count, bool isBegun, bool animated, bool afterGoals)
    {
        Appear(animated);
        _opened.Say(won, count, isBegun);
        _secretLevel.Say(won, count, isBegun);
        if (!afterGoals)
        {
            ShowOnly(_secretLevel);
            return;
        }
        _next = () => _change = _goals.Node.Need<Group>().AlphaTo(0, FadeSeconds).OnEnd(() =>
        {
            ShowOnly(_opened);
            var group = _opened.Node.Need<Group>();
            group.Alpha = 0;
            _change = group.AlphaTo(1, FadeSeconds);
        });
    }

    /// <inheritdoc cref="SecretLevelPanel.Say"/>
    public void ShowCompleted(int won, int count, bool animated)
    {
        Appear(animated);
        _completed.Say(won, count, isBegun: false);
        ShowOnly(_completed);
    }

    /// <summary>Nothing moves before whoever hosts this has faded it in.</summary>
    protected override void OnUpdate()
    {
        if (_next is not { } next || _host.Alpha < 1) return;
        _next = null;
        next();
    }

    private static (Node Node, Node Root) PutRoot(Node place, bool fills)
    {
        var node = new Node("Todays goals", place);
        var root = new Node("Root", node);
        foreach (var part in (ReadOnlySpan<Node>)[node, root])
        {
            if (fills) part.Stretch();
            else part.Add(new Column { ExpandWidth = true });
        }
        return (node, root);
    }

    private static TodaysGoalsWidgetView Finish(
        Node place, Node node, Node root, GoalsPanel goals, SecretLevelPanel opened, SecretLevelPanel secretLevel, SecretLevelPanel completed)
    {
        // What fills a place of its own frees all of it.
        var slot = place.Get<Arranger>() == null ? place : node;
        var view = node.Add(new TodaysGoalsWidgetView(slot, node.Add(new Group()), root.Add(new Group()), goals, opened, secretLevel, completed));
        view.ShowOnly(goals);
        return view;
    }

    private void Appear(bool animated)
    {
        _next = null;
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
        foreach (var panel in (ReadOnlySpan<Component>)[_goals, _opened, _secretLevel, _completed])
        {
            var group = panel.Node.Need<Group>();
            App.Current.Tweens.Stop(group);
            (panel.Node.Active, group.Alpha) = (panel == shown, 1);
        }
    }
}
