namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of every view: the component on a window's node that its controller talks to.</summary>
/// <remarks>A builder beside the view class makes the node's content and returns the view with its parts.</remarks>
public abstract class AbstractWindowView : Component, IWindowView
{
    private readonly RunningAnimation _animation = new();
    private Group? _canvasGroup;
    private InputGate? _raycaster;
    private Action? _finalizeCallback;

    public virtual QuorUiMultiTouch MultiTouch { get; init; }

    public virtual bool IsStatusBar { get; init; }

    public virtual StatusBarStyle StatusBar { get; init; }

    public virtual bool IsOneOff { get; init; }

    public virtual SafeAreaBase? SafeArea { get; init; }

    public virtual QuorScreenOrientation Orientation { get; set; } = QuorScreenOrientation.Everything;

    protected IShowAnimation? ShowAnimation { get; private set; }

    protected IHideAnimation? HideAnimation { get; private set; }

    public virtual void Init()
    {
        _canvasGroup = Node.Get<Group>();
        // A view that moves by itself comes before the animations beside it, which it may use for that.
        ShowAnimation = this as IShowAnimation ?? Node.Get<IShowAnimation>();
        HideAnimation = this as IHideAnimation ?? Node.Get<IHideAnimation>();
        _raycaster = Node.Get<InputGate>();
    }

    public virtual void Show(bool playAnimation, Action? onComplete)
    {
        Finish();
        if (SafeArea is { IsApplied: false } safeArea) safeArea.Apply();
        if (playAnimation && ShowAnimation != null) _animation.Play(ShowAnimation.PlayShow, () => ShowLogic(null), onComplete);
        else ShowLogic(onComplete);
    }

    public virtual void Hide(bool playAnimation, Action? onComplete)
    {
        Finish();
        if (playAnimation && HideAnimation != null) _animation.Play(HideAnimation.PlayHide, () => Disappear(null), onComplete);
        else Disappear(onComplete);
    }

    public virtual void Subscribe()
    {
        if (_raycaster != null) _raycaster.Enabled = true;
    }

    public virtual void Unsubscribe()
    {
        if (_raycaster != null) _raycaster.Enabled = false;
        OnUnsubscribe();
    }

    public virtual void SetFinalizeCallback(Action callback) => _finalizeCallback = callback;

    public virtual void Unload()
    {
        Farewell.Do(this, OnUnload);
        Node.Destroy();
    }

    public virtual void OnOrientationChanged(QuorScreenOrientation orientation) => SafeArea?.OnRotate(orientation);

    /// <summary>Takes off what the controller has put on the view's controls.</summary>
    protected abstract void OnUnsubscribe();

    protected virtual void OnUnload() { }

    /// <remarks>A subclass that cleans up calls this too.</remarks>
    protected override void OnDestroy() => _finalizeCallback?.Invoke();

    /// <summary>Makes the view visible, in front of its neighbours.</summary>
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

    private void Disappear(Action? onComplete) => Farewell.Hide(this, HideLogic, () => SetVisible(false), onComplete);

    /// <summary>Ends a running animation at once; false when there is none.</summary>
    internal bool Finish() => _animation.End();

    /// <summary>A view with a group stays at work while nobody sees it; any other one is switched off.</summary>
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
}
