namespace Twinsight.Game;

/// <summary>The base of the menus in which a click on a level's picture plays the level, or offers to play a won one again.</summary>
public abstract class PictureMenuController : MainMenuControllerBase
{
    private readonly DefaultProgressManager _progress = ProjectContext.Require<DefaultProgressManager>();
    private readonly ReplayProgressManager _replayProgress = ProjectContext.Require<ReplayProgressManager>();

    // By then the menu's animations are over.
    private const double PrepareDelay = 0.8;

    private Action? _pendingAction;
    private Level? _replayed;

    public override bool IsLeavingForLevel => _pendingAction != null;

    protected LevelsContent Levels { get; } = ProjectContext.Require<LevelsContent>();

    /// <summary>Whether all levels of the ladder are won, so that each of them can be chosen.</summary>
    protected bool IsAllLevelsCompleted => !_progress.IsDefaultAvailable;

    /// <summary>Whether a level may begin now. If not, an alert says that an internet connection is needed.</summary>
    protected virtual bool CanStartLevel => true;

    protected override void OnInit()
    {
        base.OnInit();
        ProjectContext.Require<PreviewPackPreloader>().Start();
        CurrentLevel = _progress.FindActualLevel() ?? Levels.TwsLevels?.levels?.LastOrDefault();
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        if (CurrentLevel is { } next) Tween.Call(PrepareDelay, () => ProjectContext.Require<LevelReader>().PreparePrint(next), _view);
        // The window takes input only after this call, and the action may have to stop that again.
        if (_pendingAction != null) Tween.Call(0, RunPendingAction, _view);
        // The keyboard continues at the level that was played again, because the next one may be far away or missing.
        if (_replayed != null) _view.Last = _view.Node.AllBelow<ScrollItemLevelPreview>().Find(item => _replayed.Equals(item.Level))?.Node.GetBelow<Control>();
        _replayed = null;
    }

    protected override void ClickStartGame()
    {
        if (CurrentLevel != null) Play(CurrentLevel, ModeOf(CurrentLevel));
    }

    /// <summary>Returns the level that was won for the first time just before this menu, once; otherwise null.</summary>
    protected virtual Level? TakeWonLevel()
    {
        bool isFromMenu = Modes.GameStartSource is GameStartSource.Default or GameStartSource.Library;
        bool isNew = isFromMenu && Modes.IsCompletedJustNow && Modes.LevelFinishedCount == 1 && Modes.Current is { IsRegular: true, IsRepeat: false };
        Modes.IsCompletedJustNow = false;
        return isNew ? Modes.Actual : null;
    }

    /// <summary>Returns the level that was played again just before this menu, at which the menu opens; otherwise null.</summary>
    protected Level? TakeReplayedLevel()
    {
        _replayed = _replayProgress.Actual;
        _replayProgress.Reset();
        return _replayed;
    }

    protected virtual bool IsWon(Level level) => _progress.IsComplete(level.Id, level.Index);

    protected virtual GameModeType ModeOf(Level level) =>
        level.Equals(Levels.TutorialLevel) ? GameModeType.Tutorial : IsWon(level) ? GameModeType.Replay : GameModeType.Default;

    /// <summary>Starts a level, if one may begin now.</summary>
    protected void Play(Level level, GameModeType mode)
    {
        if (IsGameOpening) return;
        if (!CanStartLevel)
        {
            ShowAlert(AlertMessageType.NoInternet);
            return;
        }
        IsGameOpening = true;
        CurrentLevel = level;
        _replayProgress.Reset();
        Modes.SetNextLevel(mode, level);
        // A print of the level's picture flies ahead.
        if (_view.Node.AllBelow<ScrollItemLevelPreview>().Find(item => level.Equals(item.Level))?.FlyPrintAhead() is { } print)
        {
            // A level that isn't downloaded yet only has its small picture, which is now shown large.
            if (!ProjectContext.Require<LevelReader>().TryDrawPrint(level, print.ShowWhole))
                ProjectContext.Require<PreviewPackManager>().ReadFullSize(level.ContentUrl, whole => print.ShowWhole(whole, null));
        }
        LoadGameWithAds(mode);
    }

    protected void ShowReplayLevelPopup(Level level)
    {
        ProjectContext.Require<LevelReader>().PreparePrint(level);
        _manager.Open<ReplayLevelPopupController, ReplayLevelPopupSettings>(
            new ReplayLevelPopupSettings(level, again => CallWhenPopupCloses(() => Play(again, GameModeType.Replay))), isPopup: true);
    }

    /// <summary>Calls an action as soon as the popup over the menu is closed.</summary>
    protected void CallWhenPopupCloses(Action action)
    {
        if (IsSubscribed) action();
        else _pendingAction = action;
    }

    private void RunPendingAction()
    {
        // Another popup may have opened in the meantime, and comes first.
        if (!IsSubscribed) return;
        var action = _pendingAction;
        _pendingAction = null;
        action?.Invoke();
    }
}
