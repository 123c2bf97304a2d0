namespace Twinsight.Game;

/// <summary>The base view of the windows after a win: the page with its picture, the features' tiles, and confetti.</summary>
public abstract class WinWindowViewBase : AbstractWindowView
{
    private const float FadeSeconds = 0.2f;

    private readonly ScreenCover _cover;
    private readonly WinAnimationSpeed _animationSpeed;
    private readonly List<(WidgetsAnimationSequenceResolver.WidgetType Type, AbstractWidgetController Widget, Action OnShow)> _widgets = [];

    /// <param name="light">The background colours of an event in the light theme; null for the usual ones.</param>
    protected WinWindowViewBase(Node window, WinFeatures features, BackgroundColors? light = null)
    {
        var background = window.Add(new ScreenBackground { Light = light, ContentWidth = Measures.ResultColumnWidth });
        var safe = new Node("Safe", window).Stretch();
        safe.Add(new SafeAreaContent());
        Page = WinPage.Put(safe, background);
        ComboWinProgressbarView = ComboWinProgressbarView.Put(Page.Bar);
        if (features.Tournament is { } tournament) AddWidget(WidgetsAnimationSequenceResolver.WidgetType.Slots, tournament.PutWidget(Page.Tiles));
        if (features.Goals is { } goals) AddWidget(WidgetsAnimationSequenceResolver.WidgetType.TodaysGoals, goals.PutWidget(Page.Tiles));
        WinProgress = WinProgressView.Put(Page.Tiles);
        _cover = ScreenCover.Put(window);
        Page.AutoScroll.SubscribeTo(WinProgress);
        _animationSpeed = window.Add(new WinAnimationSpeed());
        // A full bar opens a popup before the buttons appear.
        WinProgress.ProgressCompleted += _animationSpeed.End;
    }

    public WinPage Page { get; }

    public WinProgressView WinProgress { get; }

    public ComboWinProgressbarView ComboWinProgressbarView { get; }

    /// <summary>Whether the result of the win is still being animated.</summary>
    protected virtual bool IsMoving => ComboWinProgressbarView.IsMoving || _widgets.Exists(static w => w.Widget.IsMoving);

    public override void Init()
    {
        base.Init();
        WidgetsAnimationSequenceResolver.IsAllInView = !Page.IsTooLow;
        foreach (var (_, widget, _) in _widgets) widget.Init();
        PlanWidgets();
    }

    /// <summary>Removes the features' tiles after a tutorial level, because a new player doesn't know the features yet.</summary>
    public void SetGameModeType(GameModeType mode)
    {
        if (!GameMode.Of(mode).IsTutorial) return;
        foreach (var (_, widget, _) in _widgets) widget.Node.Active = false;
        _widgets.Clear();
        PlanWidgets();
    }

    public void SetTitle(Words title) => Page.Title.SetText(title);

    public void SetComboProgressActive(bool isActive) => ComboWinProgressbarView.Node.Active = isActive;

    public void SetProgressBar(bool isActive) => WinProgress.Node.Active = isActive;

    /// <summary>Sets which buttons of the window are visible.</summary>
    public abstract void SetButtons(bool isActiveLevelButton, bool isActiveMenuButton);

    public void RunWinAnimation()
    {
        SoundsManager.PlaySound(SoundType.WinScreen);
        Page.Celebrate();
    }

    /// <summary>Calls an action when the result of the win is no longer being animated.</summary>
    public void CallWhenStill(Action next)
    {
        if (IsMoving) Run(Waiting());
        else next();

        IEnumerator<Wait> Waiting()
        {
            yield return Wait.Until(() => !IsMoving);
            next();
        }
    }

    /// <summary>Covers the window before it is left.</summary>
    public void Fade(Action onComplete)
    {
        _animationSpeed.Stop();
        _cover.HideWindow(FadeSeconds, onComplete);
    }

    /// <inheritdoc cref="WinPage.FlyPrintAway"/>
    public void FlyPrintAway(string level, SKRect? square, Action<FlyingPrint?> then, Func<bool>? canRise)
    {
        _animationSpeed.Stop();
        Page.FlyPrintAway(level, square, then, canRise);
    }

    public override void Subscribe()
    {
        base.Subscribe();
        // The window may still be covered after an attempt to start a level has failed.
        _cover.Remove();
        Page.RestorePrint();
        foreach (var (_, widget, _) in _widgets) widget.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        foreach (var (_, widget, _) in _widgets) widget.Unsubscribe();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        Page.PlayArrival();
        _animationSpeed.StartAtPreviousSpeed();
        foreach (var (_, widget, onShow) in _widgets)
        {
            widget.OnShow += onShow;
            widget.Group.Alpha = 0;
            widget.Show();
        }
    }

    protected override void HideLogic(Action? onComplete)
    {
        foreach (var (_, widget, onShow) in _widgets)
        {
            App.Current.Tweens.Stop(widget.Group);
            widget.Hide();
            widget.OnShow -= onShow;
        }
        base.HideLogic(onComplete);
    }

    /// <summary>
    /// Fades in buttons, or hides all and keeps their space empty. The tiles only take input together with the buttons. The back key presses the last button.
    /// </summary>
    protected void ShowButtons(params (Node Button, bool IsActive)[] buttons)
    {
        var group = Page.Buttons.GetOrAdd<Group>();
        bool isOffered = Array.Exists(buttons, static b => b.IsActive);
        App.Current.Tweens.Stop(group);
        group.Alpha = 0;
        group.CatchesInput = group.Interactable = isOffered;
        foreach (var (_, widget, _) in _widgets) widget.Group.CatchesInput = isOffered;
        var last = isOffered ? Array.FindLast(buttons, static b => b.IsActive) : buttons[^1];
        foreach (var (button, _) in buttons) button.GetOrAdd<Button>().IsCancel = button == last.Button;
        if (!isOffered) return;
        foreach (var (button, isActive) in buttons) button.Active = isActive;
        _animationSpeed.End();
        WidgetsAnimationSequenceResolver.PauseUntilArrival(
            group.AlphaTo(1, WidgetsAnimationSequenceResolver.FadeInSeconds).After(WidgetsAnimationSequenceResolver.StepSeconds * 4));
    }

    private void AddWidget(WidgetsAnimationSequenceResolver.WidgetType type, AbstractWidgetController widget) => _widgets.Add((type, widget, () =>
    {
        var (duration, delay) = WidgetsAnimationSequenceResolver.GetAnimationConfig(type);
        WidgetsAnimationSequenceResolver.PauseUntilArrival(widget.Group.AlphaTo(1, duration).After(delay));
    }));

    /// <summary>Sets which tiles will be shown, so that there is no pause for missing ones.</summary>
    private void PlanWidgets()
    {
        WidgetsAnimationSequenceResolver.SetSlotsWidgetState(WillShow(WidgetsAnimationSequenceResolver.WidgetType.Slots));
        WidgetsAnimationSequenceResolver.SetGoalsWidgetState(WillShow(WidgetsAnimationSequenceResolver.WidgetType.TodaysGoals));
    }

    private bool WillShow(WidgetsAnimationSequenceResolver.WidgetType type) => _widgets.Exists(w => w.Type == type && w.Widget.GetWidgetStateOnShow());
}
