namespace Twinsight.Game;

/// <summary>Who hears how a level ends.</summary>
public sealed record GameControllerSettings(Action Win, Action Lose);

/// <summary>Plays one level: turns taps into finds and misses, gives hints, and notices the win.</summary>
public sealed class GameController : IPictureListener, IDisposable
{
    /// <summary>The key of the timer that counts how long the player has taken.</summary>
    public const string SecondsTimer = "anatytics_events_timer";

    private const float ZoomOutTime = 0.1f;

    private readonly GeneratorSettings _generatorSettings;
    private readonly CameraController _cameraController;
    private readonly EventsCounter _eventsCounter;
    private readonly Func<GameWindowSettings, IGameWindow> _openWindow;
    private readonly HintDarkScreen _hintDarkScreen;
    private readonly VibrationController _vibrationController;
    private readonly TutorialController _tutorialController;
    private readonly TwinsightAnalytics _analytics;
    private readonly GameModeController _gameModeController;
    private readonly TimerManager _timerManager;
    private readonly LevelProgressProvider _levelProgressProvider;
    private readonly GameplaySettingsProvider _gameplaySettingsProvider;
    private readonly ICoreController _rules;

    private readonly List<ClickItem> _clickItems = [];
    private readonly Dictionary<string, bool> _imageStatuses = [];
    private GameControllerSettings? _controllerSettings;
    private IGameWindow? _gameWindow;
    private HintItem? _currentHint;
    private int _timerSeconds;
    private bool _isActiveHint, _isZoomUsed, _isOver;

    /// <param name="openWindow">Opens the screen on which the level is played.</param>
    public GameController(
        GeneratorSettings generatorSettings,
        GameplaySettings gameplaySettings,
        CameraController cameraController,
        EventsCounter eventsCounter,
        Func<GameWindowSettings, IGameWindow> openWindow,
        HintDarkScreen hintDarkScreen,
        VibrationController vibrationController,
        TutorialController tutorialController,
        TwinsightAnalytics analytics,
        GameModeController gameModeController,
        TimerManager timerManager,
        LevelProgressProvider levelProgressProvider,
        GameplaySettingsProvider gameplaySettingsProvider,
        IComboEventsDispatcher comboEvents)
    {
        (_generatorSettings, _cameraController, _eventsCounter, _openWindow) = (generatorSettings, cameraController, eventsCounter, openWindow);
        (_hintDarkScreen, _vibrationController, _tutorialController, _analytics) = (hintDarkScreen, vibrationController, tutorialController, analytics);
        (_gameModeController, _timerManager, _levelProgressProvider) = (gameModeController, timerManager, levelProgressProvider);
        _gameplaySettingsProvider = gameplaySettingsProvider;
        IsLivesCore = GameModeHelper.IsLivesGameMode(Mode);
        _rules = !IsLivesCore ? new TimerCoreController(gameplaySettings, gameplaySettingsProvider, timerManager, levelProgressProvider, vibrationController)
            : GameModeHelper.IsComboAllowedInGameMode(Mode) ? new ComboCoreController(
                gameplaySettings, gameplaySettingsProvider, timerManager, levelProgressProvider, comboEvents)
            : new LivesCoreController(gameplaySettings, gameplaySettingsProvider, timerManager, levelProgressProvider);
    }

    /// <summary>Something was found: how many are, and how many there are to find.</summary>
    public event Action<int, int>? FindObjectEvent;

    /// <summary>Whether the level is played with lives, not against the clock.</summary>
    public bool IsLivesCore { get; }

    /// <inheritdoc cref="ICoreController.ComboPoints"/>
    public int ComboPoints => _rules.ComboPoints;

    /// <summary>The marks of what was found.</summary>
    public IReadOnlyList<ClickItem> ClickObjects => _clickItems;

    /// <summary>The screen; there is one from <see cref="Init"/> on.</summary>
    public IGameWindow GameWindow => _gameWindow ?? throw new InvalidOperationException("The level has no screen yet: call Init first.");

    /// <summary>What can be tapped: picture B's differences, then picture A's.</summary>
    public IReadOnlyList<Sprite> SceneImages { get; private set; } = [];

    /// <summary>Whether a hint is shown.</summary>
    internal bool HasHint => _currentHint != null;

    /// <summary>Whether a hint is shown, or was paid for and is about to be.</summary>
    public bool HasActiveHint => HasHint || _isActiveHint;

    /// <summary>The names of the differences, and whether they are found.</summary>
    public IReadOnlyDictionary<string, bool> ImageStatuses => _imageStatuses;

    public GameModeType Mode => _gameModeController.Mode;

    public Level? Actual => _gameModeController.Actual;

    /// <summary>Opens the screen and lets the player begin, or go on.</summary>
    public void Init(GameControllerSettings controllerSettings, IReadOnlyList<Sprite> clickableImages)
    {
        var level = Actual ?? throw new InvalidOperationException("There is no level to be played.");
        (_controllerSettings, SceneImages) = (controllerSettings, clickableImages);
        PlaybackController.PlayPlaylist(nameof(EMusicType.GameMusic));
        _gameModeController.FindedObj = 0;
        foreach (var image in clickableImages) _imageStatuses[image.Node.Name] = false;

        int objToFind = _gameModeController.ObjToFind;
        _gameWindow = _openWindow(new GameWindowSettings(this, level, Mode, objToFind, _gameplaySettingsProvider.LevelProgressEnabled));
        var images = _gameWindow.GameImagesController;
        images.ShowCameras(_cameraController);
        _rules.Init(level, objToFind, clickableImages, Mode, _gameWindow, Lose);
        _timerManager.AddNewTimer(new Timer(SecondsTimer, Timer.Endless, CountSeconds, static () => { }));
        images.SetActiveImages(true);
        images.SetZoomPercents(1);
        _eventsCounter.ResetAllCountersForLevel(level, Mode);
        Restore(level);
        // Whoever plays the first level again knows how, unless the player has asked how it is done.
        if (_gameModeController.LevelFinishedCount == 0 || _gameModeController.GameStartSource == GameStartSource.Settings) _tutorialController.Init(this);
        // Fewer may be asked for by now than were found before the level was left.
        if (_gameModeController.FindedObj >= objToFind) images.Run(WinWhenOpen(images));
    }

    /// <summary>The player taps: something is found there, or it was a miss.</summary>
    public void ImageClick(Vector2 viewPos, Vector2 screenPosition)
    {
        if (_isOver) return;
        var objects = _cameraController.OnClick(viewPos);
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
        if (!_isZoomUsed) _analytics.SendScreenAction("game_screen", "zoom_use", Actual, _gameModeController.Stage, Mode);
        _isZoomUsed = true;
        GameWindow.GameImagesController.SetZoomPercents(value);
        if (_hintDarkScreen.State) _hintDarkScreen.Hide();
    }

    public void ImageZoomEnd() => _tutorialController.ImageZoomEnd();

    /// <summary>A hint was paid for, and is about to be shown.</summary>
    public void SetActiveHint() => _isActiveHint = true;

    /// <summary>Shows where something is that the player has not found.</summary>
    public void CreateHintClick()
    {
        if (_currentHint != null || _isOver) return;
        // Hidden differences count as well: with them, the last one is never the last.
        int left = _imageStatuses.Count(static status => !status.Value);
        var candidates = SceneImages.Where(image => image.Node.ActiveInTree && !_imageStatuses[image.Node.Name]).ToList();
        if (candidates.Count == 0) return;
        var place = candidates[App.Current.Random.Next(candidates.Count)].Node.Position;
        _tutorialController.GiveWay();
        GameWindow.GameImagesController.SetZoomPercents(1);
        var hint = _currentHint = CreateHintObject(place);
        _cameraController.ZoomOut(() =>
        {
            if (_currentHint == hint) hint.Run(Darken(place));
        }, ZoomOutTime);
        _eventsCounter.Increment(Counters.HintsCount, Actual, Mode, 1);
        _rules.CreateHintClick(left);
        SoundsManager.PlaySound(SoundType.GetTip);
    }

    /// <summary>Goes on after a loss, with one life or a minute.</summary>
    public void SecondChance()
    {
        _isOver = false;
        _rules.SecondChance();
        // The loss had taken what was found off the record.
        _levelProgressProvider.Service.QuitLevel();
        _eventsCounter.Increment(Counters.SecondChanceCount, Actual, Mode, 1);
    }

    /// <summary>Finds all that is left, as a tap on each would: for makers, who want to see what comes after the win.</summary>
    public void DebugWin()
    {
        foreach (var image in SceneImages)
        {
            if (!image.Node.ActiveInTree) continue;
            var place = _cameraController.WorldToViewPosition(image.Node.Position, GameCamera.CameraA);
            RightClick([image.Node], GameWindow.GameImagesController.ObjectPositionToScreenViewPositions(place)[0] * App.Current.Screen.Size);
        }
    }

    /// <summary>The player has no life or no time left.</summary>
    public void Lose()
    {
        if (_isOver) return;
        _isOver = true;
        if (_hintDarkScreen.State) _hintDarkScreen.Hide();
        _rules.LoseAction();
        _vibrationController.Haptic(HapticKind.Failure);
        _controllerSettings?.Lose();
    }

    public void Dispose() => _rules.Dispose();

    /// <summary>Puts rings around a place of both pictures.</summary>
    internal HintItem CreateHintObject(Vector2 worldPosition) => Put<HintItem>(HintItem.Blueprint, worldPosition);

    /// <summary>Darkens the screen except for a place of both pictures, and stays there when the window changes its size.</summary>
    internal IEnumerator<Wait> Darken(Vector2 place)
    {
        var images = GameWindow.GameImagesController;
        yield return Wait.Until(() => images.IsInit);
        Vector2[] holes = new Vector2[images.Prints.Count], shown = [];
        do
        {
            float size = images.FindHoles(_cameraController.WorldToViewPosition(place, GameCamera.CameraA), HintDarkScreen.MostHoleSize, holes);
            if (!shown.AsSpan().SequenceEqual(holes)) _hintDarkScreen.Show(shown = [.. holes], size);
            yield return Wait.NextFrame;
        }
        while (_hintDarkScreen.State);
    }

    /// <summary>Finds the first of what was hit that was not found before.</summary>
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
        ClearHint();
        Mark(image, useAnimation: true);
        int count = CountFound(), objToFind = _gameModeController.ObjToFind;
        _rules.FindObject(image.Node.Name, isLast: count >= objToFind);
        _eventsCounter.Set(Counters.LevelComboPoints, Actual, ComboPoints);
        SoundsManager.PlayFindObject(_gameModeController.FindedObj + 1);
        if (count < objToFind) _vibrationController.Haptic(HapticKind.LightImpact);
        FindObjectEvent?.Invoke(count, objToFind);
        GameWindow.SetActiveStarsWithParticle(count, screenPosition, null);
        _gameModeController.FindedObj = count;
        _tutorialController.RightClick(count);
        if (count < objToFind) return;
        Win();
        _tutorialController.WinAction();
    }

    private void MissClick(Vector2 viewPos, Vector2 screenPosition)
    {
        if (_tutorialController.MissClick()) return;
        if (_hintDarkScreen.Covers(screenPosition))
        {
            // Whoever clicks into the dark wants it to go. The hint's rings stay.
            _hintDarkScreen.Hide();
            return;
        }
        _eventsCounter.Increment(Counters.MissesCount, Actual, Mode, 1);
        SoundsManager.PlaySound(SoundType.FindMiss);
        _vibrationController.Haptic(HapticKind.Warning);
        Put<ClickItem>(ClickItem.Blueprint, _cameraController.ViewPointToWorld(viewPos)).CreateMark(false, useAnimation: true);
        _rules.MissClick();
    }

    private void ClearHint()
    {
        _currentHint?.Node.Destroy();
        (_currentHint, _isActiveHint) = (null, false);
        _hintDarkScreen.Lift();
    }

    private void CountSeconds(float elapsed, int delay)
    {
        if (elapsed <= _timerSeconds + 1) return;
        _timerSeconds++;
        _eventsCounter.Increment(Counters.TimeInS, Actual, Mode, 1);
    }

    private void Win()
    {
        _isOver = true;
        _timerManager.Stop(SecondsTimer);
        _rules.WinAction();
        var images = GameWindow.GameImagesController;
        images.RemoveListeners();
        _gameModeController.FinishGame(true);
        _cameraController.ZoomOut(null, ZoomOutTime);
        images.SetZoomPercents(1);
        GameWindow.AnimateOnWin(() => _controllerSettings?.Win(), [.. _clickItems.OrderBy(static mark => mark.Node.Position.X)]);
        _vibrationController.Haptic(HapticKind.Success);
    }

    /// <summary>The player leaves; what was found is there the next time.</summary>
    public void Quit()
    {
        _levelProgressProvider.Service.QuitLevel();
        _tutorialController.Skip();
        _timerManager.Stop(SecondsTimer);
        if (Actual is { } level) _timerManager.Stop(level.Id);
        _gameModeController.QuitGame("back");
    }

    private void Restore(Level level)
    {
        foreach (var (name, isFound) in _levelProgressProvider.Service.AllObjects(level))
        {
            if (!isFound || _imageStatuses.GetValueOrDefault(name, true)) continue;
            Mark(SceneImages.First(image => image.Node.Name == name), useAnimation: false);
            if (CountFound() == _gameModeController.ObjToFind) break;
        }
        _gameModeController.FindedObj = CountFound();
        GameWindow.SetActiveStarsWithoutParticle(_gameModeController.FindedObj);
    }

    private IEnumerator<Wait> WinWhenOpen(GameImagesController images)
    {
        yield return Wait.Until(() => images.IsInit);
        Win();
    }

    /// <summary>What has one name on both pictures is found on both at once, though no more is found than there was to find.</summary>
    private int CountFound() => Math.Min(SceneImages.Count(image => _imageStatuses[image.Node.Name]), _gameModeController.ObjToFind);

    private void Mark(Sprite image, bool useAnimation)
    {
        _imageStatuses[image.Node.Name] = true;
        var mark = Put<ClickItem>(ClickItem.Blueprint, image.Node.Position);
        mark.Node.Name = image.Node.Name;
        mark.CreateMark(true, useAnimation);
        _clickItems.Add(mark);
    }

    private T Put<T>(Template blueprint, Vector2 place) where T : Component
    {
        var node = blueprint.Create();
        (node.Layer, node.Position, node.Z) = (Layers.SortLayerMarks, place, _generatorSettings.ZOther);
        return node.Get<T>()!; // what each blueprint is there for
    }
}
