namespace Twinsight.Game;

/// <summary>What the menus do in which a click on a level's picture plays it: begin a level, and offer to play a won one again.</summary>
public abstract class PictureMenuController : MainMenuControllerBase
{
    private readonly DefaultProgressManager _progress = ProjectContext.Require<DefaultProgressManager>();
    private readonly ReplayProgressManager _replayProgress = ProjectContext.Require<ReplayProgressManager>();

    // By then the menu stands still.
    private const double PrepareAfter = 0.8;

    private Action? _whenBack;
    private Level? _replayed;

    public override bool IsPassing => _whenBack != null;

    protected LevelsContent Levels { get; } = ProjectContext.Require<LevelsContent>();

    /// <summary>Whether the ladder has no next level any more, so that each of its levels can be chosen.</summary>
    protected bool IsAllLevelsCompleted => !_progress.IsDefaultAvailable;

    /// <summary>Whether a level may begin now; if not, the player hears that he needs the internet.</summary>
    protected virtual bool CanBegin => true;

    protected override void OnInit()
    {
        base.OnInit();
        ProjectContext.Require<PreviewPackPreloader>().Begin();
        CurrentLevel = _progress.FindActualLevel() ?? Levels.TwsLevels?.levels?.LastOrDefault();
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        if (CurrentLevel is { } next) Tween.Call(PrepareAfter, () => ProjectContext.Require<LevelReader>().PreparePrint(next), _view);
        // The window takes input only when this call is over, and has to before it can give it up.
        if (_whenBack != null) Tween.Call(0, GoOn, _view);
        // Keys go on there too: the next level may be far away, or there is none.
        if (_replayed != null) _view.Last = _view.Node.AllBelow<ScrollItemLevelPreview>().Find(item => _replayed.Equals(item.Level))?.Node.GetBelow<Control>();
        _replayed = null;
    }

    protected override void ClickStartGame()
    {
        if (CurrentLevel != null) Play(CurrentLevel, ModeOf(CurrentLevel));
    }

    /// <summary>The level whose first win led back here, which is celebrated once.</summary>
    protected virtual Level? TakeWonLevel()
    {
        bool isFromMenu = Modes.GameStartSource is GameStartSource.Default or GameStartSource.Library;
        bool isNew = isFromMenu && Modes.IsCompletedJustNow && Modes.LevelFinishedCount == 1 && Modes.Current is { IsRegular: true, IsRepeat: false };
        Modes.IsCompletedJustNow = false;
        return isNew ? Modes.Actual : null;
    }

    /// <summary>The level that was played again just before, if any was: the player goes on leafing from there.</summary>
    protected Level? TakeReplayedLevel()
    {
        _replayed = _replayProgress.Actual;
        _replayProgress.Reset();
        return _replayed;
    }

    protected virtual bool IsWon(Level level) => _progress.IsComplete(level.Id, level.Index);

    protected virtual GameModeType ModeOf(Level level) =>
        level.Equals(Levels.TutorialLevel) ? GameModeType.Tutorial : IsWon(level) ? GameModeType.Replay : GameModeType.Default;

    /// <summary>Begins a level, if one may begin now.</summary>
    protected void Play(Level level, GameModeType mode)
    {
        if (IsGameOpening) return;
        if (!CanBegin)
        {
            ShowAlert(AlertMessageType.NoInternet);
            return;
        }
        IsGameOpening = true;
        CurrentLevel = level;
        _replayProgress.Reset();
        Modes.Choose(mode, level);
        // Its print goes ahead.
        if (_view.Node.AllBelow<ScrollItemLevelPreview>().Find(item => level.Equals(item.Level))?.LetPrintRise() is { } print)
        {
            // Of a level that has to be fetched there is only the small picture, which is seen large now.
            if (!ProjectContext.Require<LevelReader>().Paint(level, print.Widen))
                ProjectContext.Require<PreviewPackManager>().ReadWhole(level.ContentUrl, whole => print.Widen(whole, null));
        }
        LoadGameWithAds(mode);
    }

    protected void ShowReplayLevelPopup(Level level)
    {
        ProjectContext.Require<LevelReader>().PreparePrint(level);
        _manager.Open<ReplayLevelPopupController, ReplayLevelPopupSettings>(
            new ReplayLevelPopupSettings(level, again => WhenBack(() => Play(again, GameModeType.Replay))), isPopup: true);
    }

    /// <summary>Does something as soon as the popup over the menu is gone.</summary>
    protected void WhenBack(Action action)
    {
        if (IsSubscribed) action();
        else _whenBack = action;
    }

    private void GoOn()
    {
        // Another popup may have come in that moment, and speaks first.
        if (!IsSubscribed) return;
        var action = _whenBack;
        _whenBack = null;
        action?.Invoke();
    }
}
