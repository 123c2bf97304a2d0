namespace Twinsight.Game;

/// <summary>
/// Shows the notice about privacy that the device's consent module asks for, a small
/// one or a popup, and reports what the player does with it.
/// </summary>
public sealed class PrivacyNotificationManager
{
    private readonly IEPrivacy _ePrivacy;
    private readonly PrivacyNotificationSettings _settings;
    private PrivacyNotificationToastContent? _toast;

    public PrivacyNotificationManager(IEPrivacy ePrivacy, PrivacyNotificationSettings settings)
    {
        (_ePrivacy, _settings) = (ePrivacy, settings);
        // The device may tell it on a thread of its own.
        ePrivacy.PrivacyPendingChange += state => LumenMainThreadDispatcher.EnqueueStatic(() => PrivacyPendingChange?.Invoke(state));
    }

    /// <summary>Another notice is due.</summary>
    public event Action<EPrivacyState>? PrivacyPendingChange;

    /// <summary>Whether the player has seen a notice and not answered yet.</summary>
    public bool IsOpeningPrivacyNotification { get; private set; }

    /// <summary>Shows the notice that is due, and says which that is.</summary>
    /// <param name="parent">Where the small one slides in from above.</param>
    /// <param name="onClose">Called when the small one has gone.</param>
    public EPrivacyState TryToShowPrivacyNotification(IWindowsManager manager, Node parent, Action? onClose)
    {
        if (IsOpeningPrivacyNotification) return EPrivacyState.None;
        DropToast();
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
                    if (_toast == toast) DropToast();
                    onClose?.Invoke();
                }));
                break;
        }
        return state;
    }

    /// <summary>The player leaves the screen: a notice that was seen counts as answered, one that was still on its way comes again.</summary>
    public void StartScreenLeft()
    {
        SkipClick();
        DropToast();
    }

    private PrivacyNotificationData CreateData(Action back) => new(_settings.Icon, Impression, AcceptClick, SkipClick, SeeMoreClick, back);

    private void Impression()
    {
        IsOpeningPrivacyNotification = true;
        _ePrivacy.Impression();
    }

    private void AcceptClick() => Answer(_ePrivacy.AcceptClick);

    private void SkipClick() => Answer(_ePrivacy.SkipClick);

    private void SeeMoreClick() => Answer(_ePrivacy.SeeMoreClick);

    // A second answer to the same notice is none.
    private void Answer(Action report)
    {
        if (!IsOpeningPrivacyNotification) return;
        IsOpeningPrivacyNotification = false;
        report();
    }

    private void DropToast()
    {
        if (_toast.IsAlive()) _toast.Node.Destroy();
        _toast = null;
    }
}

/// <summary>What a notice about privacy is told: its icon, whom it tells what the player does, and what closes it.</summary>
public sealed record PrivacyNotificationData(
    string Icon, Action ShowAction, Action AcceptAction, Action CloseAction, Action DescriptionAction, Action BackAction);
