namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of every window whose controller is an object of its own beside its view.</summary>
/// <remarks>
/// A window fills its view in <see cref="OnShow"/>, attaches itself to the view's controls in <see cref="OnSubscribe"/>,
/// where it also sets the manager's back key, and lets go of all that in <see cref="OnUnsubscribe"/>. One that is opened
/// with a value implements <see cref="IOpen{V}"/>.
/// </remarks>
public abstract class AbstractWindowController<T> : IWindowController where T : AbstractWindowView
{
    // Both are set by Init, before anything else can call the window.
    protected T _view = null!;
    protected IWindowsManager _manager = null!;
    protected ILocalizationListener? _localization;

    private FingerRule _fingers;
    private bool _unloaded;

    public abstract string? ScreenId { get; }

    /// <summary>The class of the view; a window that shares a base class with others names its own here.</summary>
    public virtual Type ViewType => typeof(T);

    public QuorUiMultiTouch MultiTouch => _view.MultiTouch;

    public bool IsStatusBar => _view is { IsStatusBar: true };

    public StatusBarStyle StatusBar => _view.StatusBar;

    public bool IsSubscribed { get; private set; }

    public bool IsShown { get; private set; }

    public bool IsOneOff => _view.IsOneOff;

    public SafeAreaBase? SafeArea => _view.SafeArea;

    public IWindowTransition? DefaultOpenTransaction { get; set; }

    public IWindowTransition? DefaultCloseTransaction { get; set; }

    /// <summary>The orientations that the view is made for.</summary>
    public QuorScreenOrientation Orientation => _view.Orientation;

    /// <summary>The orientation that the window was last laid out for.</summary>
    public QuorScreenOrientation ActualWindowOrientation { get; private set; }

    public void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization)
    {
        (_manager, _localization) = (manager, localization);
        _view = view as T ?? throw new ArgumentException($"{GetType().Name} needs a view of {typeof(T).Name}, not {view?.GetType().Name ?? "none"}.", nameof(view));
        _view.SetFinalizeCallback(() =>
        {
            // Language and device outlive the scene that destroyed the view.
            if (IsSubscribed) _fingers.End(MultiTouch);
            if (_localization != null) _localization.LocalizationChanged -= ApplyLocalization;
            OnFinalize();
        });
        ActualWindowOrientation = manager.Orientation;
        OnInit();
    }

    public Node? GetView() => _view?.Node;

    public void Subscribe()
    {
        if (IsSubscribed) return;
        OnSubscribe();
        _view.Subscribe();
        IsSubscribed = true;
        _fingers.Begin(MultiTouch);
    }

    public void Unsubscribe()
    {
        if (!IsSubscribed) return;
        Farewell.Do(this, _view.Unsubscribe);
        Farewell.Do(this, OnUnsubscribe);
        IsSubscribed = false;
        _fingers.End(MultiTouch);
    }

    public void Show(bool playAnimation, Action? onComplete)
    {
        if (IsShown)
        {
            onComplete?.Invoke();
            AfterShow();
            return;
        }
        IsShown = true;
        _manager.OrientationChanged += ChangeOrientation;
        if (_localization != null)
        {
            _localization.LocalizationChanged += ApplyLocalization;
            ApplyLocalization(_localization.GetLanguageCode());
        }
        OnShow(playAnimation, () =>
        {
            AfterShow();
            onComplete?.Invoke();
        });
        // The screen may have been turned while nobody saw the window.
        if (ActualWindowOrientation != _manager.Orientation) ChangeOrientation(_manager.Orientation);
    }

    public void Hide(bool beforePopup, bool playAnimation, Action? onComplete)
    {
        if (!beforePopup && IsShown)
        {
            _view.Finish();
            IsShown = false;
            _manager.OrientationChanged -= ChangeOrientation;
            if (_localization != null) _localization.LocalizationChanged -= ApplyLocalization;
            Farewell.Hide(this, end => OnHide(playAnimation, end), () => _view.SetVisible(false), () =>
            {
                Farewell.Do(this, AfterHide);
                onComplete?.Invoke();
            });
            return;
        }
        // A window that is still fading out is gone at once when nobody wants to see that any more.
        if (beforePopup || playAnimation || !_view.Finish()) Farewell.Do(this, AfterHide);
        onComplete?.Invoke();
    }

    public void Unload()
    {
        if (_unloaded) return;
        _unloaded = true;
        Farewell.Do(this, OnUnload);
        _view.Unload();
    }

    /// <summary>The window stands there, or was there already when it was shown.</summary>
    protected virtual void AfterShow() { }

    /// <summary>The window is gone, or a popup is about to cover it.</summary>
    protected virtual void AfterHide() { }

    protected virtual void OnUnload() { }

    /// <summary>Mirrors the window for languages that are read from right to left.</summary>
    protected virtual void ApplyLocalization(string languageCode)
    {
        if (_localization != null) _view.Node.Scale = new Vector2(_localization.IsArabic() ? -1 : 1, 1);
        OnLanguageChanged(languageCode);
    }

    /// <summary>The window stands on top and takes input from now on.</summary>
    protected abstract void OnSubscribe();

    /// <summary>The window was made: time to find its services.</summary>
    protected virtual void OnInit() { }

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

    private void ChangeOrientation(QuorScreenOrientation orientation)
    {
        ActualWindowOrientation = _manager.Orientation;
        OnOrientationChanged(orientation);
        if (_manager.GetView(ViewType) is T view && view != _view) ChangeView(view);
        _view.OnOrientationChanged(orientation);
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
        _view = view;
        Show(playAnimation: false, null);
        _view.Node.Index = index;
        if (wasSubscribed) Subscribe();
    }
}
