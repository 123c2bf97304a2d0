/*
 * Runs the art menu: it turns the ladder of levels into cells, hands them to the row of pictures
 * and to the key counter, and decides what a press on a picture leads to. OnInit has to come
 * first, because Fill and ShowChanges use the cells and levels that it stores. Once subscribed, a
 * routine glides to the next picture and then shows either the welcome popup or the flying keys.
 * Keys that arrive come back through AddKeysToPicture, which stores them and updates the button
 * for earning more.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>The menu of the art mode, in which keys open the levels' pictures. Keys are earned in the picture-pieces game.</summary>
public sealed class MainMenuPaintpairController : PictureMenuController
{
    // The number of visible pictures on each side of the middle one.
    private const int VisibleBesideMiddle = 2;

    private readonly PaintpairHelper _paintpair = ProjectContext.Require<PaintpairHelper>();
    private readonly MainMenuSceneHelper _menuScene = ProjectContext.Require<MainMenuSceneHelper>();

    private List<CellDataLevelPreview> _libraryData = [];
    /// <summary>
    /// Both are set in OnInit and cleared by ShowChanges, so the jump to a first picture and the
    /// glide away from a won one belong to one visit only.
    /// </summary>
    private Level? _shownFirst, _won;
    private bool _isFingerTutorialShowed;

    public override string ScreenId => "MainScreenPaintpair";

    public override Type ViewType => typeof(MainMenuPaintpairView);

    protected override string StartSource => "main";

    private MainMenuPaintpairView View => (MainMenuPaintpairView)_view;

    public static MainMenuPaintpairView Build(Node window) =>
        MainMenuPaintpairView.Build(window, MenuFeatures.Find(), ProjectContext.Require<PreviewPackManager>());

    protected override void OnInit()
    {
        base.OnInit();
        if (CurrentLevel is not { } current) return;
        _won = TakeWonLevel();
        var cells = new PaintpairCells(Levels, ProjectContext.Require<DefaultProgressManager>(), _paintpair);
        _libraryData = cells.Build(current, _won);
        // Only meaningful after Build, which sets it while it goes through the levels.
        _isFingerTutorialShowed = cells.IsFingerTutorialShowed;
        // A replayed level wins over a just won one, and without either the row starts at the next
        // level.
        _shownFirst = TakeReplayedLevel() ?? _won ?? current;
        PrepareView();
        View.Keys.Init(_paintpair.NotDistributedKeys, _libraryData, View.Pictures, AddKeysToPicture);
        // The animation is only shown for new keys, not for those from an earlier session.
        if (!_paintpair.NeedShowKeyAnimation) View.Keys.DistributeKeys();
        if (_isFingerTutorialShowed)
        {
            View.HideControls();
            // Disable is counted, and nothing here cancels this call. If the key animation adds
            // its own pair, the counter goes 1, 2, 1, so the row stays locked during the tutorial.
            View.Pictures.Disable();
        }
        else if (cells.HasToEarnKeys) View.ShowFingerTutorial();
    }

    protected override void Fill()
    {
        base.Fill();
        // The cells must be set before the jump, because JumpTo looks for the level among them and
        // does nothing if it isn't there.
        View.Pictures.SetData(_libraryData);
        UpdateHasOpenPicture();
        if (_shownFirst != null) View.Pictures.JumpTo(_shownFirst);
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        View.LevelClicked += OnLevelPreviewItemClick;
        View.PlayPictavoLevel.Subscribe(PlayNextPicture, StartSource);
        DoAfterPrivacyNotice(() => _view.Run(ShowChanges()));
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        View.LevelClicked -= OnLevelPreviewItemClick;
        View.Keys.StopAnimation();
    }

    protected override void ReturnToCurrentLevel() => View.Pictures.JumpTo(CurrentLevel, glides: true);

    protected override void StartGame()
    {
        Analytics.StartSource = StartSource;
        Modes.PlayRequest(RequestedMode, GameStartSource.Default, DifficultySelectorState.None);
    }

    /// <summary>Scrolls from the won picture to the next one, and shows the welcome popup or the new keys.</summary>
    private IEnumerator<Wait> ShowChanges()
    {
        yield return Wait.Until(() => !_menuScene.IsWaitingForForCrossPromo);
        // The menu may have been left during the wait above.
        if (!IsSubscribed) yield break;
        if (_won != null) View.Pictures.JumpTo(CurrentLevel, glides: true);
        _shownFirst = _won = null;
        // The popup goes first. NeedShowKeyAnimation then stays set, so the keys can still fly
        // when this routine runs again.
        if (_paintpair.ShouldShowPaintpairWelcomePopup) OpenWelcomePopup();
        else if (_paintpair is { NeedShowKeyAnimation: true, NotDistributedKeys: > 0 })
        {
            _paintpair.NeedShowKeyAnimation = false;
            View.Pictures.Disable();
            View.Keys.Play(() =>
            {
                View.Pictures.Enable();
                View.MoveFocusToPictures();
            });
        }
    }

    /// <summary>Prepares the pictures that are visible first.</summary>
    private void PrepareView()
    {
        // With the first picture at index 7, the cells 5 to 9 are prepared. If the level isn't
        // found, the index is -1 and the cells 0 and 1 are prepared.
        int middle = _libraryData.FindIndex(cell => cell.Level.Equals(_shownFirst));
        var seen = _libraryData.Where((_, i) => Math.Abs(i - middle) <= VisibleBesideMiddle);
        ProjectContext.Require<PreviewPackManager>().PrepareNow(seen.Select(static cell => (cell.Level.ContentUrl, cell.IsColored)));
    }

    private void AddKeysToPicture(Level level, int count)
    {
        _paintpair.AddKeysForTwsLevel(level, count);
        // The button has to lose its main role as soon as the last key lands, because
        // MoveFocusToPictures checks that role when the animation ends.
        if (level.Equals(CurrentLevel)) UpdateHasOpenPicture();
    }

    private void UpdateHasOpenPicture() => View.HasOpenPicture = CurrentLevel is { } next && _paintpair.IsLevelOpen(next);

    private void OpenWelcomePopup()
    {
        _paintpair.SetPaintpairWelcomePopupShown();
        Analytics.SendPaintpairWelcomePopupOpened();
        _manager.Open<PaintpairWelcomePopupController, PaintpairWelcomePopupSettings>(
            new PaintpairWelcomePopupSettings(_paintpair.PaintpairKeysPerLevel, _paintpair.PaintpairKeysForMigration,
                _paintpair.PaintpairMigrationTakenCoinsCount, _paintpair.PaintpairMigrationGivenHintsCount, Analytics.SendPaintpairWelcomePopupClosed),
            isPopup: true);
    }

    private void OnLevelPreviewItemClick(ScrollItemLevelPreview item)
    {
        if (IsGameOpening || item.Level is not { } level) return;
        // Keys that are still flying count too.
        View.Keys.StopAnimation();
        // Once all levels are completed there is no next one, so each picture counts as next and
        // skips the replay popup.
        bool isNext = level.Equals(CurrentLevel) || IsAllLevelsCompleted;
        // The order matters: a won level offers a replay before its keys are checked, and the
        // tooltip is left for pictures that have their keys but whose turn hasn't come.
        if (!isNext && IsWon(level) && ComboHelper.IsEnabled) ShowReplayLevelPopup(level);
        else if (!_paintpair.IsLevelOpen(level)) OfferToEarnKeys();
        else if (isNext) Play(level, ModeOf(level));
        else View.ShowTooltip(item);
    }

    /// <summary>Starts the next picture of the picture-pieces game, unless a level is already opening.</summary>
    /// <param name="placement">What the player pressed, for analytics.</param>
    private void PlayNextPicture(string placement)
    {
        if (IsGameOpening) return;
        // Checked before anything changes, so that after this alert the menu is still subscribed
        // and can be used.
        if (NextPictureStarter.Find() == null)
        {
            ShowNoPictureAlert();
            return;
        }
        // Set before Start, so that another press is ignored while the picture or the ad is being
        // prepared.
        IsGameOpening = true;
        Unsubscribe();
        NextPictureStarter.Start(placement, start => StartAfterAd(AdsPlacements.game_start, start), ShowNoPictureAlert);
    }

    private void ShowNoPictureAlert() => ShowAlert(AlertMessageType.NoInternet);

    private void OfferToEarnKeys()
    {
        if (_isFingerTutorialShowed) return;
        // The popup calls this action right after going back, so the start is put off until the
        // popup has closed.
        _manager.Open<NotEnoughKeysPopupController, NotEnoughKeysPopupSettings>(
            new NotEnoughKeysPopupSettings(() => CallWhenPopupCloses(() => PlayNextPicture("not_enough_keys"))), isPopup: true);
    }
}
