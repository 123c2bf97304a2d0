namespace Twinsight.Game;

/// <summary>Builds the scene of the reward popup, which is on top of the current scene and has its own windows manager.</summary>
public static class RewardedSceneContext
{
    // Above all popups of the scene below.
    private const int WindowsOrder = 100;

    public static void Build(Node root, RewardedManager rewardedManager)
    {
        var windows = WindowsManager.Create("Offer", root, WindowsOrder);
        // Blocks clicks while the popup is opening, also for the scene below.
        windows.Node.Add(new InputCatcher());
        windows.Initialize(new UiSceneSettings().Add(RewardedPopupVc.Build), ProjectContext.GetInstance<LocalizationListener>());
        windows.Open<RewardedPopupVc, RewardedManager>(rewardedManager, isPopup: true);
    }
}
