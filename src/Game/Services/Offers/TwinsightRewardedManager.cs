namespace Twinsight.Game;

/// <summary>
/// The game's way to offer something for a video. While an offer runs the back key does
/// nothing below it, and from the video on the music is off.
/// </summary>
public sealed class TwinsightRewardedManager(
    AdvertiseManager advertiseManager, RewardedManagerSettings settings, IConfigController config)
{
    private const string MuteReason = "rewarded";

    private readonly RewardedManager _rewardedManager = new(settings, advertiseManager, config);
    private Offer? _running;

    /// <summary>Raised when an offer ends with its reward.</summary>
    public event Action<RewardedType>? RewardedCompletedEvent;

    /// <param name="isFree">Whether the reward needs no video this time.</param>
    /// <param name="onContinueGame">Follows <paramref name="onSuccess"/>.</param>
    /// <param name="onEarned">Comes some frames before <paramref name="onSuccess"/>: what is saved here is not lost when the computer goes off in between.</param>
    public void GetReward(
        RewardedType type, bool isFree, Action? onShownAd, Action? onSuccess, Action? onCancel, Action? onContinueGame = null, Action? onEarned = null)
    {
        // What another offer has changed must not pass for how things were.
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
                    advertiseManager.SetLastRewardedTime(App.Current.Clock.LocalNow);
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

    /// <summary>Ends the running offer, which then calls nobody back; music and back key are as before.</summary>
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
        // A window that came meanwhile has said for itself what the key does.
        if (offer.Windows.IsAlive() && offer.Windows.GetTop() == offer.Top) offer.Windows.OnEscape = offer.OnEscape;
    }

    /// <summary>Where the offer is made, and what the back key did there before.</summary>
    private sealed record Offer(WindowsManager? Windows, IWindowController? Top, Action? OnEscape, SceneLoadHelper? Scene);
}
