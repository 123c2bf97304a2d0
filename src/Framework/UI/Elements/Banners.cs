namespace Twinsight.Framework.UI.Elements;

/// <summary>The base of the banners in the main menus. It plays the show and hide animations when the state changes.</summary>
/// <remarks>The menu calls <see cref="Show"/> and <see cref="Hide"/>; the banner determines its state itself.</remarks>
public abstract class BaseBanner<TView> : Component where TView : class
{
    private IBannerAnimation? _animation;

    public Group? CanvasGroup { get; init; }

    public TView? BannerView { get; init; }

    public BannerState State { get; private set; }

    public bool IsSubscribed { get; private set; }

    public bool IsShown { get; private set; }

    protected virtual bool CanSubscribe => !IsSubscribed;

    /// <summary>Initializes the banner. Call this once before all other methods.</summary>
    public void Initialize(IBannerAnimation? animation)
    {
        _animation = animation ?? new DefaultBannerAnimation(Node, CanvasGroup);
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

    /// <summary>Changes the state and plays its animation. If the banner is already in this state, nothing happens and the callback is not called.</summary>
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

    /// <summary>Called when the banner's node is activated while the banner is shown.</summary>
    protected abstract void OnBecomeVisible();

    protected abstract void OnSubscribe();

    protected abstract void OnUnsubscribe();

    /// <summary>Called when the player returns to the program.</summary>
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

/// <summary>The state of a menu banner.</summary>
public enum BannerState { None = 0, Hidden = 1, Active = 4, Loading = 5, ActiveStub = 6 }

/// <summary>The animations for showing and hiding a banner.</summary>
public interface IBannerAnimation
{
    void Show(bool animated, Action? callback);

    void Hide(bool animated, Action? callback);

    /// <summary>Jumps to the end of the running animation.</summary>
    void DoFinalize();
}

/// <summary>Shows a banner by fading and scaling it in, and hides it by fading it out.</summary>
/// <param name="canvasGroup">The group to fade; null for the nearest one on or below the banner.</param>
public sealed class DefaultBannerAnimation(Node banner, Group? canvasGroup) : IBannerAnimation
{
    public const float AnimationShowBanner = 0.8f, AnimationHideLoadingBanner = 0.8f;

    private readonly Group? _group = canvasGroup ?? banner.GetBelow<Group>(inactive: true);
    private Sequence? _sequence;
    private Action? _callback;

    /// <summary>The scale at the start of the show animation. Use a value below 1 if the banner must not cover its neighbours.</summary>
    public float FirstScale { get; init; } = 1.3f;

    public void Show(bool animated, Action? callback)
    {
        DoFinalize();
        _callback = callback;
        if (banner.Active || !animated)
        {
            EndShow();
            return;
        }
        banner.Active = true;
        var scale = banner.Scale;
        banner.Scale = new Vector2(FirstScale);
        _sequence = CreateSequence(EndShow);
        _sequence.Join(banner.ScaleTo(scale, AnimationShowBanner).Ease(Easing.InOutQuad));
        if (_group != null) _sequence.Join(Fade(_group, 0, 1, AnimationShowBanner));
    }

    public void Hide(bool animated, Action? callback)
    {
        if (!banner.Active || !animated)
        {
            // Finish a running show animation first, or it would activate the banner again at its end.
            _callback = null;
            DoFinalize();
            _callback = callback;
            EndHide();
            return;
        }
        // If a show animation is interrupted, it calls this callback at its end.
        _callback = callback;
        DoFinalize();
        if (_group == null)
        {
            EndHide();
            return;
        }
        _sequence = CreateSequence(EndHide);
        _sequence.Join(Fade(_group, 1, 0, AnimationHideLoadingBanner));
    }

    public void DoFinalize() => _sequence?.Complete();

    /// <summary>Fades out one content of the banner and fades in another.</summary>
    /// <param name="activateToObject">Called between the two fades, after the new content was activated.</param>
    public void ChangeView(Node from, Node to, Action? activateToObject, Action? callback)
    {
        if (to.Active && !from.Active)
        {
            callback?.Invoke();
            return;
        }
        DoFinalize();
        _callback = callback;
        _sequence = new Sequence(banner);
        _sequence.InRealTime().OnEnd(Complete);
        if (_group != null) _sequence.Append(Fade(_group, 1, 0, AnimationHideLoadingBanner));
        _sequence.Call(() =>
        {
            (from.Active, to.Active) = (false, true);
            activateToObject?.Invoke();
        });
        if (_group != null) _sequence.Append(_group.AlphaTo(1, AnimationShowBanner).Ease(Easing.InOutQuad));
    }

    private Sequence CreateSequence(Action end)
    {
        if (_group != null) _group.CatchesInput = false;
        var sequence = new Sequence(banner);
        sequence.InRealTime().OnEnd(end);
        return sequence;
    }

    private static Tween Fade(Group group, float from, float to, float seconds)
    {
        group.Alpha = from;
        return group.AlphaTo(to, seconds).Ease(Easing.InOutQuad);
    }

    private void EndShow()
    {
        banner.Active = true;
        if (_group != null) (_group.Alpha, _group.CatchesInput) = (1, true);
        banner.Scale = Vector2.One;
        Complete();
    }

    private void EndHide()
    {
        if (_group != null) (_group.Alpha, _group.CatchesInput) = (0, true);
        banner.Active = false;
        Complete();
    }

    private void Complete()
    {
        _sequence = null;
        var callback = _callback;
        _callback = null;
        callback?.Invoke();
    }
}
