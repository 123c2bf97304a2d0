namespace Twinsight.Framework.UI.Windows;

/// <summary>
/// The life that all windows have, whatever they consist of: they are shown and hidden, get the player's input and lose
/// it, and follow language and orientation as long as they are to be seen.
/// </summary>
internal sealed class WindowLife(ILivingWindow window)
{
    private readonly ButtonListeners _listeners = new();
    // Set by Begin, before anything else can happen to the window.
    private IWindowsManager _manager = null!;
    private ILocalizationListener? _localization;
    private FingerRule _fingers;
    private bool _unloaded;

    public bool IsSubscribed { get; private set; }

    public bool IsShown { get; private set; }

    /// <summary>The orientation that the window was last laid out for.</summary>
    public QuorScreenOrientation Orientation { get; private set; }

    private bool IsTop => _manager.GetTop() == window;

    public void Begin(IWindowsManager manager, ILocalizationListener? localization) =>
        (_manager, _localization, Orientation) = (manager, localization, manager.Orientation);

    public void Subscribe()
    {
        if (IsSubscribed) return;
        if (IsTop) _manager.OnEscape = null;
        _listeners.Record(window.BeginInput);
        IsSubscribed = true;
        _fingers.Begin(window.MultiTouch);
    }

    public void Unsubscribe()
    {
        if (!IsSubscribed) return;
        window.EndInput();
        _listeners.LetGo();
        IsSubscribed = false;
        _fingers.End(window.MultiTouch);
        // Whoever lets go while on top is busy with something, which the back key doesn't end either.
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
        window.Finish();
        IsShown = true;
        _manager.OrientationChanged += Turn;
        if (_localization != null) _localization.LocalizationChanged += window.ApplyLocalization;
        window.Fill();
        window.Refresh();
        window.Appear(playAnimation, onComplete);
        // The screen may have been turned while nobody saw the window.
        if (Orientation != _manager.Orientation) Turn(_manager.Orientation);
    }

    public void Hide(bool beforePopup, bool playAnimation, Action? onComplete)
    {
        if (!beforePopup && IsShown)
        {
            window.Finish();
            IsShown = false;
            StopFollowing();
            window.Disappear(playAnimation, () =>
            {
                Farewell.Do(window, window.AfterHide);
                onComplete?.Invoke();
            });
            return;
        }
        // A window that is still fading out is gone at once when nobody wants to see that any more.
        if (beforePopup || playAnimation || !window.Finish()) Farewell.Do(window, window.AfterHide);
        onComplete?.Invoke();
    }

    public void Unload()
    {
        if (_unloaded) return;
        _unloaded = true;
        Farewell.Do(window, window.OnUnload);
        window.Destroy();
    }

    /// <summary>What is seen of the window was destroyed; language, screen and fingers outlive its scene.</summary>
    public void End()
    {
        if (IsSubscribed) _fingers.End(window.MultiTouch);
        StopFollowing();
    }

    /// <summary>Tells the window its language.</summary>
    public void Speak()
    {
        if (_localization != null) window.ApplyLocalization(_localization.GetLanguageCode());
    }

    /// <summary>Turns a node around for languages that are read from right to left.</summary>
    public void Mirror(Node node)
    {
        if (_localization != null) node.Scale = new Vector2(_localization.IsArabic() ? -1 : 1, 1);
    }

    private void StopFollowing()
    {
        if (_localization != null) _localization.LocalizationChanged -= window.ApplyLocalization;
        if (_manager != null) _manager.OrientationChanged -= Turn;
    }

    private void Turn(QuorScreenOrientation orientation)
    {
        Orientation = _manager.Orientation;
        window.Turn(orientation);
    }
}

/// <summary>What a window's life needs of the window.</summary>
internal interface ILivingWindow
{
    QuorUiMultiTouch MultiTouch { get; }

    void BeginInput();

    /// <summary>Nothing that fails here keeps the next window from the player.</summary>
    void EndInput();

    void Fill();

    void Refresh();

    void Appear(bool playAnimation, Action? onComplete);

    void Disappear(bool playAnimation, Action onComplete);

    /// <summary>Ends a running animation at once; false when there is none.</summary>
    bool Finish();

    void AfterShow();

    void AfterHide();

    void ApplyLocalization(string languageCode);

    void Turn(QuorScreenOrientation orientation);

    void OnUnload();

    void Destroy();
}
