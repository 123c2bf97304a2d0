/*
 * Drives the library menu: it turns the player's progress into stages of levels, picks the level
 * that the list shows first, and decides what a click on a picture does. OnInit prepares the
 * stages and the first level, Fill hands them to the view's list, and OnSubscribe connects clicks
 * and stage changes until OnUnsubscribe. An accepted click ends in a game, a purchase popup, a
 * replay popup or a tooltip. The list holds the same stages as this class, so a purchase marks the
 * cell there and reloads the list.
 */
namespace Twinsight.Game;

/// <summary>The menu of the library mode: a list of all levels, in which a click on a picture plays the level.</summary>
public sealed class MainMenuLibraryModeController : PictureMenuController
{
    private readonly DefaultProgressManager _progress = ProjectContext.Require<DefaultProgressManager>();
    private readonly PremiumProgressManager _premiumProgress = ProjectContext.Require<PremiumProgressManager>();
    private readonly GameplaySettingsProvider _gameplaySettings = ProjectContext.Require<GameplaySettingsProvider>();
    private readonly MerchantInventory _inventory = ProjectContext.Require<MerchantInventory>();
    private readonly LevelsButtonController _levelsButton = ProjectContext.Require<LevelsButtonController>();

    private List<RowDataStage> _libraryData = [];
    /// <summary>
    /// Set in OnInit and cleared at the end of Fill, so that filling the menu again neither jumps
    /// nor glides.
    /// </summary>
    private Level? _shownFirst, _won;

    public override string ScreenId => "MainScreenLibrary";

    public override Type ViewType => typeof(MainMenuLibraryModeView);

    protected override string StartSource => "library";

    // False if the next level of the ladder is missing and can't be downloaded.
    protected override bool CanStartLevel => _levelsButton.ActualState switch
    {
        LevelState.Available => true,
        LevelState.Download => ApplicationUtils.IsInternetConnection,
        _ => false,
    };

    private MainMenuLibraryModeView View => (MainMenuLibraryModeView)_view;

    public static MainMenuLibraryModeView Build(Node window) =>
        MainMenuLibraryModeView.Build(window, MenuFeatures.Find(), ProjectContext.Require<PreviewPackManager>(), DevicePrefsManager.IsCoinsMode);

    protected override void OnInit()
    {
        base.OnInit();
        // Without a current level the list gets no stages, and Fill has no level to jump or glide
        // to.
        if (CurrentLevel is not { } current) return;
        var won = _won = TakeWonLevel();
        var builder = new LibraryBuilder(Levels, _progress, _premiumProgress, _gameplaySettings, ProjectContext.Require<LevelProgressProvider>().Service);
        _libraryData = builder.GetLibraryData(current, won);
        // The first one that exists is taken. With no replayed level, a win of level 12 opens the
        // list at 12, and Fill then glides to the current level, say 13.
        _shownFirst = TakeReplayedLevel() ?? won ?? (Modes.Current is { IsPremium: true, Actual: { } premium } ? premium : current);
    }

    protected override void Fill()
    {
        base.Fill();
        _levelsButton.SetPlacement(ELevelButtonPlacement.Main);
        // The stages must come before the jump, because JumpTo looks the level up in the rows made
        // from them.
        View.MainMenuLibrary.SetScrollData(_libraryData);
        if (_shownFirst != null) View.MainMenuLibrary.JumpTo(_shownFirst);
        // The won picture flies back to its cell first. After that, the next level may still be out of view.
        if (_won != null && CurrentLevel is { } next) View.MainMenuLibrary.GlideTo(next, ScrollItemLevelPreview.LevelCompleteDuration);
        _shownFirst = _won = null;
        ShowCoins();
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        View.LevelClicked += OnLevelPreviewItemClick;
        View.MainMenuLibrary.StageChanged += ShowStage;
        // The event only reports changes, so the panel has to catch up with the state from before
        // the subscription.
        ShowStage();
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        View.LevelClicked -= OnLevelPreviewItemClick;
        View.MainMenuLibrary.StageChanged -= ShowStage;
        // A picture that is flying back to its cell would be visible over a popup.
        foreach (var item in View.MainMenuLibrary.Node.AllBelow<ScrollItemLevelPreview>()) item.SkipAnimations();
    }

    protected override void ReturnToCurrentLevel()
    {
        if (CurrentLevel != null) View.MainMenuLibrary.ReturnTo(CurrentLevel);
    }

    protected override void StartGame()
    {
        Analytics.StartSource = StartSource;
        Modes.PlayRequest(RequestedMode, GameStartSource.Library, DifficultySelectorState.None);
    }

    /// <summary>
    /// The base is asked in any case, but in premium mode its answer counts only if combos are
    /// enabled.
    /// </summary>
    protected override Level? TakeWonLevel() =>
        base.TakeWonLevel() is { } won && (!Modes.Current.IsPremium || ComboHelper.IsEnabled) ? won : null;

    protected override bool IsWon(Level level) => level.IsPremium ? _premiumProgress.IsCompleted(level) : base.IsWon(level);

    /// <summary>
    /// Once completed, a premium level gets the mode that the base chooses.
    /// </summary>
    protected override GameModeType ModeOf(Level level) => level.IsPremium && !IsWon(level) ? GameModeType.Premium : base.ModeOf(level);

    private void ShowCoins() => View.TopPanel.SetCount(_inventory.Count(ProductsHelper.Coins));

    /// <summary>
    /// The panel gets null while the list shows the header itself, so that the stage isn't named
    /// twice.
    /// </summary>
    private void ShowStage() => View.TopPanel.Show(View.MainMenuLibrary.IsHeaderHidden ? View.MainMenuLibrary.StageInView : null);

    private void OnLevelPreviewItemClick(ScrollItemLevelPreview item)
    {
        if (IsGameOpening || item.Level is not { } level) return;
        bool isWon = IsWon(level);
        // The order of the cases matters. A regular level that is current plays at once, even if
        // it is won, before the replay popup is considered. A premium level that is neither won
        // nor unlocked fails every condition and gets the tooltip, as does a won level that isn't
        // playable directly while combos are disabled.
        if (level.IsPremium && !isWon && _premiumProgress.IsUnlocked(level))
        {
            if (_premiumProgress.IsPurchased(level)) Play(level, GameModeType.Premium);
            else OfferPremiumLevel(level);
        }
        else if (!level.IsPremium && (level.Equals(CurrentLevel) || IsAllLevelsCompleted)) Play(level, ModeOf(level));
        else if (isWon && ComboHelper.IsEnabled) ShowReplayLevelPopup(level);
        else View.ShowTooltip(item);
    }

    private void OfferPremiumLevel(Level level)
    {
        ProjectContext.Require<LevelReader>().PreparePrint(level);
        var settings = new BuyPremiumLevelPopupSettings(level, RemoteValues.PremiumLevelPrice.Value, ShowCoins, PlayPremiumLevel, View.TopPanel.MoveBackward);
        _manager.Open<BuyPremiumLevelPopupController, BuyPremiumLevelPopupSettings>(settings, isPopup: true);
        // PlayPremiumLevel and the last callback in the settings both undo this with MoveBackward.
        View.TopPanel.MoveForward();
    }

    private void PlayPremiumLevel(Level level)
    {
        View.TopPanel.MoveBackward();
        // Levels are compared with Equals, and a stage without this level is passed over.
        foreach (var stage in _libraryData)
            if (stage.Cells.Find(cell => cell.Level.Equals(level)) is { } cell) cell.IsPurchased = true;
        View.MainMenuLibrary.ReloadLevels();
        // The game must wait for the purchase popup, which is still open at this point.
        CallWhenPopupCloses(() => Play(level, GameModeType.Premium));
    }
}
