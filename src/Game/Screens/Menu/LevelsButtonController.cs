namespace Twinsight.Game;

/// <summary>Updates a scene's level button: its text, whether the next level can be played, and the progress of the download.</summary>
public sealed class LevelsButtonController(
    PreloadController preloader,
    GameEventSystem gameEvents,
    GameModeController modes,
    ZentHelper zentHelper,
    EventsCounter eventsCounter,
    Ladders ladders,
    LevelProgressProvider levelProgress) : IDisposable
{
    private const string StartKey = "content_level", ContinueKey = "main_button_continue";

    // The way of playing is known before any scene begins, so the ladder is chosen only once.
    private readonly ProgressManager _ladder = ladders.Current;

    private ELevelButtonPlacement _placement;
    private Level? _actualLevel;
    private LevelButton? _levelButton;

    /// <summary>Whether the level shown on the button can be played.</summary>
    public LevelState ActualState { get; private set; }

    public void Initialize()
    {
        gameEvents.ChangeLevelDownloadStateEvent += OnChangeLevelState;
        zentHelper.OnChangeNetworkReachability += OnChangeNetworkReachability;
        zentHelper.UpdateEvent += Tick;
    }

    public void Dispose()
    {
        gameEvents.ChangeLevelDownloadStateEvent -= OnChangeLevelState;
        zentHelper.OnChangeNetworkReachability -= OnChangeNetworkReachability;
        zentHelper.UpdateEvent -= Tick;
    }

    /// <summary>Sets the button to keep up to date.</summary>
    public void SetButton(LevelButton button, ELevelButtonPlacement placement)
    {
        _levelButton = button;
        SetPlacement(placement);
    }

    public void SetPlacement(ELevelButtonPlacement placement)
    {
        _placement = placement;
        UpdateButtonState();
    }

    public void RemoveButton() => _levelButton = null;

    private void Tick()
    {
        if (_levelButton == null || _actualLevel == null) return;
        // No event is raised when a failed download starts again.
        if (ActualState == LevelState.Null && preloader.GetLevelState(_actualLevel) == LevelState.Download) UpdateButtonState();
        if (ActualState == LevelState.Download) _levelButton.SetProgressBarValue(preloader.GetProgress(_actualLevel));
    }

    private void UpdateButtonState()
    {
        _actualLevel = _placement == ELevelButtonPlacement.Win ? _ladder.GetNextActual(modes.Actual) : modes.Actual;
        ActualState = _actualLevel != null ? StateOf(_actualLevel) : FindStateWithoutLevel();
        if (_placement == ELevelButtonPlacement.Win) ShowWinButton();
        else ShowMenuButton();
    }

    private LevelState FindStateWithoutLevel()
    {
        if (!DevicePrefsManager.IsAbDifficultSelector) return StateIn(DifficultySelectorState.None);
        return StateIn(DifficultySelectorState.Easy) == LevelState.Download || StateIn(DifficultySelectorState.Medium) == LevelState.Download
            ? LevelState.Download
            : StateIn(DifficultySelectorState.Hard);

        LevelState StateIn(DifficultySelectorState difficulty) => _ladder.FindActualLevel(difficulty) is { } level ? StateOf(level)
            : DevicePrefsManager.IsAbDifficultSelector ? LevelState.Available
            : LevelState.Null;
    }

    private LevelState StateOf(Level level) => preloader.ShouldSkip(level) ? LevelState.Available : preloader.GetLevelState(level);

    private void ShowMenuButton()
    {
        ActualState = GetNextLevelState();
        if (ActualState != LevelState.Available)
        {
            ShowMissingLevel();
            return;
        }
        var number = Words.Format(StartKey, eventsCounter.GetSingle(Counters.MainProgress) + 1);
        bool isBegun = levelProgress.Service.LevelProgress(ladders.Main.FindActualLevel()) > 0;
        UpdateButtonView(isBegun ? ContinueKey : number, isBegun ? number : default(Words?));
    }

    private void ShowWinButton()
    {
        if (modes.Current.WinButtonText is { } text)
        {
            UpdateButtonView(text);
            return;
        }
        // After the last level of the ladder the player gets a random one, which needs a network connection.
        if (_ladder.GetNextActual(modes.Actual) == null) ActualState = ApplicationUtils.IsInternetConnection ? LevelState.Available : LevelState.Null;
        if (ActualState == LevelState.Available) UpdateButtonView("level_next");
        else ShowMissingLevel();
    }

    /// <summary>Shows that the level is missing. It is being downloaded, or a click says that a network connection is needed.</summary>
    private void ShowMissingLevel()
    {
        bool isOnItsWay = ActualState == LevelState.Download;
        UpdateButtonView(isOnItsWay ? "main_button_download_level" : "main_button_download");
        _levelButton?.Interactable(!isOnItsWay);
        _levelButton?.SetProgressBarState(isOnItsWay);
        _levelButton?.SetProgressBarValue(0);
    }

    private void UpdateButtonView(Words text, Words? additional = null)
    {
        _levelButton?.SetButtonText(text, additional);
        _levelButton?.Interactable(true);
        _levelButton?.SetProgressBarState(false);
    }

    /// <summary>Returns whether the level that a click in the menu would start is on the disk, or can be downloaded.</summary>
    private LevelState GetNextLevelState()
    {
        if (!DevicePrefsManager.IsAbDifficultSelector) return CheckLevelStatus(_ladder.GetNextAvailableLevel(DifficultySelectorState.None));
        foreach (var difficulty in (ReadOnlySpan<DifficultySelectorState>)[DifficultySelectorState.Easy, DifficultySelectorState.Medium,
            DifficultySelectorState.Hard])
            if (CheckLevelStatus(_ladder.GetNextAvailableLevel(difficulty)) is var state and not LevelState.Available) return state;
        return LevelState.Available;
    }

    private LevelState CheckLevelStatus(Level? level)
    {
        bool isOnline = ApplicationUtils.IsInternetConnection;
        if (level == null) return isOnline || DevicePrefsManager.IsAbDifficultSelector ? LevelState.Available : LevelState.Null;
        if (preloader.Exist(level) || preloader.ShouldSkip(level)) return LevelState.Available;
        _actualLevel = level;
        return isOnline ? LevelState.Download : LevelState.Null;
    }

    private void OnChangeLevelState(Level level, LevelState state)
    {
        if (_actualLevel == null || level.Id == _actualLevel.Id) UpdateButtonState();
    }

    private void OnChangeNetworkReachability(Reachability reachability) => UpdateButtonState();
}

/// <summary>The place of a level button: in a menu, or in the window after a win.</summary>
public enum ELevelButtonPlacement { Main, Win }
