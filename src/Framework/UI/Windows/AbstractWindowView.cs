namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of every view: the component on a window's node that its controller talks to.</summary>
/// <remarks>A builder beside the view class makes the node's content and returns the view with its parts.</remarks>
public abstract class AbstractWindowView : WindowSurface, IWindowView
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
        Farewell.Do(this, OnUnload);
        Node.Destroy();
    }

    public virtual void OnOrientationChanged(QuorScreenOrientation orientation) => SafeArea?.OnRotate(orientation);

    /// <summary>The window is covered or closes. Buttons let go of the controller by themselves.</summary>
    protected virtual void OnUnsubscribe() { }

    protected virtual void OnUnload() { }

    /// <remarks>A subclass that cleans up calls this too.</remarks>
    protected override void OnDestroy() => _finalizeCallback?.Invoke();
}
