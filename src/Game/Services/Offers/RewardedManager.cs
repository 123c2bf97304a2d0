namespace Twinsight.Game;

/// <summary>Offers a reward for a video, one offer at a time, and reports each step to the caller.</summary>
/// <remarks>
/// If the player has to be asked first or has to wait for a video, a popup controls the offer. The popup is in a scene of its own on top
/// of the current one. The members that it uses are in <c>RewardedManager.Popup.cs</c>.
/// </remarks>
public sealed partial class RewardedManager
{
    private readonly RewardedManagerSettings _settings;
    private readonly AdsManager _ads;
    private readonly IConfigController _config;
    private readonly RewardedAnalytics _analytics;
    private readonly HashSet<string> _freeToGet = [];
    private RewardCallback? _callback;
    private RewardedItem? _rewardedItem;
    private AdStateEventHandler? _onAdCallback;
    private bool _isAccepted, _isSpecial;

    public RewardedManager(RewardedManagerSettings settings, AdsManager ads, IConfigController config)
    {
        (_settings, _ads, _config, _analytics) = (settings, ads, config, new RewardedAnalytics(ads));
        App.Current.Scenes.Add((int)Scenes.Rewarded, nameof(Scenes.Rewarded), BuildScene);
    }

    /// <summary>Whether the offered reward is free, without a video.</summary>
    public bool IsFree => _freeToGet.Contains(RewardedItem.Key);

    public RewardedItem RewardedItem => _rewardedItem ?? throw new InvalidOperationException("There is no reward, because none has been offered yet.");

    /// <summary>Sets whether a reward is free, without a video.</summary>
    public void SetFreeStatus(string rewardKey, bool isFree)
    {
        if (isFree) _freeToGet.Add(rewardKey);
        else _freeToGet.Remove(rewardKey);
    }

    public void GetReward(string rewardKey, RewardCallback callback)
    {
        (_isAccepted, _isSpecial, _callback) = (false, false, callback);
        _rewardedItem = _settings.GetItemByKey(rewardKey);
        if (_rewardedItem == null)
        {
            InvokeError($"[Rewarded] reward key \"{rewardKey}\" not exist in settings");
            return;
        }
        if (_rewardedItem.ShowPopup) OpenScene(OpenReason.show_popup);
        else
        {
            _analytics.BeginWithoutPopup();
            ShowReward(null);
        }
    }

    /// <summary>Cancels the offer and closes its popup. The caller gets no further callbacks.</summary>
    public void Abort()
    {
        (_callback, _onAdCallback) = (null, null);
        _ads.RewardedStateChanged -= OnAdState;
        UnloadScene();
    }

    private void OnAdState(AdState state)
    {
        var popup = _onAdCallback;
        switch (state)
        {
            case AdState.noads:
                _ads.RewardedStateChanged -= OnAdState;
                if (popup != null) popup(state);
                else if (RewardedItem.FreeAfter == 1)
                {
                    // The player was willing to watch a video, so give the reward without one.
                    InvokeCompleted(isFreeAfter: true);
                    InvokeFinallyDone();
                }
                else OpenScene(OpenReason.no_ads);
                break;
            case AdState.shown:
                popup?.Invoke(state);
                Report(RewardedState.ShownAd);
                break;
            case AdState.completed:
                popup?.Invoke(state);
                InvokeCompleted();
                break;
            case AdState.closed:
                _ads.RewardedStateChanged -= OnAdState;
                Report(RewardedState.ClosedAd);
                if (popup != null) popup(state);
                else InvokeFinallyDone();
                break;
        }
    }

    /// <summary>Gives the reward without a video.</summary>
    private void ForceComplete()
    {
        var popup = _onAdCallback;
        popup?.Invoke(AdState.completed);
        InvokeCompleted();
        Report(RewardedState.ClosedAd);
        if (popup != null) popup(AdState.closed);
        else InvokeFinallyDone();
    }

    private void InvokeCompleted(bool isFreeAfter = false)
    {
        _isAccepted = true;
        _analytics.SendStatus(RewardedItem, isAccepted: true, _isSpecial);
        Report(RewardedState.CompletedAd, _isSpecial ? RewardedItem.SpecialCountReward : RewardedItem.CountRewards, null,
            new(IsFree && !isFreeAfter, isFreeAfter));
    }

    private void InvokeFinallyDone()
    {
        if (!_isAccepted) _analytics.SendStatus(RewardedItem, isAccepted: false, isSpecial: false);
        Report(RewardedState.FinallyDone);
    }

    private void InvokeError(string message) => Report(RewardedState.Error, 0, new MessageFallbackData(message));

    private void Report(RewardedState state, int count = 0, IFallbackData? failure = null, RewardedAdditionalData? data = null) =>
        _callback?.Invoke(state, count, failure, data);
}

/// <summary>The steps of an offer.</summary>
public enum RewardedState
{
    SceneLoaded,
    PopupShown,
    ShownAd,
    /// <summary>The player has earned the reward.</summary>
    CompletedAd,
    ClosedAd,
    ClosedPopup,
    SceneUnloaded,
    /// <summary>The offer has ended, with or without the reward.</summary>
    FinallyDone,
    /// <summary>The offer has failed. No other step follows.</summary>
    Error,
}

/// <param name="count">The number of rewards earned; 0 for steps without a reward.</param>
/// <param name="failure">Why the offer has failed; null for all other steps.</param>
/// <param name="data">Details about the reward; null for steps without a reward.</param>
public delegate void RewardCallback(RewardedState state, int count, IFallbackData? failure, RewardedAdditionalData? data);

/// <summary>Says why a reward was given without a video.</summary>
/// <param name="IsFreeKey">Whether the reward was free this time.</param>
/// <param name="IsFreeAfter">Whether no video was available.</param>
public sealed record RewardedAdditionalData(bool IsFreeKey, bool IsFreeAfter);
