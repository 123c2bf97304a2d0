namespace Twinsight.Framework.UI.Windows;

/// <summary>
/// What a player sees of a window, and how it appears and disappears: the common part of <see cref="AbstractWindowView"/>
/// and <see cref="AbstractWindowViewController"/>.
/// </summary>
public abstract class WindowSurface : FocusPlace
{
    private readonly RunningAnimation _animation = new();
    private Group? _canvasGroup;
    private InputGate? _raycaster;

    public virtual QuorUiMultiTouch MultiTouch { get; init; }

    public virtual bool IsStatusBar { get; init; }

    public virtual StatusBarStyle StatusBar { get; init; }

    public virtual bool IsOneOff { get; init; }

    public virtual SafeAreaBase? SafeArea { get; init; }

    /// <summary>Whether a player comes back to it from everywhere: his keys then go on where they were, and not at its beginning.</summary>
    public virtual bool IsHome => false;

    protected IShowAnimation? ShowAnimation { get; set; }

    protected IHideAnimation? HideAnimation { get; set; }

    /// <summary>Makes the window visible, in front of its neighbours.</summary>
    protected virtual void ShowLogic(Action? onComplete)
    {
        SetVisible(true);
        Node.ToFront();
        onComplete?.Invoke();
    }

    protected virtual void HideLogic(Action? onComplete)
    {
        SetVisible(false);
        onComplete?.Invoke();
    }

    /// <summary>Whether pointers and keys reach it.</summary>
    private protected bool TakesInput
    {
        set
        {
            if (_raycaster != null) _raycaster.Enabled = value;
            TakesKeys = value;
        }
    }

    /// <param name="fades">Whether a group on the node hides the window, which then stays at work while nobody sees it.</param>
    private protected void FindParts(bool fades)
    {
        _raycaster = Node.Get<InputGate>();
        if (fades) _canvasGroup = Node.Get<Group>();
    }

    private protected void FindAnimations()
    {
        // A view that moves by itself comes before the animations beside it, which it may use for that.
        ShowAnimation = this as IShowAnimation ?? Node.Get<IShowAnimation>();
        HideAnimation = this as IHideAnimation ?? Node.Get<IHideAnimation>();
    }

    /// <param name="onVisible">Called when something of it is to be seen.</param>
    /// <param name="onComplete">Called when it stands there.</param>
    private protected void Appear(bool playAnimation, Action? onVisible, Action? onComplete)
    {
        Finish();
        if (SafeArea is { IsApplied: false } safeArea) safeArea.Apply();
        if (playAnimation && ShowAnimation != null) _animation.Play(ShowAnimation.PlayShow, () => ShowLogic(onVisible), onComplete);
        else ShowLogic(onVisible + onComplete);
    }

    private protected void Disappear(bool playAnimation, Action? onComplete)
    {
        Finish();
        if (playAnimation && HideAnimation != null) _animation.Play(HideAnimation.PlayHide, () => DisappearNow(null), onComplete);
        else DisappearNow(onComplete);
    }

    /// <summary>Ends a running animation at once; false when there is none.</summary>
    internal bool Finish() => _animation.End();

    internal void SetVisible(bool visible)
    {
        if (_canvasGroup == null)
        {
            Node.Active = visible;
            return;
        }
        _canvasGroup.Alpha = visible ? 1 : 0;
        _canvasGroup.Interactable = _canvasGroup.CatchesInput = visible;
    }

    private void DisappearNow(Action? onComplete) => Farewell.Hide(this, HideLogic, () => SetVisible(false), onComplete);
}
