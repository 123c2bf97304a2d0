namespace Twinsight.Framework.UI.Windows;

/// <summary>The common behaviour of all windows: showing, hiding, starting and stopping input, and following language and orientation.</summary>
internal sealed class WindowLifecycle(ILifecycleWindow window)
{
    private readonly ButtonListeners _listeners = new();
    // Set by Initialize, before any other method is called.
    private IWindowsManager _manager = null!;
    private ILocalizationListener? _localization;
    private MultiTouchOverride _multiTouch;
    private bool _unloaded;

    public bool IsSubscribed { get; private set; }

    public bool IsShown { get; private set; }

    /// <summary>The orientation of the current layout.</summary>
    public QuorScreenOrientation Orientation { get; private set; }

    private bool IsTop => _manager.GetTop() == window;

    public void Initialize(IWindowsManager manager, ILocalizationListener? localization) =>
        (_manager, _localization, Orientation) = (manager, localization, manager.Orientation);

    public void Subscribe()
    {
        if (IsSubscribed) return;
        if (IsTop) _manager.OnEscape = null;
        _listeners.Record(window.BeginInput);
        IsSubscribed = true;
        _multiTouch.Apply(window.MultiTouch);
    }

    public void Unsubscribe()
    {
        if (!IsSubscribed) return;
        window.EndInput();
        _listeners.RemoveAll();
        IsSubscribed = false;
        _multiTouch.End(window.MultiTouch);
        // If the top window stops its input, it is busy with something that the back key must not interrupt either.
        if (IsTop) _manager.OnEscape = static () => { };
    }

    public void Show(bool playAnimation, Action? onComplete)
    {
        if (IsShown)
        {
            window.Refresh();
            onComplete?.Invoke();
            window.AfterShow();
            return;
        }
        window.SkipAnimation();
        IsShown = true;
        _manager.OrientationChanged += OnOrientationChanged;
        if (_localization != null) _localization.LocalizationChanged += window.ApplyLocalization;
        window.Fill();
        window.Refresh();
        window.Appear(playAnimation, onComplete);
        // The orientation may have changed while the window was hidden.
        if (Orientation != _manager.Orientation) OnOrientationChanged(_manager.Orientation);
    }

    public void Hide(bool beforePopup, bool playAnimation, Action? onComplete)
    {
        if (!beforePopup && IsShown)
        {
            window.SkipAnimation();
            IsShown = false;
            StopListening();
            window.Disappear(playAnimation, () =>
            {
                WindowCleanup.RunSafely(window, window.AfterHide);
                onComplete?.Invoke();
            });
            return;
        }
        // If the window is still playing its hide animation, that jumps to its end and calls AfterHide itself.
        if (beforePopup || playAnimation || !window.SkipAnimation()) WindowCleanup.RunSafely(window, window.AfterHide);
        onComplete?.Invoke();
    }

    public void Unload()
    {
        if (_unloaded) return;
        _unloaded = true;
        WindowCleanup.RunSafely(window, window.OnUnload);
        window.Destroy();
    }

    /// <summary>Called when the window's node is destroyed. Removes event listeners and restores the touch settings.</summary>
    public void End()
    {
        if (IsSubscribed) _multiTouch.End(window.MultiTouch);
        StopListening();
    }

    /// <summary>Applies the current language to the window.</summary>
    public void ApplyLanguage()
    {
        if (_localization != null) window.ApplyLocalization(_localization.GetLanguageCode());
    }

    /// <summary>Mirrors a node for right-to-left languages.</summary>
    public void Mirror(Node node)
    {
        if (_localization != null) node.Scale = new Vector2(_localization.IsArabic() ? -1 : 1, 1);
    }

    private void StopListening()
    {
        if (_localization != null) _localization.LocalizationChanged -= window.ApplyLocalization;
        if (_manager != null) _manager.OrientationChanged -= OnOrientationChanged;
    }

    private void OnOrientationChanged(QuorScreenOrientation orientation)
    {
        Orientation = _manager.Orientation;
        window.ApplyOrientation(orientation);
    }
}

/// <summary>The methods of a window that <see cref="WindowLifecycle"/> calls.</summary>
internal interface ILifecycleWindow
{
    QuorUiMultiTouch MultiTouch { get; }

    void BeginInput();

    /// <summary>Stops the input. Exceptions are logged and not passed on, so that the next window can open.</summary>
    void EndInput();

    void Fill();

    void Refresh();

    void Appear(bool playAnimation, Action? onComplete);

    void Disappear(bool playAnimation, Action onComplete);

    /// <summary>Jumps to the end of a running animation. Returns false if none is running.</summary>
    bool SkipAnimation();

    void AfterShow();

    void AfterHide();

    void ApplyLocalization(string languageCode);

    void ApplyOrientation(QuorScreenOrientation orientation);

    void OnUnload();

    void Destroy();
}
