/*
 * Listens for failed pictures from OnShowScreen until the first failure of a visible type, then
 * removes its handler, which limits the notices to one per opening. If that failure comes before
 * Subscribe, _isRequested holds it and Subscribe shows the notice. The wording is chosen at the
 * moment of showing, depending on whether there is an internet connection.
 */
namespace Twinsight.Awards;

/// <summary>Shows a notice when pictures in the visible tab can't be loaded, at most once each time the cabinet is opened.</summary>
internal sealed class AwardsToastController
{
    private const float Seconds = 5;

    private readonly AwardsManager _awards;
    private readonly ToastController _toast;
    private readonly ToastControllerSettings _settings;
    private readonly List<AwardType> _visibleTypes = [];
    private Tween? _hiding;
    private bool _isListening, _isSubscribed, _isRequested;

    public AwardsToastController(AwardsManager awards, ToastController toast)
    {
        (_awards, _toast) = (awards, toast);
        _settings = new ToastControllerSettings(CommonTexts.SlowToastTitle, CommonTexts.SlowToastText, Close, overrideColors: false);
        toast.OnInit(_settings);
    }

    public void OnShowScreen()
    {
        _visibleTypes.Clear();
        _isSubscribed = _isRequested = false;
        // A timer left from the previous opening would otherwise hide a notice of this one too
        // early.
        _hiding?.Stop();
        Listen(true);
    }

    public void OnHideScreen(bool animated)
    {
        // Stops the timer first, so that it doesn't hide the notice a second time.
        _hiding?.Stop();
        if (_toast.Node.Active) _toast.PlayHide(null, animated);
    }

    public void OnUnloadScreen()
    {
        Listen(false);
        _toast.OnUnload();
    }

    public void Subscribe()
    {
        _toast.OnSubscribe();
        _isSubscribed = true;
        if (_isRequested) Show();
    }

    /// <summary>
    /// Subscribe doesn't turn the listening on again; only OnShowScreen does.
    /// </summary>
    public void Unsubscribe()
    {
        Listen(false);
        _toast.OnUnsubscribe();
        _isSubscribed = false;
    }

    /// <summary>Shows notices only for awards of this type.</summary>
    public void SetAwardType(AwardType type)
    {
        _visibleTypes.Clear();
        _visibleTypes.Add(type);
    }

    /// <summary>Shows notices for awards of this type as well, because they have come into view.</summary>
    public void AddAwardType(AwardType type)
    {
        if (!_visibleTypes.Contains(type)) _visibleTypes.Add(type);
    }

    private void Listen(bool isOn)
    {
        // Keeps the handler attached at most once, so that repeated calls have no effect and one
        // failure isn't handled twice.
        if (isOn == _isListening) return;
        _isListening = isOn;
        if (isOn) _awards.AwardLoadFail += OnAwardLoadFail;
        else _awards.AwardLoadFail -= OnAwardLoadFail;
    }

    private void OnAwardLoadFail(AwardType type, string id)
    {
        // A failure outside the visible tabs returns before Listen(false), so it doesn't use up
        // the only notice.
        if (!_visibleTypes.Contains(type)) return;
        Listen(false);
        if (_isSubscribed) Show();
        else _isRequested = true;
    }

    private void Show()
    {
        _isRequested = false;
        bool isOnline = ApplicationUtils.IsInternetConnection;
        (_settings.TitleText, _settings.DescriptionText) = isOnline
            ? (CommonTexts.SlowToastTitle, CommonTexts.SlowToastText)
            : ((Words, Words))(CommonTexts.OfflineToastTitle, CommonTexts.OfflineToastText);
        Analytics.ToastShow(isOnline ? Analytics.ToastType.error : Analytics.ToastType.offline);
        _toast.PlayShow(null, needAnimation: true);
        // The timer is kept in a field so that closing the notice or reopening the cabinet can
        // stop it early.
        _hiding = Tween.Call(Seconds, () => _toast.PlayHide(null, needAnimation: true), _toast).InRealTime();
    }

    private void Close()
    {
        ClickSound.Play();
        OnHideScreen(animated: true);
    }
}
