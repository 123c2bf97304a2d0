namespace Twinsight.Game;

/// <summary>Shows the privacy notice that the device's consent module requests, as a toast or a popup, and reports the player's response.</summary>
public sealed class PrivacyNotificationManager
{
    private readonly IEPrivacy _ePrivacy;
    private readonly PrivacyNotificationSettings _settings;
    private PrivacyNotificationToastContent? _toast;

    public PrivacyNotificationManager(IEPrivacy ePrivacy, PrivacyNotificationSettings settings)
    {
        (_ePrivacy, _settings) = (ePrivacy, settings);
        // The device may raise the event on another thread.
        ePrivacy.PrivacyPendingChange += state => LumenMainThreadDispatcher.EnqueueStatic(() => PrivacyPendingChange?.Invoke(state));
    }

    /// <summary>Raised when another notice has to be shown.</summary>
    public event Action<EPrivacyState>? PrivacyPendingChange;

    /// <summary>Whether the player has seen a notice and not responded yet.</summary>
    public bool IsOpeningPrivacyNotification { get; private set; }

    /// <summary>Shows the pending notice, if there is one, and returns its type.</summary>
    /// <param name="parent">The node in which the toast appears, at the top.</param>
    /// <param name="onClose">Called when the toast has closed.</param>
    public EPrivacyState TryToShowPrivacyNotification(IWindowsManager manager, Node parent, Action? onClose)
    {
        if (IsOpeningPrivacyNotification) return EPrivacyState.None;
        RemoveToast();
        if (manager.IsOpened<PrivacyNotificationPopupVc>()) manager.Close<PrivacyNotificationPopupVc>();
        var state = _ePrivacy.IsEPrivacyNeedToShow();
        switch (state)
        {
            case EPrivacyState.Popup:
                manager.Open<PrivacyNotificationPopupVc, PrivacyNotificationData>(CreateData(() => manager.Close<PrivacyNotificationPopupVc>()), isPopup: true);
                break;
            case EPrivacyState.Notification:
                var toast = _toast = PrivacyNotificationToastContent.Put(parent);
                toast.Show(CreateData(() =>
                {
                    if (_toast == toast) RemoveToast();
                    onClose?.Invoke();
                }));
                break;
        }
        return state;
    }

    /// <summary>Called when the player leaves the screen. A visible notice counts as skipped; one that was still sliding in will be shown again.</summary>
    public void StartScreenLeft()
    {
        SkipClick();
        RemoveToast();
    }

    private PrivacyNotificationData CreateData(Action back) => new(_settings.Icon, Impression, AcceptClick, SkipClick, SeeMoreClick, back);

    private void Impression()
    {
        IsOpeningPrivacyNotification = true;
        _ePrivacy.Impression();
    }

    private void AcceptClick() => ReportOnce(_ePrivacy.AcceptClick);

    private void SkipClick() => ReportOnce(_ePrivacy.SkipClick);

    private void SeeMoreClick() => ReportOnce(_ePrivacy.SeeMoreClick);

    // Only the first response to a notice is reported.
    private void ReportOnce(Action report)
    {
        if (!IsOpeningPrivacyNotification) return;
        IsOpeningPrivacyNotification = false;
        report();
    }

    private void RemoveToast()
    {
        if (_toast.IsAlive()) _toast.Node.Destroy();
        _toast = null;
    }
}

/// <summary>The icon and the callbacks of a privacy notice.</summary>
public sealed record PrivacyNotificationData(
    string Icon, Action ShowAction, Action AcceptAction, Action CloseAction, Action DescriptionAction, Action BackAction);
