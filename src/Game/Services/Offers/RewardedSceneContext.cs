namespace Twinsight.Game;

/// <summary>Fills the small scene that lies over another one while something is offered for a video: it has its own windows, and opens the popup.</summary>
public static class RewardedSceneContext
{
    // Over everything that the scene below may have brought in front of its own popups.
    private const int Above = 100;

    public static void Build(Node root, RewardedManager rewardedManager)
    {
        var windows = WindowsManager.Create("Offer", root, Above);
        // A popup takes no clicks before it stands there; what lies below gets none of them either.
        windows.Node.Add(new InputCatcher());
        windows.Initialize(new UiSceneSettings().Add(RewardedPopupVc.Build), ProjectContext.GetInstance<LocalizationListener>());
        windows.Open<RewardedPopupVc, RewardedManager>(rewardedManager, isPopup: true);
    }
}
