namespace Twinsight.Game;

public sealed partial class RewardedManager
{
    private const string ImmediateShowAttemptKey = "immediate_cash_attempt";

    private Scene? _scene;
    private bool _isSceneWanted;

    /// <summary>Why the popup opens.</summary>
    public OpenReason Reason { get; private set; }

    public int WaitSeconds => _settings.WaitSeconds;

    /// <summary>Whether an animal brings the reward, and no video.</summary>
    public bool IsBrought => !_ads.HasAds;

    /// <summary>Whether there is a chance of a video: those that are stored already need no network.</summary>
    public bool CanHopeForVideo => AdsManager.IsInternetAvailable || IsRewardedReady();

    public bool IsRewardedReady() => _ads.IsRewardedReady(RewardedItem.Placement);

    /// <summary>Whether a player who waits for a video need not ask for it again.</summary>
    public bool NeedForceAttempt() => _config.GetConfigValue(ImmediateShowAttemptKey, 0) == 1;

    /// <summary>Shows the video, or gives at once what is free.</summary>
    /// <param name="onCallback">Hears what the video does, and then says what comes next; without it the offer ends with the video.</param>
    public void ShowReward(AdStateEventHandler? onCallback)
    {
        // The offer may have been dropped while somebody waited for the video.
        if (_callback == null) return;
        (_onAdCallback, _isAccepted, _isSpecial) = (onCallback, false, false);
        if (IsFree)
        {
            ForceComplete();
            return;
        }
        _ads.RewardedStateChanged += OnAdState;
        if (!_ads.ShowRewardedVideo(RewardedItem.Placement)) OnAdState(AdState.noads);
    }

    /// <summary>Gives the reward that the player took in the popup's other way.</summary>
    public void ShowBySpecial(AdStateEventHandler onCallback)
    {
        (_onAdCallback, _isAccepted, _isSpecial) = (onCallback, false, true);
        ForceComplete();
    }

    /// <summary>Gives the reward to a player who has waited long enough.</summary>
    public void GiveFreeAfter() => InvokeCompleted(isFreeAfter: true);

    public void SendAnalyticsPopupOpen() => _analytics.SendPopupOpen(RewardedItem, Reason);

    public void SendAnalyticsPopupAction(AnalyticsAction action) => _analytics.SendPopupAction(RewardedItem, action);

    public void InvokePopupShown() => Report(RewardedState.PopupShown);

    /// <summary>The popup has gone, and the offer ends with its scene.</summary>
    public void CloseScene()
    {
        if (_scene is not { } scene) return;
        Report(RewardedState.ClosedPopup);
        App.Current.Scenes.Unloaded += End;
        App.Current.Scenes.Unload(scene);

        void End(Scene gone)
        {
            if (gone != scene) return;
            App.Current.Scenes.Unloaded -= End;
            // Dropped meanwhile.
            if (_scene != scene) return;
            _scene = null;
            Report(RewardedState.SceneUnloaded);
            InvokeFinallyDone();
        }
    }

    private void OpenScene(OpenReason reason)
    {
        (Reason, _isSceneWanted) = (reason, true);
        App.Current.Scenes.Load((int)Scenes.Rewarded, beside: true);
    }

    private void DropScene()
    {
        _isSceneWanted = false;
        if (_scene is { } scene) App.Current.Scenes.Unload(scene);
        _scene = null;
    }

    private void BuildScene(Node root)
    {
        _scene = App.Current.Scenes.Loaded.Last(scene => scene.Root == root);
        if (!_isSceneWanted)
        {
            DropScene();
            return;
        }
        _isSceneWanted = false;
        try
        {
            Report(RewardedState.SceneLoaded);
            RewardedSceneContext.Build(root, this);
        }
        catch (Exception e)
        {
            Log.Error("The popup that offers a reward can't be shown; the game goes on without the offer.", e);
            DropScene();
            InvokeError("[Rewarded] Scene Loading: Something went wrong");
        }
    }
}

/// <summary>Why the popup of an offer opens: there was no video, or the player is asked first.</summary>
public enum OpenReason { no_ads, show_popup }
