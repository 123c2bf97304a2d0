namespace Twinsight.Game.Pictavo;

/// <summary>Handles the hint button: uses one of the player's hints to show where a piece belongs, or offers a video for a new hint.</summary>
public sealed class OnHintCommand(GameWindowView view, HintView hints, LevelModel level)
{
    private const double Delay = 0.1;

    private readonly PlayerData _player = ProjectContext.Require<PlayerData>();
    private readonly PictavoAnalytics _analytics = ProjectContext.Require<PictavoAnalytics>();
    private readonly TwinsightRewardedManager _rewards = ProjectContext.Require<TwinsightRewardedManager>();
    private readonly TimerManager _timers = ProjectContext.Require<TimerManager>();
    private readonly AdvertiseManager _ads = ProjectContext.Require<AdvertiseManager>();
    private Tween? _delayedHint;
    private bool _isBusy;

    public void Execute()
    {
        if (_isBusy || !hints.CanUseHint) return;
        _analytics.SendHintNeededEvent(level.TwsLevelData);
        _isBusy = true;
        _delayedHint = Tween.Call(Delay, UseOrOfferHint, view).InRealTime();
    }

    /// <summary>Cancels a requested hint when the player leaves, because the hint would be charged without being seen.</summary>
    public void Stop() => _delayedHint?.Stop();

    private void UseOrOfferHint()
    {
        // While a piece is moving or held, the button has no effect and costs nothing.
        if (!hints.CanUseHint || !hints.IsDeckAtRest) _isBusy = false;
        else if (_player.HintsCount > 0) UseHint();
        else ShowRewardedHint();
    }

    private void UseHint()
    {
        _isBusy = false;
        _player.HintsCount--;
        level.Data.WasUsedHint = true;
        hints.TryUseHint();
        ProjectContext.Require<EventsCounter>().Increment(Counters.HintsCount, level.TwsLevelData, GameModeType.Pictavo, 1);
        _analytics.SendHintUseEvent(level.TwsLevelData);
        ProjectContext.Require<GameEventSystem>().UseHint();
    }

    /// <summary>Offers a video for a new hint. The player has to press the button again to use the hint.</summary>
    private void ShowRewardedHint()
    {
        Pause(true);
        _ads.HideBanner();
        _rewards.GetReward(RewardedType.hint, false, SoundsManager.ClearQueue, onSuccess: null, onCancel: ResumePicture, onContinueGame: ResumePicture,
            onEarned: () =>
        {
            _player.HintsCount += Math.Max(1, RemoteValues.RewardedHints.Get(ProjectContext.Require<QuorConfig>()));
            _analytics.SendHintAddEvent("ad", level.TwsLevelData);
        });
    }

    private void ResumePicture()
    {
        _isBusy = false;
        // The picture may have been closed because the player was away for too long.
        if (ProjectContext.Require<GameScreenBackgroundTimeTracker>().GameSceneUnloaded || !view.IsAlive()) return;
        Pause(false);
        _ads.ShowBanner();
    }

    private void Pause(bool isPaused) => _timers.Pause(GameWindowController.TimerKey, isPaused);
}
