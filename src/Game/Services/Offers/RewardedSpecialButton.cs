namespace Twinsight.Game;

/// <summary>The base of another way to take what a video is offered for, such as a price. It stands above the video's button.</summary>
public abstract class RewardedSpecialButtonBase : Component
{
    /// <summary>Asks the popup to lock its other buttons, or to let them go.</summary>
    public event Action<SpecialButtonStateRequest>? RequestFromButton;

    /// <summary>The player takes the reward this way.</summary>
    public event Action? RewardedAccepted;

    // Set by Show, before the button is seen.
    protected RewardedItem Item { get; private set; } = null!;

    protected RewardedManager RewardedManager { get; private set; } = null!;

    protected bool IsNoAd { get; private set; }

    public void Show(bool isNoAd, RewardedItem item, RewardedManager rewardedManager)
    {
        (IsNoAd, Item, RewardedManager) = (isNoAd, item, rewardedManager);
        OnShow();
    }

    public abstract void OnSubscribe();

    public abstract void OnUnsubscribe();

    public abstract void SetLockState(bool isLocked);

    protected abstract void OnShow();

    protected void InvokeRequestLock(bool needLockAdsButton, bool needLockCancelButton) =>
        RequestFromButton?.Invoke(new(needLockAdsButton, needLockCancelButton));

    protected void InvokeAccepted() => RewardedAccepted?.Invoke();

    protected void InvokeAnalyticAction() => RewardedManager.SendAnalyticsPopupAction(AnalyticsAction.custom_button);
}

/// <summary>Which of the popup's own buttons can't be pressed while the special one is at work.</summary>
public sealed record SpecialButtonStateRequest(bool NeedLockAdsButton, bool NeedLockCancelButton);
