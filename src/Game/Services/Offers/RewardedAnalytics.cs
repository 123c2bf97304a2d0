namespace Twinsight.Game;

/// <summary>Sends the analytics events about reward offers.</summary>
internal sealed class RewardedAnalytics(AdsManager ads)
{
    private AnalyticsPopup _lastPopup;
    private AnalyticsShowReason _lastReason;
    private int _tries, _attempts;

    private enum AnalyticsEvents { rewarded_popup_open, rewarded_popup_action, rewarded_popup_status }

    private enum AnalyticsShowReason { no_ads, no_internet, success }

    private enum AnalyticsPopup { icon_based, text_based, no_ads, no_popup }

    /// <summary>Called when the video starts without a popup.</summary>
    public void BeginWithoutPopup() => (_lastPopup, _tries) = (AnalyticsPopup.no_popup, 1);

    public void SendPopupOpen(RewardedItem item, OpenReason reason)
    {
        bool isReady = ads.IsRewardedReady(item.Placement), isNoAd = reason == OpenReason.no_ads;
        // The failed attempt that opened the popup counts as the first one.
        (_tries, _attempts) = (isNoAd ? 1 : 0, 0);
        _lastPopup = isNoAd ? AnalyticsPopup.no_ads : item.Icon.Length > 0 ? AnalyticsPopup.icon_based : AnalyticsPopup.text_based;
        _lastReason = !isNoAd && isReady ? AnalyticsShowReason.success
            : AdsManager.IsInternetAvailable ? AnalyticsShowReason.no_ads
            : AnalyticsShowReason.no_internet;
        QuorvaneAnalytics.Create(AnalyticsEvents.rewarded_popup_open)
            .AddParam("reason", _lastReason)
            .AddParam("placement", item.Placement)
            .AddParam("is_ready", isReady ? 1 : 0)
            .AddParam("type", _lastPopup)
            .Send();
    }

    public void SendPopupAction(RewardedItem item, AnalyticsAction action)
    {
        if (action == AnalyticsAction.action) _tries++;
        if (action != AnalyticsAction.close) _attempts++;
        QuorvaneAnalytics.Create(AnalyticsEvents.rewarded_popup_action)
            .AddParam("action", action)
            .AddParam("attempt", _attempts)
            .AddParam("reason", _lastReason)
            .AddParam("placement", item.Placement)
            .AddParam("is_ready", ads.IsRewardedReady(item.Placement) ? 1 : 0)
            .AddParam("type", _lastPopup)
            .Send();
    }

    /// <summary>Reports the result of an offer, once: when the reward is given, or when the offer ends without it.</summary>
    public void SendStatus(RewardedItem item, bool isAccepted, bool isSpecial) => QuorvaneAnalytics.Create(AnalyticsEvents.rewarded_popup_status)
        .AddParam("placement", item.Placement)
        .AddParam("type", _lastPopup)
        .AddParam("state", !isAccepted ? 0 : isSpecial ? 2 : 1)
        .AddParam("attempt", _tries)
        .Send();
}

/// <summary>What the player does in the popup: declines, requests the video, or uses the extra button.</summary>
public enum AnalyticsAction { close, action, custom_button }
