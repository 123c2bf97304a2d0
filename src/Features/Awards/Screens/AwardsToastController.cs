namespace Twinsight.Awards;

/// <summary>Says once for each opening of the cabinet that pictures don't come, if they are of the kind that the player looks at.</summary>
internal sealed class AwardsToastController(AwardsManager manager, ToastController toast)
{
    private const float Seconds = 5;

    private readonly List<AwardType> _types = [];
    private ToastControllerSettings? _settings;
    private Tween? _hiding;
    private bool _isListening, _isSubscribed, _isRequested;

    public void OnShowScreen()
    {
        _types.Clear();
        _isSubscribed = _isRequested = false;
        _hiding?.Stop();
        _settings = new ToastControllerSettings(CommonTexts.SlowToastTitle, CommonTexts.SlowToastText, Close, overrideColors: true);
        toast.OnInit(_settings);
        Listen(true);
    }

    public void OnHideScreen(bool animated)
    {
        _hiding?.Stop();
        if (toast.Node.Active) toast.PlayHide(null, animated);
    }

    public void OnUnloadScreen()
    {
        Listen(false);
        toast.OnUnload();
    }

    public void Subscribe()
    {
        toast.OnSubscribe();
        _isSubscribed = true;
        if (_isRequested) Show();
    }

    public void Unsubscribe()
    {
        Listen(false);
        toast.OnUnsubscribe();
        _isSubscribed = false;
    }

    /// <summary>The player looks at awards of this kind only.</summary>
    public void SetAwardType(AwardType type)
    {
        _types.Clear();
        _types.Add(type);
    }

    /// <summary>Awards of another kind have come into view as well.</summary>
    public void AddAwardType(AwardType type)
    {
        if (!_types.Contains(type)) _types.Add(type);
    }

    private void Listen(bool isOn)
    {
        if (isOn == _isListening) return;
        _isListening = isOn;
        if (isOn) manager.AwardLoadFail += OnAwardLoadFail;
        else manager.AwardLoadFail -= OnAwardLoadFail;
    }

    private void OnAwardLoadFail(AwardType type, string id)
    {
        if (!_types.Contains(type)) return;
        Listen(false);
        if (_isSubscribed) Show();
        else _isRequested = true;
    }

    private void Show()
    {
        if (_settings == null) return;
        _isRequested = false;
        bool isOnline = ApplicationUtils.IsInternetConnection;
        (_settings.TitleText, _settings.DescriptionText) = isOnline
            ? (CommonTexts.SlowToastTitle, CommonTexts.SlowToastText)
            : ((Words, Words))(CommonTexts.OfflineToastTitle, CommonTexts.OfflineToastText);
        Analytics.ToastShow(isOnline ? Analytics.ToastType.error : Analytics.ToastType.offline);
        toast.PlayShow(null, needAnimation: true);
        _hiding = Tween.Call(Seconds, () => toast.PlayHide(null, needAnimation: true), toast).InRealTime();
    }

    private void Close()
    {
        ClickSound.Play();
        OnHideScreen(animated: true);
    }
}
