using Twinsight.LiveOps;
using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>The scene of the main menu and of all windows that are opened from it.</summary>
public sealed class MenuSceneContext : BaseSceneContext
{
    protected override UiSceneSettings Windows => CommonWindows
        .Add(MainMenuController.Build)
        .Add(MainMenuLibraryModeController.Build)
        .Add(MainMenuPaintpairController.Build)
        .Add(LoadLevelController.Build)
        .Add(DifficultySelectorController.Build)
        .Add(BuyPremiumLevelPopupController.Build)
        .Add(ReplayLevelPopupController.Build)
        .Add(NotEnoughKeysPopupController.Build)
        .Add(PaintpairWelcomePopupController.Build)
        .Add(GetHintsPopupController.Build)
        .Add(Awards.AwardsScreenVc.Build)
        .Add(PrivacyNotificationPopupVc.Build)
        .AddSlots();

    protected override void OnCreateContainer()
    {
        var start = new MainMenuUIResolver(Require<Trash>(), WindowsManager, Require<DeepLinkManager>(), Require<MainMenuHelper>(),
            Require<GameModeController>(), Require<LiveOpsController>());
        AddLevelButton();
        start.Initialize();
        Add(start);
        AddArtLevels();
        SceneTransition.RemoveOldScreen();
    }

    protected override void OnDestroyContainer()
    {
        // Another menu shows the same preview pictures, so keep them for it.
        if (!IsLeftForMenu) Require<PreviewPackManager>().Clear();
    }
}
