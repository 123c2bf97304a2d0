namespace Twinsight.Game;

/// <summary>Gives a reward for a video, one offer at a time, and tells its caller of every step.</summary>
public sealed class RewardedManager(RewardedManagerSettings settings, AdsManager ads)
{
    private readonly HashSet<string> _freeToGet = [];
    private RewardCallback? _callback;
    private RewardedItem? _rewardedItem;
    private bool _isAccepted;

    public bool IsAborted { get; private set; }

    /// <summary>Whether a reward needs no video.</summary>
    public void SetFreeStatus(string rewardKey, bool isFree)
    {
        if (isFree) _freeToGet.Add(rewardKey);
        else _freeToGet.Remove(rewardKey);
    }

    public void GetReward(string rewardKey, RewardCallback callback)
    {
        (IsAborted, _isAccepted, _callback) = (false, false, callback);
        _rewardedItem = settings.GetItemByKey(rewardKey);
        if (_rewardedItem == null)
        {
            _callback(RewardedState.Error, 0, new MessageFallbackData($"[Rewarded] reward key \"{rewardKey}\" not exist in settings"));
            return;
        }
        if (_freeToGet.Contains(rewardKey))
        {
            Complete();
            Report(RewardedState.ClosedAd);
            Finish();
            return;
        }
        ads.RewardedStateChanged += OnAdState;
        if (!ads.ShowRewardedVideo(_rewardedItem.Placement)) OnAdState(AdState.noads);
    }

    /// <summary>Ends the offer; nothing more is reported of it.</summary>
    public void Abort()
    {
        IsAborted = true;
        _callback = null;
        ads.RewardedStateChanged -= OnAdState;
    }

    private void OnAdState(AdState state)
    {
        if (IsAborted) return;
        switch (state)
        {
            case AdState.noads:
                ads.RewardedStateChanged -= OnAdState;
                // A player who would have watched has done their part.
                if (_rewardedItem?.FreeAfter == 1) Complete();
                Finish();
                break;
            case AdState.shown: Report(RewardedState.ShownAd); break;
            case AdState.completed: Complete(); break;
            case AdState.closed:
                ads.RewardedStateChanged -= OnAdState;
                Report(RewardedState.ClosedAd);
                Finish();
                break;
        }
    }

    private void Complete()
    {
        _isAccepted = true;
        SendStatus();
        Report(RewardedState.CompletedAd, _rewardedItem?.CountRewards ?? 0);
    }

    private void Finish()
    {
        if (!_isAccepted) SendStatus();
        Report(RewardedState.FinallyDone);
    }

    private void Report(RewardedState state, int count = 0) => _callback?.Invoke(state, count, null);

    // Once for each offer: when the reward is given, or at the end without it.
    private void SendStatus() => QuorvaneAnalytics.Create("rewarded_popup_status")
        .AddParam("placement", _rewardedItem?.Placement)
        .AddParam("type", "no_popup")
        .AddParam("state", _isAccepted ? 1 : 0)
        .AddParam("attempt", 1)
        .Send();
}

/// <summary>The steps of an offer.</summary>
public enum RewardedState
{
    ShownAd = 2,
    /// <summary>The reward is the player's.</summary>
    CompletedAd = 3,
    ClosedAd = 4,
    /// <summary>The offer is over, with the reward or without.</summary>
    FinallyDone = 7,
    /// <summary>The offer could not be made; nothing follows.</summary>
    Error = 8,
}

/// <param name="count">How much was earned, when it was.</param>
/// <param name="failure">Why the offer could not be made.</param>
public delegate void RewardCallback(RewardedState state, int count, IFallbackData? failure);
