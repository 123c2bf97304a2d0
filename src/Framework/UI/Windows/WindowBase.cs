namespace Twinsight.Framework.UI.Windows;

/// <summary>
/// The visible part of a window and its show and hide animations. The common base of
/// <see cref="AbstractWindowView"/> and <see cref="AbstractWindowViewController"/>.
/// </summary>
public abstract class WindowBase : FocusScope
{
    private readonly RunningAnimation _animation = new();
    private Group? _canvasGroup;
    private InputGate? _raycaster;

    public virtual QuorUiMultiTouch MultiTouch { get; init; }

    public virtual bool IsStatusBar { get; init; }

    public virtual StatusBarStyle StatusBar { get; init; }

    public virtual bool IsOneOff { get; init; }

    public virtual SafeAreaBase? SafeArea { get; init; }

    /// <summary>Whether this is a main screen that players often return to. It keeps its keyboard focus when it is opened again.</summary>
    public virtual bool IsHome => false;

    protected IShowAnimation? ShowAnimation { get; set; }

    protected IHideAnimation? HideAnimation { get; set; }

    /// <summary>Makes the window visible and moves it to the front.</summary>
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

    /// <summary>Whether the window receives clicks and keys.</summary>
    private protected bool TakesInput
    {
        set
        {
            if (_raycaster != null) _raycaster.Enabled = value;
            CanTakeFocus = value;
        }
    }

    /// <param name="fades">Whether to hide the window by making it transparent, if it has a group. It then stays active while it is hidden.</param>
    private protected void FindParts(bool fades)
    {
        _raycaster = Node.Get<InputGate>();
        if (fades) _canvasGroup = Node.Get<Group>();
    }

    private protected void FindAnimations()
    {
        // If the view implements an animation itself, it has priority over the components beside it, which it may use.
        ShowAnimation = this as IShowAnimation ?? Node.Get<IShowAnimation>();
        HideAnimation = this as IHideAnimation ?? Node.Get<IHideAnimation>();
    }

    /// <param name="onVisible">Called when the window becomes visible.</param>
    /// <param name="onComplete">Called when the window has been shown.</param>
    private protected void Appear(bool playAnimation, Action? onVisible, Action? onComplete)
    {
        SkipAnimation();
        if (SafeArea is { IsApplied: false } safeArea) safeArea.Apply();
        if (playAnimation && ShowAnimation != null) _animation.Play(ShowAnimation.PlayShow, () => ShowLogic(onVisible), onComplete);
        else ShowLogic(onVisible + onComplete);
    }

    private protected void Disappear(bool playAnimation, Action? onComplete)
    {
        SkipAnimation();
        if (playAnimation && HideAnimation != null) _animation.Play(HideAnimation.PlayHide, () => DisappearNow(null), onComplete);
        else DisappearNow(onComplete);
    }

    /// <summary>Jumps to the end of a running animation. Returns false if none is running.</summary>
    internal bool SkipAnimation() => _animation.End();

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

    private void DisappearNow(Action? onComplete) => WindowCleanup.Hide(this, HideLogic, () => SetVisible(false), onComplete);
}
