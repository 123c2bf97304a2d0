namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of views: the component on the node of a window that its controller works with.</summary>
/// <remarks>A separate builder creates the content of the node and returns the view.</remarks>
public abstract class AbstractWindowView : WindowBase, IWindowView
{
    private Action? _finalizeCallback;

    public virtual QuorScreenOrientation Orientation { get; set; } = QuorScreenOrientation.Everything;

    public virtual void Init()
    {
        FindParts(fades: true);
        FindAnimations();
    }

    public virtual void Show(bool playAnimation, Action? onComplete) => Appear(playAnimation, null, onComplete);

    public virtual void Hide(bool playAnimation, Action? onComplete) => Disappear(playAnimation, onComplete);

    public virtual void Subscribe() => TakesInput = true;

    public virtual void Unsubscribe()
    {
        TakesInput = false;
        OnUnsubscribe();
    }

    public virtual void SetFinalizeCallback(Action callback) => _finalizeCallback = callback;

    public virtual void Unload()
    {
        WindowCleanup.RunSafely(this, OnUnload);
        Node.Destroy();
    }

    public virtual void OnOrientationChanged(QuorScreenOrientation orientation) => SafeArea?.OnRotate(orientation);

    /// <summary>Called when the window is covered or closed. The controller's button actions are removed automatically.</summary>
    protected virtual void OnUnsubscribe() { }

    protected virtual void OnUnload() { }

    /// <remarks>Overrides must call this base method.</remarks>
    protected override void OnDestroy() => _finalizeCallback?.Invoke();
}
