namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of most windows. Controller and view are the same component.</summary>
/// <remarks>
/// Override <see cref="Refresh"/> to show the data. Override <see cref="OnSubscribe"/> to add actions to the controls
/// and to set the action for the back key. A window that is opened with a value implements <see cref="IOpen{V}"/>.
/// </remarks>
public abstract class AbstractWindowViewController : WindowBase, IWindowViewController, ILifecycleWindow
{
    // Set by Init, before any other method is called.
    protected IWindowsManager _manager = null!;
    protected ILocalizationListener? _localization;

    private readonly WindowLifecycle _lifecycle;

    protected AbstractWindowViewController() => _lifecycle = new WindowLifecycle(this);

    public virtual bool IsSubscribed => _lifecycle.IsSubscribed;

    public virtual bool IsShown => _lifecycle.IsShown;

    public virtual IWindowTransition? DefaultOpenTransaction { get; set; }

    public virtual IWindowTransition? DefaultCloseTransaction { get; set; }

    public virtual Type ViewType => GetType();

    public abstract string? ScreenId { get; }

    /// <summary>The orientation of the current layout.</summary>
    public QuorScreenOrientation ActualWindowOrientation => _lifecycle.Orientation;

    public virtual void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization)
    {
        (_manager, _localization) = (manager, localization);
        _lifecycle.Initialize(manager, localization);
        FindParts(fades: false);
        InitShowHideAnimations();
        OnInit();
    }

    public virtual Node? GetView() => Node;

    public virtual void Subscribe() => _lifecycle.Subscribe();

    public virtual void Unsubscribe() => _lifecycle.Unsubscribe();

    public virtual void Show(bool playAnimation, Action? onComplete) => _lifecycle.Show(playAnimation, onComplete);

    public virtual void Hide(bool beforePopup, bool playAnimation, Action? onComplete) => _lifecycle.Hide(beforePopup, playAnimation, onComplete);

    public virtual void Unload() => _lifecycle.Unload();

    protected virtual void InitShowHideAnimations() => FindAnimations();

    /// <summary>Called once after the window was created. Override it to look up services.</summary>
    protected virtual void OnInit() { }

    /// <summary>Mirrors the window for right-to-left languages.</summary>
    protected virtual void ApplyLocalization(string languageCode) => _lifecycle.Mirror(Node);

    /// <summary>Called when the window is about to become visible.</summary>
    protected virtual void Fill() { }

    /// <summary>Called after <see cref="Fill"/>, and when a popup over the window was closed. Override it to show the current data.</summary>
    protected virtual void Refresh() { }

    /// <summary>Called when the window is visible, even if it was already visible before.</summary>
    protected virtual void AfterShow() { }

    protected virtual void OnOrientationChanged(QuorScreenOrientation orientation) => SafeArea?.OnRotate(orientation);

    /// <summary>Called when the window has been hidden, or is about to be covered by a popup.</summary>
    protected virtual void AfterHide() { }

    protected virtual void OnUnload() { }

    /// <summary>Called when the window is on top and receives input from now on.</summary>
    protected virtual void OnSubscribe() { }

    /// <summary>Called when the window is covered or closed. Button actions are removed automatically.</summary>
    protected virtual void OnUnsubscribe() { }

    /// <remarks>Overrides must call this base method.</remarks>
    protected override void OnDestroy() => _lifecycle.End();

    void ILifecycleWindow.BeginInput()
    {
        TakesInput = true;
        OnSubscribe();
    }

    void ILifecycleWindow.EndInput()
    {
        TakesInput = false;
        WindowCleanup.RunSafely(this, OnUnsubscribe);
    }

    void ILifecycleWindow.Appear(bool playAnimation, Action? onComplete) => Appear(playAnimation, onVisible: () =>
    {
        _lifecycle.ApplyLanguage();
        AfterShow();
    }, onComplete);

    void ILifecycleWindow.Disappear(bool playAnimation, Action onComplete) => Disappear(playAnimation, onComplete);

    bool ILifecycleWindow.SkipAnimation() => SkipAnimation();

    void ILifecycleWindow.Fill() => Fill();

    void ILifecycleWindow.Refresh() => Refresh();

    void ILifecycleWindow.AfterShow() => AfterShow();

    void ILifecycleWindow.AfterHide() => AfterHide();

    void ILifecycleWindow.ApplyLocalization(string languageCode) => ApplyLocalization(languageCode);

    void ILifecycleWindow.ApplyOrientation(QuorScreenOrientation orientation) => OnOrientationChanged(orientation);

    void ILifecycleWindow.OnUnload() => OnUnload();

    void ILifecycleWindow.Destroy() => Node.Destroy();
}
