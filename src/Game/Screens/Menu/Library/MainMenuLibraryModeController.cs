namespace Twinsight.Game;

/// <summary>The menu of those who play from the library: an album of all levels, in which a click on a picture plays it.</summary>
public sealed class MainMenuLibraryModeController : MainMenuControllerBase
{
    private readonly DefaultProgressManager _progress = ProjectContext.Require<DefaultProgressManager>();
    private readonly PremiumProgressManager _premiumProgress = ProjectContext.Require<PremiumProgressManager>();
    private readonly ReplayProgressManager _replayProgress = ProjectContext.Require<ReplayProgressManager>();
    private readonly GameplaySettingsProvider _gameplay = ProjectContext.Require<GameplaySettingsProvider>();
    private readonly LevelsContent _levels = ProjectContext.Require<LevelsContent>();
    private readonly LevelsButtonController _levelsButton = ProjectContext.Require<LevelsButtonController>();
    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();

    private List<RowDataStage> _libraryData = [];
    private Level? _shownFirst;
    private Action? _whenBack;

    public override string ScreenId => "MainScreenLibrary";

    public override Type ViewType => typeof(MainMenuLibraryModeView);

    /// <summary>A level is about to begin; other clicks come too late.</summary>
    public bool IsGameOpening { get; private set; }

    private MainMenuLibraryModeView View => (MainMenuLibraryModeView)_view;

    public static MainMenuLibraryModeView Build(Node window) =>
        MainMenuLibraryModeView.Build(window, MenuFeatures.Find(), ProjectContext.Require<PreviewPackManager>(), DevicePrefsManager.IsCoinsMode);

    protected override void OnInit()
    {
        base.OnInit();
        CurrentLevel = _progress.FindActualLevel() ?? _levels.TwsLevels?.levels?.LastOrDefault();
        if (CurrentLevel is not { } current) return;
        var won = FindWonLevel();
        Modes.IsCompletedJustNow = false;
        var builder = new LibraryBuilder(_levels, _progress, _premiumProgress, _gameplay, ProjectContext.Require<LevelProgressProvider>().Service);
        _libraryData = builder.Build(current, won);
        _shownFirst = _replayProgress.Actual ?? won ?? (Modes is { Mode: GameModeType.Premium, Actual: { } premium } ? premium : current);
    }

    protected override void Fill()
    {
        base.Fill();
        _levelsButton.SetPlacement(ELevelButtonPlacement.Main);
        View.MainMenuLibrary.SetScrollData(_libraryData);
        if (_shownFirst != null) View.MainMenuLibrary.JumpTo(_shownFirst);
        _shownFirst = null;
        View.TopPanel.SetCount(_inventory.Count(ProductsHelper.Coins));
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        View.LevelClicked += OnLevelPreviewItemClick;
        View.MainMenuLibrary.StageChanged += ShowStage;
        ShowStage();
        if (_whenBack == null) return;
        // The window takes input only when this call is over, and has to before it can give it up.
        Tween.Call(0, _whenBack, _view);
        _whenBack = null;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        View.LevelClicked -= OnLevelPreviewItemClick;
        View.MainMenuLibrary.StageChanged -= ShowStage;
    }

    protected override void ClickStartGame()
    {
        if (CurrentLevel != null) Play(CurrentLevel, ModeOf(CurrentLevel));
    }

    protected override void StartGame()
    {
        Analytics.StartSource = "library";
        Modes.PlayRequest(RequestedMode, GameStartSource.Library, DifficultySelectorState.None);
    }

    /// <summary>The level whose first win led back here, which is celebrated.</summary>
    private Level? FindWonLevel()
    {
        bool isFromMenu = Modes.GameStartSource is GameStartSource.Default or GameStartSource.Library;
        if (!isFromMenu || !Modes.IsCompletedJustNow || Modes.LevelFinishedCount != 1 || Modes.Mode == GameModeType.Replay) return null;
        return Modes.Mode == GameModeType.Premium && !ComboHelper.IsEnabled ? null : Modes.Actual;
    }

    private GameModeType ModeOf(Level level)
    {
        if (level.Equals(_levels.TutorialLevel)) return GameModeType.Tutorial;
        if (level.IsPremium) return _premiumProgress.IsCompleted(level) ? GameModeType.Replay : GameModeType.Premium;
        return _progress.IsComplete(level.Id, level.Index) ? GameModeType.Replay : GameModeType.Default;
    }

    private void ShowStage() => View.TopPanel.Show(View.MainMenuLibrary.IsFolded ? View.MainMenuLibrary.StageInView : null);

    private void OnLevelPreviewItemClick(ScrollItemLevelPreview item)
    {
        if (IsGameOpening || item.Level is not { } level) return;
        bool isWon = level.IsPremium ? _premiumProgress.IsCompleted(level) : _progress.IsComplete(level.Id, level.Index);
        if (level.IsPremium && !isWon && _premiumProgress.IsUnlocked(level))
        {
            if (_premiumProgress.IsPurchased(level)) Play(level, GameModeType.Premium);
            else OfferPremiumLevel(level);
        }
        else if (!level.IsPremium && (level.Equals(CurrentLevel) || !_progress.IsDefaultAvailable)) ClickStartGame();
        else if (isWon && ComboHelper.IsEnabled)
            _manager.Open<ReplayLevelPopupController, ReplayLevelPopupSettings>(new ReplayLevelPopupSettings(level, again => WhenBack(() => Play(again, GameModeType.Replay))), isPopup: true);
        else View.ShowTooltip(item);
    }

    private void OfferPremiumLevel(Level level)
    {
        _manager.Open<BuyPremiumLevelPopupController, BuyPremiumLevelPopupSettings>(
            new BuyPremiumLevelPopupSettings(level, _gameplay.PremiumLevelPrice, PlayPremiumLevel, View.TopPanel.MoveBackward), isPopup: true);
        View.TopPanel.MoveForward();
    }

    private void PlayPremiumLevel(Level level)
    {
        View.TopPanel.SetCount(_inventory.Count(ProductsHelper.Coins));
        View.TopPanel.MoveBackward();
        foreach (var stage in _libraryData)
            if (stage.Cells.Find(cell => cell.Level.Equals(level)) is { } cell) cell.IsPurchased = true;
        View.MainMenuLibrary.Renew();
        WhenBack(() => Play(level, GameModeType.Premium));
    }

    /// <summary>Does something as soon as the popup over the menu is gone.</summary>
    private void WhenBack(Action action)
    {
        if (IsSubscribed) action();
        else _whenBack = action;
    }

    /// <summary>Begins a level, unless the next one of the ladder is missing and can't be had.</summary>
    private void Play(Level level, GameModeType mode)
    {
        if (IsGameOpening) return;
        if (_levelsButton.ActualState == LevelState.Null || _levelsButton.ActualState == LevelState.Download && !ApplicationUtils.IsInternetConnection)
        {
            ShowAlert(AlertMessageType.NoInternet);
            return;
        }
        IsGameOpening = true;
        CurrentLevel = level;
        if (mode == GameModeType.Replay) _replayProgress.SetCurrentLevel(level);
        else _replayProgress.Reset();
        if (mode == GameModeType.Premium) _premiumProgress.SetCurrentLevel(level);
        LoadGameWithAds(mode);
    }
}
