namespace Twinsight.Framework.UI.Elements;

/// <summary>The base of the banners in the main menus: turns a state into coming and going.</summary>
/// <remarks>The menu says whether a banner is shown; the banner itself knows its state.</remarks>
public abstract class BaseBanner<TView> : Component where TView : class
{
    private IBannerAnimation? _animation;
    private Node? _root;

    /// <summary>What comes and goes; the banner's own node unless set.</summary>
    public Node? RootBannerObject
    {
        protected get => _root;
        init => _root = value;
    }

    public Group? CanvasGroup { get; init; }

    public TView? BannerView { get; init; }

    public BannerState State { get; private set; }

    public bool IsSubscribed { get; private set; }

    public bool IsShown { get; private set; }

    public Node GetRoot => _root ?? Node;

    public Group? GetCanvasGroup => CanvasGroup;

    protected virtual bool CanSubscribe => !IsSubscribed;

    /// <summary>Once, before anything else.</summary>
    public void Initialize(IBannerAnimation? animation)
    {
        _root ??= Node;
        _animation = animation ?? new DefaultBannerAnimation(_root, CanvasGroup);
        OnInitialize();
    }

    public void Show()
    {
        IsShown = true;
        OnShow();
    }

    public void Hide()
    {
        IsShown = false;
        _animation?.DoFinalize();
        if (BannerView != null) SetBannerState(BannerState.Hidden, animated: false, null);
        else State = BannerState.Hidden;
    }

    public void Subscribe()
    {
        if (!CanSubscribe) return;
        IsSubscribed = true;
        OnSubscribe();
    }

    public void Unsubscribe()
    {
        if (!IsSubscribed) return;
        IsSubscribed = false;
        OnUnsubscribe();
    }

    /// <summary>Nothing happens, and nothing is called back, when the banner is in that state already.</summary>
    public void SetBannerState(BannerState state, bool animated, Action? callback)
    {
        if (state == State) return;
        State = state;
        switch (state)
        {
            case BannerState.Hidden: AnimateHide(animated, callback); break;
            case BannerState.Active or BannerState.ActiveStub: AnimateShow(animated, callback); break;
            case BannerState.Loading: break;
            default: throw new ArgumentOutOfRangeException(nameof(state), state, "A banner can't be set to this state.");
        }
        OnStateUpdated();
    }

    public void AnimateShow(bool animated, Action? callback) => _animation?.Show(animated, callback);

    public void AnimateHide(bool animated, Action? callback) => _animation?.Hide(animated, callback);

    protected virtual void OnStateUpdated() { }

    protected virtual void OnShow() => UpdateBannerState();

    protected abstract void OnInitialize();

    /// <summary>The banner was switched on while it is shown.</summary>
    protected abstract void OnBecomeVisible();

    protected abstract void OnSubscribe();

    protected abstract void OnUnsubscribe();

    /// <summary>The player came back to the program.</summary>
    protected abstract void OnFocused();

    protected abstract void UpdateBannerState();

    protected override void OnEnable()
    {
        if (IsShown) OnBecomeVisible();
    }

    protected override void OnFocus(bool focused)
    {
        if (focused && IsSubscribed) OnFocused();
    }
}
