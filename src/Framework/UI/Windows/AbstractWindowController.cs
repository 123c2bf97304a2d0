namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of windows whose controller is an object of its own beside its view: for one controller with several views.</summary>
/// <remarks>
/// A window fills its view in <see cref="Refresh"/> and attaches itself to the view's controls in <see cref="OnSubscribe"/>,
/// where it also sets the manager's back key. One that is opened with a value implements <see cref="IOpen{V}"/>.
/// </remarks>
public abstract class AbstractWindowController<T> : IWindowController, ILivingWindow where T : AbstractWindowView
{
    // Both are set by Init, before anything else can call the window.
    protected T _view = null!;
    protected IWindowsManager _manager = null!;
    protected ILocalizationListener? _localization;

    private readonly WindowLife _life;

    protected AbstractWindowController() => _life = new WindowLife(this);

    public abstract string? ScreenId { get; }

    /// <summary>The class of the view; a window that shares a base class with others names its own here.</summary>
    public virtual Type ViewType => typeof(T);

    public QuorUiMultiTouch MultiTouch => _view.MultiTouch;

    public bool IsStatusBar => _view is { IsStatusBar: true };

    public StatusBarStyle StatusBar => _view.StatusBar;

    public bool IsSubscribed => _life.IsSubscribed;

    public bool IsShown => _life.IsShown;

    public bool IsOneOff => _view.IsOneOff;

    public SafeAreaBase? SafeArea => _view.SafeArea;

    public IWindowTransition? DefaultOpenTransaction { get; set; }

    public IWindowTransition? DefaultCloseTransaction { get; set; }

    /// <summary>The orientations that the view is made for.</summary>
    public QuorScreenOrientation Orientation => _view.Orientation;

    /// <summary>The orientation that the window was last laid out for.</summary>
    public QuorScreenOrientation ActualWindowOrientation => _life.Orientation;

    public void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization)
    {
        (_manager, _localization) = (manager, localization);
        _life.Begin(manager, localization);
        Take(view as T
            ?? throw new ArgumentException($"{GetType().Name} needs a view of {typeof(T).Name}, not {view?.GetType().Name ?? "none"}.", nameof(view)));
        OnInit();
    }

    public Node? GetView() => _view?.Node;

    public void Subscribe() => _life.Subscribe();

    public void Unsubscribe() => _life.Unsubscribe();

    public void Show(bool playAnimation, Action? onComplete) => _life.Show(playAnimation, onComplete);

    public void Hide(bool beforePopup, bool playAnimation, Action? onComplete) => _life.Hide(beforePopup, playAnimation, onComplete);

    public void Unload() => _life.Unload();

    /// <summary>The window is about to be seen, after nothing of it was.</summary>
    protected virtual void Fill() { }

    /// <summary>
    /// Time to put into the view what the window knows: after <see cref="Fill"/>, and
    /// when a popup over it goes, which may have changed that.
    /// </summary>
    protected virtual void Refresh() { }

    /// <summary>The window stands there, or was there already when it was shown.</summary>
    protected virtual void AfterShow() { }

    /// <summary>The window is gone, or a popup is about to cover it.</summary>
    protected virtual void AfterHide() { }

    protected virtual void OnUnload() { }

    /// <summary>Mirrors the window for languages that are read from right to left.</summary>
    protected virtual void ApplyLocalization(string languageCode)
    {
        _life.Mirror(_view.Node);
        OnLanguageChanged(languageCode);
    }

    /// <summary>The window stands on top and takes input from now on.</summary>
    protected abstract void OnSubscribe();

    /// <summary>The window was made: time to find its services.</summary>
    protected virtual void OnInit() { }

    /// <summary>The window is covered or closes. Buttons let go of it by themselves.</summary>
    protected virtual void OnUnsubscribe() { }

    protected virtual void OnLanguageChanged(string langCode) { }

    /// <summary>Shows the view. Who does not call this calls <paramref name="onComplete"/>.</summary>
    protected virtual void OnShow(bool playAnimation, Action? onComplete) => _view.Show(playAnimation, onComplete);

    protected virtual void OnOrientationChanged(QuorScreenOrientation orientation) { }

    /// <summary>Another view takes over, made for the other orientation.</summary>
    protected virtual void OnViewChange(T oldView, T newView) { }

    /// <summary>Hides the view. Who does not call this calls <paramref name="onComplete"/>.</summary>
    protected virtual void OnHide(bool playAnimation, Action? onComplete) => _view.Hide(playAnimation, onComplete);

    /// <summary>The view was destroyed.</summary>
    protected virtual void OnFinalize() { }

    void ILivingWindow.BeginInput()
    {
        OnSubscribe();
        _view.Subscribe();
    }

    void ILivingWindow.EndInput()
    {
        Farewell.Do(this, _view.Unsubscribe);
        Farewell.Do(this, OnUnsubscribe);
    }

    void ILivingWindow.Appear(bool playAnimation, Action? onComplete)
    {
        _life.Speak();
        OnShow(playAnimation, () =>
        {
            AfterShow();
            onComplete?.Invoke();
        });
    }

    void ILivingWindow.Disappear(bool playAnimation, Action onComplete) =>
        Farewell.Hide(this, end => OnHide(playAnimation, end), () => _view.SetVisible(false), onComplete);

    void ILivingWindow.Turn(QuorScreenOrientation orientation)
    {
        OnOrientationChanged(orientation);
        if (_manager.GetView(ViewType) is T view && view != _view) ChangeView(view);
        _view.OnOrientationChanged(orientation);
    }

    bool ILivingWindow.Finish() => _view.Finish();

    void ILivingWindow.Fill() => Fill();

    void ILivingWindow.Refresh() => Refresh();

    void ILivingWindow.AfterShow() => AfterShow();

    void ILivingWindow.AfterHide() => AfterHide();

    void ILivingWindow.ApplyLocalization(string languageCode) => ApplyLocalization(languageCode);

    void ILivingWindow.OnUnload() => OnUnload();

    void ILivingWindow.Destroy() => _view.Unload();

    private void Take(T view)
    {
        _view = view;
        view.SetFinalizeCallback(() =>
        {
            // The view for the other orientation waits behind the scenes, and may go alone.
            if (view != _view) return;
            _life.End();
            OnFinalize();
        });
    }

    private void ChangeView(T view)
    {
        OnViewChange(_view, view);
        // Ended first, since the window may take input when it has appeared.
        _view.Finish();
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
