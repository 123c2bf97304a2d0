namespace Twinsight.Game;

/// <summary>The callbacks for the end of a level.</summary>
public sealed record GameControllerSettings(Action Win, Action Lose);

/// <summary>Plays one level: turns taps into finds and misses, shows hints and detects the win.</summary>
public sealed class GameController : IPictureListener, IDisposable
{
    /// <summary>The key of the timer that measures how long the player takes.</summary>
    public const string SecondsTimer = "anatytics_events_timer";

    private const float ZoomOutTime = 0.1f;

    private readonly LevelMarks _marks;
    private readonly LevelHints _hints;
    private readonly CameraController _cameras;
    private readonly EventsCounter _eventsCounter;
    private readonly Func<GameWindowSettings, IGameWindow> _openWindow;
    private readonly VibrationController _vibration;
    private readonly TutorialController _tutorialController;
    private readonly TwinsightAnalytics _analytics;
    private readonly GameModeController _modes;
    private readonly TimerManager _timers;
    private readonly LevelProgressProvider _levelProgress;
    private readonly ICoreController _rules;

    private readonly List<ClickItem> _clickItems = [];
    private readonly Dictionary<string, bool> _imageStatuses = [];
    private GameControllerSettings? _controllerSettings;
    private IGameWindow? _gameWindow;
    private int _timerSeconds;
    private bool _isZoomUsed, _isOver;

    /// <param name="openWindow">Opens the screen of the level.</param>
    public GameController(
        LevelMarks marks,
        LevelHints hints,
        ICoreController rules,
        CameraController cameras,
        EventsCounter eventsCounter,
        Func<GameWindowSettings, IGameWindow> openWindow,
        VibrationController vibration,
        TutorialController tutorialController,
        TwinsightAnalytics analytics,
        GameModeController modes,
        TimerManager timers,
        LevelProgressProvider levelProgress)
    {
        (_marks, _hints, _rules, _cameras, _eventsCounter, _openWindow) = (marks, hints, rules, cameras, eventsCounter, openWindow);
        (_vibration, _tutorialController, _analytics) = (vibration, tutorialController, analytics);
        (_modes, _timers, _levelProgress) = (modes, timers, levelProgress);
        IsLivesCore = GameModeHelper.IsLivesGameMode(Mode);
    }

    /// <summary>Raised after a find, with the number of differences found and the number to find.</summary>
    public event Action<int, int>? FindObjectEvent;

    /// <summary>Whether the level is played with lives instead of a time limit.</summary>
    public bool IsLivesCore { get; }

    /// <inheritdoc cref="ICoreController.ComboPoints"/>
    public int ComboPoints => _rules.ComboPoints;

    /// <summary>The marks of the differences found.</summary>
    public IReadOnlyList<ClickItem> ClickObjects => _clickItems;

    /// <summary>The screen of the level, which exists after <see cref="Init"/>.</summary>
    public IGameWindow GameWindow => _gameWindow ?? throw new InvalidOperationException("The level has no screen yet: call Init first.");

    /// <summary>The differences that can be tapped: those of picture B, then those of picture A.</summary>
    public IReadOnlyList<Sprite> SceneImages { get; private set; } = [];

    /// <inheritdoc cref="LevelHints.IsShownOrPending"/>
    public bool HasActiveHint => _hints.IsShownOrPending;

    /// <summary>The names of the differences, each with whether it has been found.</summary>
    public IReadOnlyDictionary<string, bool> ImageStatuses => _imageStatuses;

    public GameModeType Mode => _modes.Mode;

    public Level? Actual => _modes.Actual;

    /// <summary>Opens the screen and starts or resumes the level.</summary>
    public void Init(GameControllerSettings controllerSettings, IReadOnlyList<Sprite> clickableImages)
    {
        var level = Actual ?? throw new InvalidOperationException("There is no current level.");
        (_controllerSettings, SceneImages) = (controllerSettings, clickableImages);
        PlaybackController.PlayPlaylist(nameof(EMusicType.GameMusic));
        _modes.FindedObj = 0;
        foreach (var image in clickableImages) _imageStatuses[image.Node.Name] = false;

        int objToFind = _modes.ObjToFind;
        _gameWindow = _openWindow(new GameWindowSettings(this, level, Mode, objToFind, _levelProgress.IsEnabled));
        var images = _gameWindow.GameImagesController;
        images.ShowCameras(_cameras);
        _rules.Init(level, objToFind, clickableImages, Mode, _gameWindow, Lose);
        _timers.AddNewTimer(new Timer(SecondsTimer, Timer.Endless, CountSeconds, static () => { }));
        images.SetActiveImages(true);
        images.SetZoomPercents(1);
        _eventsCounter.ResetAllCountersForLevel(level, Mode);
        SetInitProgress(level);
        _tutorialController.Init(this);
        // The number of differences to find may have been lowered since the level was interrupted. The level is then won at once.
        if (_modes.FindedObj >= objToFind) images.Run(CallWhenReady(WinAction));
    }

    /// <summary>Handles a tap on a picture, which is a find or a miss.</summary>
    public void ImageClick(Vector2 viewPos, Vector2 screenPosition)
    {
        if (_isOver) return;
        var objects = _cameras.OnClick(viewPos);
        if (objects.Count == 0)
        {
            MissClick(viewPos, screenPosition);
            return;
        }
        RightClick(objects, screenPosition);
        if (!_isOver) _tutorialController.ImageClick();
    }

    public void ImageZoom(float value)
    {
        if (!_isZoomUsed) _analytics.SendScreenAction("game_screen", "zoom_use", Actual, _modes.Stage, Mode);
        _isZoomUsed = true;
        GameWindow.GameImagesController.SetZoomPercents(value);
        _hints.RemoveDarkness();
    }

    public void ImageZoomEnd() => _tutorialController.ImageZoomEnd();

    /// <inheritdoc cref="LevelHints.SetPending"/>
    public void SetActiveHint() => _hints.SetPending();

    /// <summary>Shows a hint at a random difference that has not been found yet.</summary>
    public void CreateHintClick()
    {
        if (_hints.IsShown || _isOver) return;
        // Hidden differences are included, so in a level that has some, no hint counts as the one for the last difference.
        int left = _imageStatuses.Count(static status => !status.Value);
        var candidates = SceneImages.Where(image => image.Node.ActiveInTree && !_imageStatuses[image.Node.Name]).ToList();
        if (candidates.Count == 0) return;
        var (place, size) = DifferenceMiddle.Around(candidates[App.Current.Random.Next(candidates.Count)]);
        _hints.Show(place, size, GameWindow.GameImagesController);
        _eventsCounter.Increment(Counters.HintsCount, Actual, Mode, 1);
        _rules.CreateHintClick(left);
        SoundsManager.PlaySound(SoundType.GetTip);
    }

    /// <summary>Continues the level after a loss, with an additional life or minute.</summary>
    public void SecondChance()
    {
        _isOver = false;
        _rules.SecondChance();
        _levelProgress.Service.ResumeSaving();
        _eventsCounter.Increment(Counters.SecondChanceCount, Actual, Mode, 1);
    }

    /// <summary>Finds all remaining differences as if they were tapped. For developers who want to see what follows a win.</summary>
    public void DebugWin()
    {
        foreach (var image in SceneImages)
        {
            if (!image.Node.ActiveInTree) continue;
            var place = _cameras.WorldToViewPosition(image.Node.Position, GameCamera.CameraA);
            RightClick([image.Node], GameWindow.GameImagesController.ObjectPositionToScreenViewPositions(place)[0] * App.Current.Screen.Size);
        }
    }

    /// <summary>Ends the level as lost, because no life or no time is left.</summary>
    public void Lose()
    {
        if (_isOver) return;
        _isOver = true;
        _hints.RemoveDarkness();
        _rules.LoseAction();
        _vibration.Haptic(HapticKind.Failure);
        _controllerSettings?.Lose();
    }

    public void Dispose() => _rules.Dispose();

    /// <summary>Finds the first of the tapped differences that has not been found before.</summary>
    private void RightClick(List<Node> objects, Vector2 screenPosition)
    {
        if (_isOver) return;
        foreach (var image in SceneImages)
        {
            string name = image.Node.Name;
            if (_imageStatuses[name] || !objects.Exists(hit => hit.Name == name)) continue;
            Find(image, screenPosition);
            return;
        }
    }

    private void Find(Sprite image, Vector2 screenPosition)
    {
        _hints.ClearHint();
        MarkAsFound(image, useAnimation: true);
        int count = CountFound(), objToFind = _modes.ObjToFind;
        _rules.FindObject(image.Node.Name, isLast: count >= objToFind);
        _eventsCounter.Set(Counters.LevelComboPoints, Actual, ComboPoints);
        SoundsManager.PlayFindObject(_modes.FindedObj + 1);
        if (count < objToFind) _vibration.Haptic(HapticKind.LightImpact);
        FindObjectEvent?.Invoke(count, objToFind);
        GameWindow.SetActiveStarsWithParticle(count, screenPosition, null);
        _modes.FindedObj = count;
        _tutorialController.RightClick(count);
        if (count < objToFind) return;
        WinAction();
        _tutorialController.WinAction();
    }

    private void MissClick(Vector2 viewPos, Vector2 screenPosition)
    {
        _eventsCounter.Increment(Counters.MissesCount, Actual, Mode, 1);
        SoundsManager.PlaySound(SoundType.FindMiss);
        _vibration.Haptic(HapticKind.Warning);
        _marks.Put<ClickItem>(ClickItem.Blueprint, _cameras.ViewPointToWorld(viewPos)).CreateMark(false, useAnimation: true);
        GameWindow.GameImagesController.Shake(screenPosition);
        _rules.MissClick();
    }

    private void CountSeconds(float elapsed, int delay)
    {
        if (elapsed <= _timerSeconds + 1) return;
        _timerSeconds++;
        _eventsCounter.Increment(Counters.TimeInS, Actual, Mode, 1);
    }

    private void WinAction()
    {
        _isOver = true;
        _timers.Stop(SecondsTimer);
        _rules.WinAction();
        var images = GameWindow.GameImagesController;
        images.RemoveListeners();
        _modes.FinishGame(true);
        _cameras.ZoomOut(null, ZoomOutTime);
        images.SetZoomPercents(1);
        GameWindow.AnimateOnWin(() => _controllerSettings?.Win(), [.. _clickItems.OrderBy(static mark => mark.Node.Position.X)]);
        _vibration.Haptic(HapticKind.Success);
    }

    /// <summary>Ends the level when the player leaves it. The differences found are restored the next time.</summary>
    public void Quit()
    {
        _levelProgress.Service.QuitLevel();
        _tutorialController.Skip();
        _timers.Stop(SecondsTimer);
        if (Actual is { } level) _timers.Stop(level.Id);
        _modes.QuitGame("back");
    }

    private void SetInitProgress(Level level)
    {
        foreach (var (name, isFound) in _levelProgress.Service.AllObjects(level, Mode))
        {
            if (!isFound || _imageStatuses.GetValueOrDefault(name, true)) continue;
            MarkAsFound(SceneImages.First(image => image.Node.Name == name), useAnimation: false);
            if (CountFound() == _modes.ObjToFind) break;
        }
        _modes.FindedObj = CountFound();
        GameWindow.SetActiveStarsWithoutParticle(_modes.FindedObj);
    }

    private IEnumerator<Wait> CallWhenReady(Action then)
    {
        yield return Wait.Until(() => GameWindow.GameImagesController.IsInit);
        then();
    }

    /// <summary>Returns how many differences are found. A name on both pictures counts twice, so the result is capped at the number to find.</summary>
    private int CountFound() => Math.Min(SceneImages.Count(image => _imageStatuses[image.Node.Name]), _modes.ObjToFind);

    private void MarkAsFound(Sprite image, bool useAnimation)
    {
        _imageStatuses[image.Node.Name] = true;
        var (middle, size) = DifferenceMiddle.Around(image);
        var mark = _marks.Put<ClickItem>(ClickItem.Blueprint, middle, size);
        mark.Node.Name = image.Node.Name;
        mark.CreateMark(true, useAnimation);
        _clickItems.Add(mark);
    }
}
