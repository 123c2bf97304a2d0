namespace Twinsight.Game;

public sealed partial class RewardedManager
{
    private Scene? _scene;
    private bool _isSceneWanted;

    /// <summary>Why the popup was opened.</summary>
    public OpenReason Reason { get; private set; }

    public int WaitSeconds => _settings.WaitSeconds;

    /// <summary>Whether an animal brings the reward instead of a video.</summary>
    public bool IsBroughtByAnimal => !_ads.HasAds;

    /// <summary>Whether a video is loaded, or could be loaded because there is a network connection.</summary>
    public bool CanGetVideo => AdsManager.IsInternetAvailable || IsRewardedReady();

    public bool IsRewardedReady() => _ads.IsRewardedReady(RewardedItem.Placement);

    /// <summary>Whether to request the video automatically when the player has already asked for it.</summary>
    public bool NeedForceAttempt() => RemoteValues.ImmediateCashAttempt.Get(_config) == 1;

    /// <summary>Shows the video, or gives the reward immediately if it is free.</summary>
    /// <param name="onCallback">Called with each state of the video; the popup then ends the offer. If null, the offer ends with the video.</param>
    public void ShowReward(AdStateEventHandler? onCallback)
    {
        // The offer may have been cancelled while the popup waited for the video.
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

    /// <summary>Gives the reward after the player has used the extra button in the popup.</summary>
    public void ShowBySpecial(AdStateEventHandler onCallback)
    {
        (_onAdCallback, _isAccepted, _isSpecial) = (onCallback, false, true);
        ForceComplete();
    }

    /// <summary>Gives the reward without a video after the player has waited long enough.</summary>
    public void GiveFreeAfter() => InvokeCompleted(isFreeAfter: true);

    public void SendAnalyticsPopupOpen() => _analytics.SendPopupOpen(RewardedItem, Reason);

    public void SendAnalyticsPopupAction(AnalyticsAction action) => _analytics.SendPopupAction(RewardedItem, action);

    public void InvokePopupShown() => Report(RewardedState.PopupShown);

    /// <summary>Unloads the popup's scene and ends the offer. Called when the popup has closed.</summary>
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
            // The offer has been cancelled in the meantime.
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

    private void UnloadScene()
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
            UnloadScene();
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
            Log.Error("The popup that offers a reward can't be shown; the game continues without it.", e);
            UnloadScene();
            InvokeError("[Rewarded] Scene Loading: Something went wrong");
        }
    }
}

/// <summary>Why the popup opens: there was no video, or the player is asked before the video.</summary>
public enum OpenReason { no_ads, show_popup }
