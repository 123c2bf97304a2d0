using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>The scene of the game of picture pieces.</summary>
public sealed class GamePictavoSceneContext : BaseSceneContext
{
    // The scene's first frames belong to the pieces' own view.
    private const double WindowDelay = 0.1;

    private GameScreenInterController? _interstitials;

    protected override UiSceneSettings Windows => new UiSceneSettings()
        .Add(GameWindowController.Build)
        .Add(BlurBackController.Build)
        .Add(AlertPopupController.Build);

    protected override void OnCreateContainer()
    {
        SceneHelper.BeforeSceneUnloaded += CloseWindows;
        var input = Node.Add(new UserInputHelper());
        var gameplay = Require<GameplaySettingsProvider>();
        _interstitials = new GameScreenInterController(
            null, gameplay, Require<AdvertiseManager>(), input, Require<EventsCounter>(), Require<GameEventSystem>(), Require<AbControllerTws>());
        _interstitials.Initialize(GameType.Pictavo);
        Require<PlayerData>().AddStartHints(gameplay.PaintpairFreeHints);
        Run(OpenWindow());
    }

    protected override void OnDestroyContainer() => _interstitials?.Dispose();

    private IEnumerator<Wait> OpenWindow()
    {
        yield return Wait.Seconds(WindowDelay);
        WindowsManager.Open<GameWindowController>();
    }

    private void CloseWindows()
    {
        SceneHelper.BeforeSceneUnloaded -= CloseWindows;
        WindowsManager.CloseAll();
        WindowsManager.Unload();
    }
}
