/*
 * Builds the picture-pieces scene: the base class makes the window manager from Windows, then
 * calls OnCreateContainer, which grants the start hints, sets up interstitials and opens the game
 * window, also bound as IPictavoLevel.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>The scene of the picture-pieces game.</summary>
public sealed class GamePictavoSceneContext : BaseSceneContext
{
    protected override bool HasLevel => true;

    protected override UiSceneSettings Windows => new UiSceneSettings()
        .Add(GameWindowController.Build)
        .Add(WinWindowPictavoController.Build)
        .Add(BlurBackController.Build)
        .Add(AlertPopupController.Build);

    protected override void OnCreateContainer()
    {
        Require<PlayerData>().AddStartHints(RemoteValues.PaintpairFreeHints.Value);
        // No GameController is created in this scene, hence the null.
        DisposeWithScene(new GameScreenInterController(
            null, Require<AdvertiseManager>(), Node.Add(new UserInputHelper()), Require<EventsCounter>(), Require<GameEventSystem>(),
            Require<AbControllerTws>())).Initialize(GameType.Pictavo);
        AddArtLevels();
        Add<IPictavoLevel>(WindowsManager.Open<GameWindowController>());
        // Comes last, when the new window is already open.
        SceneTransition.RemoveOldScreen();
    }
}
