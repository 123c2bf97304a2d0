namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of small windows that are controller and view in one component.</summary>
public abstract class AbstractWindowViewController : Component, IWindowViewController
{
    // Set by Init, before anything else can call the window.
    protected IWindowsManager _manager = null!;
    protected ILocalizationListener? _localization;

    private readonly RunningAnimation _animation = new();
    private InputGate? _raycaster;
    private FingerRule _fingers;
    private bool _unloaded, _isLocalizationSubscribed;

    public virtual QuorUiMultiTouch MultiTouch { get; init; }

    public virtual bool IsStatusBar { get; init; }

    public virtual StatusBarStyle StatusBar { get; init; }

    public virtual bool IsSubscribed { get; private set; }

    public virtual bool IsShown { get; private set; }

    public virtual bool IsOneOff { get; init; }

    public virtual SafeAreaBase? SafeArea { get; init; }

    public virtual IWindowTransition? DefaultOpenTransaction { get; set; }

    public virtual IWindowTransition? DefaultCloseTransaction { get; set; }

    public virtual Type ViewType => GetType();

    public abstract string? ScreenId { get; }

    /// <summary>The orientation that the window was last laid out for.</summary>
    public QuorScreenOrientation ActualWindowOrientation { get; private set; }

    protected IShowAnimation? ShowAnimation { get; set; }

    protected IHideAnimation? HideAnimation { get; set; }

    public virtual void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization)
    {
        (_manager, _localization) = (manager, localization);
        InitShowHideAnimations();
        _raycaster = Node.Get<InputGate>();
        ActualWindowOrientation = manager.Orientation;
        OnInit();
    }

    public virtual Node? GetView() => Node;

    public virtual void Subscribe()
    {
        if (IsSubscribed) return;
        if (_raycaster != null) _raycaster.Enabled = true;
        OnSubscribe();
        IsSubscribed = true;
        _fingers.Begin(MultiTouch);
    }

    public virtual void Unsubscribe()
    {
        if (!IsSubscribed) return;
        if (_raycaster != null) _raycaster.Enabled = false;
        Farewell.Do(this, OnUnsubscribe);
        IsSubscribed = false;
        _fingers.End(MultiTouch);
    }

    public virtual void Show(bool playAnimation, Action? onComplete)
    {
        if (IsShown)
        {
            onComplete?.Invoke();
            AfterShow();
            return;
        }
        _animation.End();
        IsShown = true;
        if (SafeArea is { IsApplied: false } safeArea) safeArea.Apply();
        if (_localization != null && !_isLocalizationSubscribed)
        {
            _localization.LocalizationChanged += ApplyLocalization;
            _isLocalizationSubscribed = true;
        }
        _manager.OrientationChanged += OnOrientationChanged;
        if (playAnimation && ShowAnimation != null) _animation.Play(ShowAnimation.PlayShow, () => ShowLogic(Appeared), onComplete);
        else
        {
            ShowLogic(() =>
            {
                Appeared();
                onComplete?.Invoke();
            });
        }
        // The screen may have been turned while nobody saw the window.
        if (ActualWindowOrientation != _manager.Orientation) OnOrientationChanged(_manager.Orientation);
    }

    public virtual void Hide(bool beforePopup, bool playAnimation, Action? onComplete)
    {
        if (!beforePopup && IsShown)
        {
            _animation.End();
            IsShown = false;
            ForgetLanguage();
            _manager.OrientationChanged -= OnOrientationChanged;
            void Gone()
            {
                Farewell.Do(this, AfterHide);
                onComplete?.Invoke();
            }
            if (playAnimation && HideAnimation != null) _animation.Play(HideAnimation.PlayHide, () => Disappear(null), Gone);
            else Disappear(Gone);
            return;
        }
        // A window that is still fading out is gone at once when nobody wants to see that any more.
        if (beforePopup || playAnimation || !_animation.End()) Farewell.Do(this, AfterHide);
        onComplete?.Invoke();
    }

    public virtual void Unload()
    {
        if (_unloaded) return;
        _unloaded = true;
        Farewell.Do(this, OnUnload);
        Node.Destroy();
    }

    protected virtual void InitShowHideAnimations() =>
        (ShowAnimation, HideAnimation) = (this as IShowAnimation ?? Node.Get<IShowAnimation>(), this as IHideAnimation ?? Node.Get<IHideAnimation>());

    /// <summary>The window was made: time to find its services.</summary>
    protected virtual void OnInit() { }

    /// <summary>Mirrors the window for languages that are read from right to left.</summary>
    protected virtual void ApplyLocalization(string languageCode)
    {
        if (_localization != null) Node.Scale = new Vector2(_localization.IsArabic() ? -1 : 1, 1);
    }

    /// <summary>The window is visible, or was already when it was shown.</summary>
    protected virtual void AfterShow() { }

    protected virtual void OnOrientationChanged(QuorScreenOrientation orientation)
    {
        ActualWindowOrientation = _manager.Orientation;
        SafeArea?.OnRotate(orientation);
    }

    /// <summary>The window is gone, or a popup is about to cover it.</summary>
    protected virtual void AfterHide() { }

    protected virtual void OnUnload() { }

    /// <summary>The window stands on top and takes input from now on.</summary>
    protected virtual void OnSubscribe() { }

    protected virtual void OnUnsubscribe() { }

    /// <summary>Makes the window visible, in front of its neighbours.</summary>
    protected virtual void ShowLogic(Action? onComplete)
    {
        Node.Active = true;
        Node.ToFront();
        onComplete?.Invoke();
    }

    protected virtual void HideLogic(Action? onComplete)
    {
        Node.Active = false;
        onComplete?.Invoke();
    }

    /// <remarks>A subclass that cleans up calls this too.</remarks>
    protected override void OnDestroy()
    {
        ForgetLanguage();
        if (IsShown) _manager.OrientationChanged -= OnOrientationChanged;
        if (IsSubscribed) _fingers.End(MultiTouch);
    }

    private void Disappear(Action? onComplete) => Farewell.Hide(this, HideLogic, () => Node.Active = false, onComplete);

    private void Appeared()
    {
        if (_localization != null) ApplyLocalization(_localization.GetLanguageCode());
        AfterShow();
    }

    private void ForgetLanguage()
    {
        if (_isLocalizationSubscribed && _localization != null) _localization.LocalizationChanged -= ApplyLocalization;
        _isLocalizationSubscribed = false;
    }
}
