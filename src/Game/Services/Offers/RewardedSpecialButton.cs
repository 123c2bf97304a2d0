namespace Twinsight.Game;

/// <summary>The base class of an extra button in the reward popup that gives the reward in another way, such as for coins.</summary>
public abstract class RewardedSpecialButtonBase : Component
{
    /// <summary>Raised to lock or unlock the other buttons of the popup.</summary>
    public event Action<SpecialButtonStateRequest>? RequestFromButton;

    /// <summary>Raised when the player takes the reward with this button.</summary>
    public event Action? RewardedAccepted;

    // Set by Show before the button is visible.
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

/// <summary>Which other buttons of the popup to lock.</summary>
public sealed record SpecialButtonStateRequest(bool NeedLockAdsButton, bool NeedLockCancelButton);
