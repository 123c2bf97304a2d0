/*
 * Picks the level to offer, shows its pictures and decides what a press on play leads to. The
 * level is found in OnInit and kept in CurrentLevel, which the pictures and the base class's
 * loading both read. A start runs from ClickStartGame through LoadGameWithAds, which fades the
 * menu out and may show an ad, to StartGame. Download events refresh the pictures while the menu
 * is subscribed.
 */
namespace Twinsight.Game;

/// <summary>The menu of the classic mode: a play button and the next level's pictures.</summary>
public sealed class MainMenuController : MainMenuControllerBase
{
    private readonly LevelsButtonController _levelsButton = ProjectContext.Require<LevelsButtonController>();
    private readonly PreloadController _preloader = ProjectContext.Require<PreloadController>();
    private readonly UidResolver _paths = ProjectContext.Require<UidResolver>();
    private readonly GameEventSystem _gameEvents = ProjectContext.Require<GameEventSystem>();

    public override string ScreenId => "MainScreen";

    public override Type ViewType => typeof(MainMenuView);

    protected override string StartSource => "start";

    /// <summary>
    /// The cast holds because Build creates the same type that ViewType names.
    /// </summary>
    private MainMenuView View => (MainMenuView)_view;

    public static MainMenuView Build(Node window) => MainMenuView.Build(window, MenuFeatures.Find());

    protected override void OnInit()
    {
        base.OnInit();
        CurrentLevel = FindNextLevel();
    }

    protected override void Fill()
    {
        base.Fill();
        _levelsButton.SetButton(View.LevelButton, ELevelButtonPlacement.Main);
        ShowPictures();
    }

    protected override void AfterHide()
    {
        // A menu that is shown again by now still needs its button.
        if (!IsShown) _levelsButton.RemoveButton();
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        View.LevelButton.Subscribe(ClickStartGame);
        View.Prints.Button.Subscribe(ClickPictures);
        _gameEvents.ChangeLevelDownloadStateEvent += OnChangeLevelState;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        // The event source is shared, so without this a closed menu would keep receiving download
        // changes.
        _gameEvents.ChangeLevelDownloadStateEvent -= OnChangeLevelState;
    }

    protected override void ClickStartGame()
    {
        // With difficulties to choose from, the ladder never counts as over here. Otherwise a
        // finished ladder leads to a random level, which needs a connection. The level's state is
        // checked before the selector opens, so an unavailable level gives the alert instead of
        // the popup.
        bool isLadderOver = !DevicePrefsManager.IsAbDifficultSelector && !GameManager.IsDefaultAvailable;
        if (isLadderOver && ApplicationUtils.IsInternetConnection) LoadGameWithAds(GameModeType.Random);
        else if (isLadderOver || _levelsButton.ActualState != LevelState.Available) ShowAlert(AlertMessageType.NoInternet);
        else if (DevicePrefsManager.IsAbDifficultSelector) _manager.Open<DifficultySelectorController>(isPopup: true);
        else
        {
            // Must come before the loading, which starts to fade the menu out.
            View.Prints.FlyFrontPrintAhead();
            LoadGameWithAds(GameModeType.Default);
        }
    }

    protected override void StartGame()
    {
        // Set before the request, so that the level starts with this source recorded.
        // RequestedMode was stored by LoadGameWithAds.
        Analytics.StartSource = StartSource;
        Modes.PlayRequest(RequestedMode, GameStartSource.Default, DifficultySelectorState.None);
    }

    /// <summary>Returns the next level. If the player chooses between difficulties, the level of the easiest unfinished ladder is shown.</summary>
    private static Level? FindNextLevel()
    {
        // The result is null when no ladder has a level left. If Easy is finished and Medium is
        // not, Medium's level is returned and Hard isn't searched.
        if (!DevicePrefsManager.IsAbDifficultSelector) return ProjectContext.Require<DefaultProgressManager>().FindActualLevel();
        var ladders = ProjectContext.Require<DifficultySelectorProgressManager>();
        return ladders.FindActualLevel(DifficultySelectorState.Easy)
            ?? ladders.FindActualLevel(DifficultySelectorState.Medium)
            ?? ladders.FindActualLevel(DifficultySelectorState.Hard);
    }

    /// <summary>Does the same as the play button, which is disabled while the level is being downloaded.</summary>
    private void ClickPictures()
    {
        if (_levelsButton.ActualState != LevelState.Download) ClickStartGame();
    }

    /// <summary>
    /// The arguments aren't needed: ShowPictures checks by itself whether the current level is
    /// there.
    /// </summary>
    private void OnChangeLevelState(Level level, LevelState state) => ShowPictures();

    private void ShowPictures()
    {
        // The path points to local data, so nothing is shown until the level exists on the device.
        // Until then the prints stay as they are.
        if (CurrentLevel != null && _preloader.Exist(CurrentLevel))
            View.Prints.Show(_paths.GetPath(DownloadLevelController.UidOf(CurrentLevel), DownloadSource.LocalData));
    }
}
