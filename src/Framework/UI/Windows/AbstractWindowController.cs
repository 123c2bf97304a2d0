namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of windows with a separate controller and view. Use it if one controller has several views.</summary>
/// <remarks>
/// Override <see cref="Refresh"/> to fill the view. Override <see cref="OnSubscribe"/> to add actions to its controls
/// and to set the action for the back key. A window that is opened with a value implements <see cref="IOpen{V}"/>.
/// </remarks>
public abstract class AbstractWindowController<T> : IWindowController, ILifecycleWindow where T : AbstractWindowView
{
    // Both are set by Init, before any other method is called.
    protected T _view = null!;
    protected IWindowsManager _manager = null!;
    protected ILocalizationListener? _localization;

    private readonly WindowLifecycle _lifecycle;

    protected AbstractWindowController() => _lifecycle = new WindowLifecycle(this);

    public abstract string? ScreenId { get; }

    /// <summary>The class of the view. Override it if several windows share a base class.</summary>
    public virtual Type ViewType => typeof(T);

    public QuorUiMultiTouch MultiTouch => _view.MultiTouch;

    public bool IsStatusBar => _view is { IsStatusBar: true };

    public StatusBarStyle StatusBar => _view.StatusBar;

    public bool IsSubscribed => _lifecycle.IsSubscribed;

    public bool IsShown => _lifecycle.IsShown;

    public bool IsOneOff => _view.IsOneOff;

    public SafeAreaBase? SafeArea => _view.SafeArea;

    public IWindowTransition? DefaultOpenTransaction { get; set; }

    public IWindowTransition? DefaultCloseTransaction { get; set; }

    /// <summary>The orientations that the view supports.</summary>
    public QuorScreenOrientation Orientation => _view.Orientation;

    /// <summary>The orientation of the current layout.</summary>
    public QuorScreenOrientation ActualWindowOrientation => _lifecycle.Orientation;

    public void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization)
    {
        (_manager, _localization) = (manager, localization);
        _lifecycle.Initialize(manager, localization);
        Take(view as T
            ?? throw new ArgumentException($"{GetType().Name} needs a view of {typeof(T).Name}, not {view?.GetType().Name ?? "none"}.", nameof(view)));
        OnInit();
    }

    public Node? GetView() => _view?.Node;

    public void Subscribe() => _lifecycle.Subscribe();

    public void Unsubscribe() => _lifecycle.Unsubscribe();

    public void Show(bool playAnimation, Action? onComplete) => _lifecycle.Show(playAnimation, onComplete);

    public void Hide(bool beforePopup, bool playAnimation, Action? onComplete) => _lifecycle.Hide(beforePopup, playAnimation, onComplete);

    public void Unload() => _lifecycle.Unload();

    /// <summary>Called when the window is about to become visible.</summary>
    protected virtual void Fill() { }

    /// <summary>Called after <see cref="Fill"/>, and when a popup over the window was closed. Override it to show the current data.</summary>
    protected virtual void Refresh() { }

    /// <summary>Called when the window has been shown, even if it was already visible.</summary>
    protected virtual void AfterShow() { }

    /// <summary>Called when the window has been hidden, or is about to be covered by a popup.</summary>
    protected virtual void AfterHide() { }

    protected virtual void OnUnload() { }

    /// <summary>Mirrors the window for right-to-left languages.</summary>
    protected virtual void ApplyLocalization(string languageCode)
    {
        _lifecycle.Mirror(_view.Node);
        OnLanguageChanged(languageCode);
    }

    /// <summary>Called when the window is on top and receives input from now on.</summary>
    protected abstract void OnSubscribe();

    /// <summary>Called once after the window was created. Override it to look up services.</summary>
    protected virtual void OnInit() { }

    /// <summary>Called when the window is covered or closed. Button actions are removed automatically.</summary>
    protected virtual void OnUnsubscribe() { }

    protected virtual void OnLanguageChanged(string langCode) { }

    /// <summary>Shows the view. An override that does not call this must call <paramref name="onComplete"/> itself.</summary>
    protected virtual void OnShow(bool playAnimation, Action? onComplete) => _view.Show(playAnimation, onComplete);

    protected virtual void OnOrientationChanged(QuorScreenOrientation orientation) { }

    /// <summary>Called when the view is replaced by the one for another orientation.</summary>
    protected virtual void OnViewChange(T oldView, T newView) { }

    /// <summary>Hides the view. An override that does not call this must call <paramref name="onComplete"/> itself.</summary>
    protected virtual void OnHide(bool playAnimation, Action? onComplete) => _view.Hide(playAnimation, onComplete);

    /// <summary>Called when the view has been destroyed.</summary>
    protected virtual void OnFinalize() { }

    void ILifecycleWindow.BeginInput()
    {
        OnSubscribe();
        _view.Subscribe();
    }

    void ILifecycleWindow.EndInput()
    {
        WindowCleanup.RunSafely(this, _view.Unsubscribe);
        WindowCleanup.RunSafely(this, OnUnsubscribe);
    }

    void ILifecycleWindow.Appear(bool playAnimation, Action? onComplete)
    {
        _lifecycle.ApplyLanguage();
        OnShow(playAnimation, () =>
        {
            AfterShow();
            onComplete?.Invoke();
        });
    }

    void ILifecycleWindow.Disappear(bool playAnimation, Action onComplete) =>
        WindowCleanup.Hide(this, end => OnHide(playAnimation, end), () => _view.SetVisible(false), onComplete);

    void ILifecycleWindow.ApplyOrientation(QuorScreenOrientation orientation)
    {
        OnOrientationChanged(orientation);
        if (_manager.GetView(ViewType) is T view && view != _view) ChangeView(view);
        _view.OnOrientationChanged(orientation);
    }

    bool ILifecycleWindow.SkipAnimation() => _view.SkipAnimation();

    void ILifecycleWindow.Fill() => Fill();

    void ILifecycleWindow.Refresh() => Refresh();

    void ILifecycleWindow.AfterShow() => AfterShow();

    void ILifecycleWindow.AfterHide() => AfterHide();

    void ILifecycleWindow.ApplyLocalization(string languageCode) => ApplyLocalization(languageCode);

    void ILifecycleWindow.OnUnload() => OnUnload();

    void ILifecycleWindow.Destroy() => _view.Unload();

    private void Take(T view)
    {
        _view = view;
        view.SetFinalizeCallback(() =>
        {
            // The hidden view for the other orientation can be destroyed separately.
            if (view != _view) return;
            _lifecycle.End();
            OnFinalize();
        });
    }

    private void ChangeView(T view)
    {
        OnViewChange(_view, view);
        // End a running animation first, because its end may give the window the input.
        _view.SkipAnimation();
        bool wasSubscribed = IsSubscribed;
        Unsubscribe();
        Hide(beforePopup: false, playAnimation: false, null);
        int index = _view.Node.Index;
        Take(view);
        Show(playAnimation: false, null);
        _view.Node.Index = index;
        if (wasSubscribed) Subscribe();
    }
}
