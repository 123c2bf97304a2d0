namespace Twinsight.Game;

/// <summary>Offers rewards for videos. The back key of the current scene is disabled during an offer, and the music is muted from the video on.</summary>
public sealed class TwinsightRewardedManager(
    AdvertiseManager ads, RewardedManagerSettings settings, IConfigController config)
{
    private const string MuteReason = "rewarded";

    private readonly RewardedManager _rewardedManager = new(settings, ads, config);
    private Offer? _running;

    /// <summary>Raised when an offer has ended with the reward.</summary>
    public event Action<RewardedType>? RewardedCompletedEvent;

    /// <param name="isFree">Whether the reward needs no video this time.</param>
    /// <param name="onContinueGame">Called after <paramref name="onSuccess"/>.</param>
    /// <param name="onEarned">Called some frames before <paramref name="onSuccess"/>. Save the reward here; the program may end in between.</param>
    public void GetReward(
        RewardedType type, bool isFree, Action? onShownAd, Action? onSuccess, Action? onCancel, Action? onContinueGame = null, Action? onEarned = null)
    {
        // End the running offer first. Otherwise its changes would be saved as the original state.
        if (_running != null) Abort();
        _rewardedManager.SetFreeStatus(type.ToString(), isFree);
        var windows = QuorUi.WindowsManager;
        var offer = _running = new Offer(windows, windows?.GetTop(), windows?.OnEscape, SceneLoadHelper.Instance);
        if (windows != null) windows.OnEscape = static () => { };
        offer.Scene?.LoadSceneRequest += OnSceneLeft;
        bool isEarned = false;
        _rewardedManager.GetReward(type.ToString(), (state, _, _, _) =>
        {
            switch (state)
            {
                case RewardedState.ShownAd:
                    SoundsManager.StopAll();
                    PlaybackController.AddMusicMuteReason(MuteReason);
                    onShownAd?.Invoke();
                    break;
                case RewardedState.CompletedAd when !isEarned:
                    isEarned = true;
                    ads.SetLastRewardedTime(DateHelper.Now);
                    onEarned?.Invoke();
                    break;
                case RewardedState.FinallyDone or RewardedState.Error:
                    End(offer);
                    if (!isEarned)
                    {
                        onCancel?.Invoke();
                        return;
                    }
                    RewardedCompletedEvent?.Invoke(type);
                    onSuccess?.Invoke();
                    onContinueGame?.Invoke();
                    break;
            }
        });
    }

    /// <summary>Cancels the running offer without calling its callbacks, and restores the music and the back key.</summary>
    public void Abort()
    {
        _rewardedManager.Abort();
        if (_running is { } offer) End(offer);
    }

    private void OnSceneLeft(Scenes next) => Abort();

    private void End(Offer offer)
    {
        if (_running != offer) return;
        _running = null;
        offer.Scene?.LoadSceneRequest -= OnSceneLeft;
        PlaybackController.RemoveMusicMuteReason(MuteReason);
        // If another window has opened in the meantime, it has set the handler of the back key itself.
        if (offer.Windows.IsAlive() && offer.Windows.GetTop() == offer.Top) offer.Windows.OnEscape = offer.OnEscape;
    }

    /// <summary>The running offer, with the windows below it and their original handler of the back key.</summary>
    private sealed record Offer(WindowsManager? Windows, IWindowController? Top, Action? OnEscape, SceneLoadHelper? Scene);
}
