namespace Twinsight.Framework.UI.Windows;

/// <summary>The base of most windows: controller and view in one component.</summary>
/// <remarks>
/// A window shows what it knows in <see cref="Refresh"/> and attaches itself to its controls in <see cref="OnSubscribe"/>,
/// where it also sets the manager's back key. One that is opened with a value implements <see cref="IOpen{V}"/>.
/// </remarks>
public abstract class AbstractWindowViewController : WindowSurface, IWindowViewController, ILivingWindow
{
    // Set by Init, before anything else can call the window.
    protected IWindowsManager _manager = null!;
    protected ILocalizationListener? _localization;

    private readonly WindowLife _life;

    protected AbstractWindowViewController() => _life = new WindowLife(this);

    public virtual bool IsSubscribed => _life.IsSubscribed;

    public virtual bool IsShown => _life.IsShown;

    public virtual IWindowTransition? DefaultOpenTransaction { get; set; }

    public virtual IWindowTransition? DefaultCloseTransaction { get; set; }

    public virtual Type ViewType => GetType();

    public abstract string? ScreenId { get; }

    /// <summary>The orientation that the window was last laid out for.</summary>
    public QuorScreenOrientation ActualWindowOrientation => _life.Orientation;

    public virtual void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization)
    {
        (_manager, _localization) = (manager, localization);
        _life.Begin(manager, localization);
        FindParts(fades: false);
        InitShowHideAnimations();
        OnInit();
    }

    public virtual Node? GetView() => Node;

    public virtual void Subscribe() => _life.Subscribe();

    public virtual void Unsubscribe() => _life.Unsubscribe();

    public virtual void Show(bool playAnimation, Action? onComplete) => _life.Show(playAnimation, onComplete);

    public virtual void Hide(bool beforePopup, bool playAnimation, Action? onComplete) => _life.Hide(beforePopup, playAnimation, onComplete);

    public virtual void Unload() => _life.Unload();

    protected virtual void InitShowHideAnimations() => FindAnimations();

    /// <summary>The window was made: time to find its services.</summary>
    protected virtual void OnInit() { }

    /// <summary>Mirrors the window for languages that are read from right to left.</summary>
    protected virtual void ApplyLocalization(string languageCode) => _life.Mirror(Node);

    /// <summary>The window is about to be seen, after nothing of it was.</summary>
    protected virtual void Fill() { }

    /// <summary>Time to show what the window knows: after <see cref="Fill"/>, and when a popup over it goes, which may have changed that.</summary>
    protected virtual void Refresh() { }

    /// <summary>The window is visible, or was already when it was shown.</summary>
    protected virtual void AfterShow() { }

    protected virtual void OnOrientationChanged(QuorScreenOrientation orientation) => SafeArea?.OnRotate(orientation);

    /// <summary>The window is gone, or a popup is about to cover it.</summary>
    protected virtual void AfterHide() { }

    protected virtual void OnUnload() { }

    /// <summary>The window stands on top and takes input from now on.</summary>
    protected virtual void OnSubscribe() { }

    /// <summary>The window is covered or closes. Buttons let go of it by themselves.</summary>
    protected virtual void OnUnsubscribe() { }

    /// <remarks>A subclass that cleans up calls this too.</remarks>
    protected override void OnDestroy() => _life.End();

    void ILivingWindow.BeginInput()
    {
        TakesInput = true;
        OnSubscribe();
    }

    void ILivingWindow.EndInput()
    {
        TakesInput = false;
        Farewell.Do(this, OnUnsubscribe);
    }

    void ILivingWindow.Appear(bool playAnimation, Action? onComplete) => Appear(playAnimation, onVisible: () =>
    {
        _life.Speak();
        AfterShow();
    }, onComplete);

    void ILivingWindow.Disappear(bool playAnimation, Action onComplete) => Disappear(playAnimation, onComplete);

    bool ILivingWindow.Finish() => Finish();

    void ILivingWindow.Fill() => Fill();

    void ILivingWindow.Refresh() => Refresh();

    void ILivingWindow.AfterShow() => AfterShow();

    void ILivingWindow.AfterHide() => AfterHide();

    void ILivingWindow.ApplyLocalization(string languageCode) => ApplyLocalization(languageCode);

    void ILivingWindow.Turn(QuorScreenOrientation orientation) => OnOrientationChanged(orientation);

    void ILivingWindow.OnUnload() => OnUnload();

    void ILivingWindow.Destroy() => Node.Destroy();
}
