namespace Twinsight.Game;

/// <summary>The button that starts a video. It becomes a countdown while a video is loading, and is disabled without a network.</summary>
public sealed class RewardedAdButton : Component
{
    internal static readonly ButtonColors Colors =
        ButtonColors.Coral.In(RewardedThemeColorsKey.rw_main, RewardedThemeColorsKey.rw_btn_ok_shadow, RewardedThemeColorsKey.rw_callout) with
        {
            Disabled = (RewardedThemeColorsKey.rw_main_disabled, RewardedThemeColorsKey.rw_callout_disabled),
        };

    private readonly SimpleButton _button;
    private readonly Image _icon;
    private readonly AdCountdown _countdown;
    // Set by Show before the button can be pressed.
    private RewardedManager _rewardedManager = null!;
    private Action _onClick = static () => { }, _onTryUsed = static () => { };
    private bool _isNoAd;

    private RewardedAdButton(SimpleButton button, Image icon, AdCountdown countdown) => (_button, _icon, _countdown) = (button, icon, countdown);

    public SimpleButton Button => _button;

    public static RewardedAdButton Put(Node parent)
    {
        var place = new Node("Watch", parent);
        place.Add(new Column { ExpandWidth = true });
        var button = Buttons.Reward(place, Words.Plain("")).In(Colors);
        var icon = button.Node.GetBelow<Image>(inactive: true) ?? throw new InvalidOperationException("The video button has no icon.");
        return place.Add(new RewardedAdButton(button, icon, AdCountdown.Put(place)));
    }

    public void SetText(Words words)
    {
        _button.SetText(words);
        _countdown.SetText(words);
    }

    /// <summary>Starts to offer a video. If the player has already tried in vain, starts the countdown immediately.</summary>
    /// <param name="onClick">Called to show the video.</param>
    /// <param name="onTryUsed">Called when the countdown has ended without a video.</param>
    public void Show(RewardedManager rewardedManager, bool isNoAd, Action onClick, Action onTryUsed)
    {
        (_rewardedManager, _isNoAd, _onClick, _onTryUsed) = (rewardedManager, isNoAd, onClick, onTryUsed);
        UnlockAndSetActual();
        if (_isNoAd && !_rewardedManager.IsFree && _rewardedManager.CanGetVideo) CountDown();
    }

    public void Subscribe() => _button.Subscribe(() =>
    {
        _rewardedManager.SendAnalyticsPopupAction(AnalyticsAction.action);
        AutomaticClick();
    });

    /// <summary>Does the same as a click on the button.</summary>
    public void AutomaticClick()
    {
        Abort();
        if (_rewardedManager.IsFree || _rewardedManager.IsRewardedReady()) _onClick();
        else if (_rewardedManager.CanGetVideo) CountDown();
        else WaitForNetwork();
    }

    /// <summary>Stops waiting for a video or for the network.</summary>
    public void Abort() => StopRoutines();

    public void Lock()
    {
        Abort();
        _button.Interactable = false;
    }

    public void LockAndSetStub()
    {
        Abort();
        SetButtonState(RewardedButtonAdState.good_stub);
    }

    public void UnlockAndSetActual()
    {
        Abort();
        if (_rewardedManager.IsFree || _rewardedManager.CanGetVideo) SetButtonState(RewardedButtonAdState.good);
        else WaitForNetwork();
    }

    /// <param name="seconds">The remaining seconds to show in a countdown.</param>
    public void SetButtonState(RewardedButtonAdState state, int seconds = 0)
    {
        bool isWaiting = state is RewardedButtonAdState.loading or RewardedButtonAdState.loading_no_ad;
        _button.Node.Active = !isWaiting;
        _countdown.Node.Active = isWaiting;
        if (isWaiting)
        {
            _countdown.Show(seconds, isQuiet: state == RewardedButtonAdState.loading_no_ad);
            return;
        }
        _button.Interactable = state == RewardedButtonAdState.good;
        _icon.ShowIcon(state == RewardedButtonAdState.no_wifi ? "no-wifi" : "paw");
        _icon.Node.Active = state == RewardedButtonAdState.no_wifi || _rewardedManager is not { IsFree: true };
    }

    private void CountDown() => Run(CountingDown());

    private IEnumerator<Wait> CountingDown()
    {
        var state = _isNoAd ? RewardedButtonAdState.loading_no_ad : RewardedButtonAdState.loading;
        for (int left = _rewardedManager.WaitSeconds; left > 0; left--)
        {
            SetButtonState(state, left);
            yield return Wait.Seconds(1);
            if (!_rewardedManager.IsRewardedReady()) continue;
            _onClick();
            yield break;
        }
        SetButtonState(state, 0);
        _onTryUsed();
    }

    private void WaitForNetwork()
    {
        SetButtonState(RewardedButtonAdState.no_wifi);
        Run(WaitingForNetwork());
    }

    private IEnumerator<Wait> WaitingForNetwork()
    {
        do yield return Wait.Seconds(1);
        while (!_rewardedManager.CanGetVideo);
        if (_isNoAd && _rewardedManager.NeedForceAttempt()) AutomaticClick();
        else SetButtonState(RewardedButtonAdState.good);
    }
}

/// <summary>The states of the video button: enabled, disabled, no network, and the two kinds of countdown.</summary>
public enum RewardedButtonAdState { good, good_stub, no_wifi, loading, loading_no_ad }
