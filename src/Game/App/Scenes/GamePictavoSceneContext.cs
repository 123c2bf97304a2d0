using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>The scene of the game of picture pieces.</summary>
public sealed class GamePictavoSceneContext : BaseSceneContext
{
    protected override UiSceneSettings Windows => new UiSceneSettings()
        .Add(GameWindowController.Build)
        .Add(WinWindowPictavoController.Build)
        .Add(VideoOfferPopup.Build)
        .Add(BlurBackController.Build)
        .Add(AlertPopupController.Build);

    protected override void OnCreateContainer()
    {
        Require<PlayerData>().AddStartHints(Require<GameplaySettingsProvider>().PaintpairFreeHints);
        WindowsManager.Open<GameWindowController>();
    }
}
