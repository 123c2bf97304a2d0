namespace Twinsight.Framework.UI.Elements;

/// <summary>Lets a banner appear while it shrinks to its size, and fade out.</summary>
/// <param name="canvasGroup">The nearest on the banner or below it when there is none given.</param>
public sealed class DefaultBannerAnimation(Node banner, Group? canvasGroup) : IBannerAnimation
{
    public const float AnimationShowBanner = 0.8f, AnimationHideLoadingBanner = 0.8f;

    private const float FirstScale = 1.3f;

    private readonly Group? _group = canvasGroup ?? banner.GetBelow<Group>(inactive: true);
    private Sequence? _sequence;
    private Action? _callback;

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
        _sequence = Begin(EndShow);
        _sequence.Join(banner.ScaleTo(scale, AnimationShowBanner).Ease(Easing.InOutQuad));
        if (_group != null) _sequence.Join(Fade(_group, 0, 1, AnimationShowBanner));
    }

    public void Hide(bool animated, Action? callback)
    {
        if (!banner.Active || !animated)
        {
            // A show that went on would bring the banner back at its end.
            _callback = null;
            DoFinalize();
            _callback = callback;
            EndHide();
            return;
        }
        // A show that is cut short ends with this callback.
        _callback = callback;
        DoFinalize();
        if (_group == null)
        {
            EndHide();
            return;
        }
        _sequence = Begin(EndHide);
        _sequence.Join(Fade(_group, 1, 0, AnimationHideLoadingBanner));
    }

    public void DoFinalize() => _sequence?.Complete();

    /// <summary>Fades one content of the banner out and another in.</summary>
    /// <param name="activateToObject">Called between the two, when the other one is active.</param>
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

    private Sequence Begin(Action end)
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
