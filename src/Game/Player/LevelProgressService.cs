using System.Text.Json.Serialization;

namespace Twinsight.Game;

/// <summary>Saves the progress in levels that were started but not finished.</summary>
public interface ILevelProgressService
{
    /// <summary>Whether a level is being played. The other properties throw if not.</summary>
    bool IsInit { get; }

    /// <summary>The lives left in the current level; 0 if not saved.</summary>
    int Lives { get; }

    /// <summary>The seconds left in the current level; 0 if not saved.</summary>
    int Timer { get; }

    /// <summary>The combo points, the multiplier and the combo timer in percent.</summary>
    (int Points, int Multiplier, int Timer) ComboData { get; }

    /// <summary>Returns the differences of a level in a mode, and whether each has been found.</summary>
    IReadOnlyDictionary<string, bool> AllObjects(Level? level, GameModeType gameMode = GameModeType.Default);

    void Initialize();

    void Dispose();

    /// <summary>Starts or resumes saving the progress of a level.</summary>
    void SetLevel(Level level, int objToFind, IReadOnlyCollection<string> activeObjects, GameModeType gameMode);

    /// <summary>Returns the fraction of the level's differences that have been found, from 0 to 1.</summary>
    float LevelProgress(Level? level, GameModeType gameMode = GameModeType.Default);

    /// <summary>Deletes the progress of the current level after a win or a loss.</summary>
    void WinOrLose();

    /// <summary>Saves progress again when the player continues with a second chance after losing.</summary>
    void ResumeSaving();

    void FindNewObject(string objectName);

    void UpdateLives(int lives);

    void UpdateTimer(float seconds);

    /// <param name="percent">The time left on the combo timer, from 0 to 1.</param>
    void UpdateComboTimer(float percent);

    void UpdateComboCounters(int points, int multiplier);

    /// <summary>Clears the current level without saving.</summary>
    void Reset();

    /// <summary>Saves the progress when the player leaves the level.</summary>
    void QuitLevel();

    void ResetLevelProgress(Level level, GameModeType gameMode = GameModeType.Default);
}

/// <summary>Saves the progress of started levels in a file. Each record has an expiration date.</summary>
/// <remarks>The file is written whenever a difference is found or a life is lost, so that ending the program changes neither.</remarks>
/// <param name="storageService">Reads and writes the file; null to save nothing.</param>
public class LevelProgressService(ILevelProgressStorage? storageService, TutorialSettings tutorialSettings, EventsCounter eventsCounter)
    : ILevelProgressService
{
    private const string FileName = "levels_progress.dat";

    private static readonly Dictionary<string, bool> Nothing = [];

    private readonly FinishedProgressMarker _finishedMarker = new("levels_progress_ended");

    private AllLevelsProgress _all = new();
    private int? _actual;
    private LevelProgress? _actualProgress;
    private bool _shouldSave, _isSaveDue;

    public bool IsInit => _actualProgress != null;

    public int Lives => Actual.Lives;

    public int Timer => Actual.Timer;

    public (int Points, int Multiplier, int Timer) ComboData => (Actual.ComboPoints, Actual.ComboMultiplier, Actual.Timer);

    private LevelProgress Actual =>
        _actualProgress ?? throw new InvalidOperationException("There is no current level: call SetLevel first.");

    public IReadOnlyDictionary<string, bool> AllObjects(Level? level, GameModeType gameMode) => Find(level, gameMode)?.Objects ?? Nothing;

    public void Initialize()
    {
        if (storageService == null) return;
        QuorAppControllerTws.Instance.LumenFocusChanged += OnFocusChanged;
        if (storageService.LoadData<AllLevelsProgress>(FileName, out var saved)) _all = saved;
        if (_finishedMarker.RecordId is not { } ended) return;
        _finishedMarker.Set(ended);
        if (_all.Progress.Remove(ended)) WriteFile();
    }

    public void Dispose() => QuorAppControllerTws.Instance.LumenFocusChanged -= OnFocusChanged;

    public void SetLevel(Level level, int objToFind, IReadOnlyCollection<string> activeObjects, GameModeType gameMode)
    {
        int key = KeyOf(level, gameMode);
        _actual = storageService != null ? key : null;
        // A replayed tutorial starts from the beginning, so its progress isn't saved.
        _shouldSave = _actual != null && (!tutorialSettings.IsTutorial(level) || eventsCounter.GetSingle(Counters.TutorialLevelCompleteCount) == 0);
        if (!_shouldSave)
        {
            _actualProgress = new LevelProgress();
            return;
        }
        _actualProgress = Find(level, gameMode) ?? (_all.Progress[key] = new LevelProgress());
        _actualProgress.ExpirationDate = GameMode.Of(gameMode).GetProgressExpiration(DateHelper.Now);
        _actualProgress.ObjToFind = objToFind;
        _actualProgress.Reconcile(activeObjects);
    }

    public float LevelProgress(Level? level, GameModeType gameMode)
    {
        // Find doesn't return the current level before its first find has been saved, at the end of the frame.
        var progress = _shouldSave && level != null && KeyOf(level, gameMode) == _actual ? _actualProgress : Find(level, gameMode);
        return progress != null ? (float)progress.FoundCount / progress.ObjToFind : 0;
    }

    public void WinOrLose()
    {
        _shouldSave = false;
        if (_actual is not { } key) return;
        _all.Progress.Remove(key);
        _finishedMarker.Set(key);
        // The win is saved before the end of the frame, so after a power cut the player has either the win or the progress.
        ScheduleSave();
    }

    public void ResumeSaving()
    {
        _shouldSave = _actual != null;
        ScheduleSave();
    }

    public void FindNewObject(string objectName)
    {
        if (!Actual.Objects.ContainsKey(objectName)) return;
        Actual.Objects[objectName] = true;
        ScheduleSave();
    }

    public void UpdateLives(int lives)
    {
        if (Actual.Lives == lives) return;
        Actual.Lives = lives;
        ScheduleSave();
    }

    public void UpdateTimer(float seconds) => Actual.Timer = (int)MathF.Ceiling(seconds);

    public void UpdateComboTimer(float percent) => Actual.Timer = (int)MathF.Ceiling(percent * 100);

    public void UpdateComboCounters(int points, int multiplier) => (Actual.ComboPoints, Actual.ComboMultiplier) = (points, multiplier);

    public void Reset() => (_actual, _actualProgress, _shouldSave) = (null, null, false);

    public void QuitLevel()
    {
        // Save even a replayed tutorial, to replace the progress that an earlier play has left.
        _shouldSave = _actual != null;
        Save();
    }

    public void ResetLevelProgress(Level level, GameModeType gameMode)
    {
        _all.Progress.Remove(KeyOf(level, gameMode));
        WriteFile();
    }

    private static int KeyOf(Level level, GameModeType gameMode) =>
        GameMode.Of(gameMode).GetSaveKey(level) is var record && record == level.Id ? level.Hash : LegacyStringHash.Compute(record);

    /// <remarks>Expired records stay in the file, because the system clock may be wrong and corrected later.</remarks>
    private LevelProgress? Find(Level? level, GameModeType gameMode) =>
        level != null && _all.Progress.TryGetValue(KeyOf(level, gameMode), out var progress) && DateHelper.Now <= progress.ExpirationDate ? progress : null;

    private void OnFocusChanged(bool hasFocus)
    {
        if (!hasFocus) Save();
    }

    /// <summary>Saves at the end of the frame, when lives, time and combo have been updated too.</summary>
    private void ScheduleSave()
    {
        if (_isSaveDue) return;
        _isSaveDue = true;
        App.Current.Routines.Run(SaveAtEndOfFrame());
    }

    private IEnumerator<Wait> SaveAtEndOfFrame()
    {
        yield return Wait.EndOfFrame;
        if (_isSaveDue) Save();
    }

    private void Save()
    {
        if (_shouldSave && _actual is { } key && _actualProgress != null)
        {
            _finishedMarker.Clear(key);
            // A level without any difference found doesn't count as started.
            if (_actualProgress.FoundCount > 0) _all.Progress[key] = _actualProgress;
            else _all.Progress.Remove(key);
        }
        else if (!_isSaveDue) return;
        _isSaveDue = false;
        WriteFile();
    }

    private void WriteFile()
    {
        if (_all.Progress.Count == 0) storageService?.DeleteData(FileName);
        else storageService?.SaveData(FileName, _all);
    }

    /// <summary>The contents of the file: progress records by the hash of <see cref="GameMode.GetSaveKey"/>.</summary>
    public sealed class AllLevelsProgress
    {
        [JsonPropertyName("p")]
        public Dictionary<int, LevelProgress> Progress { get; set; } = [];
    }
}

/// <summary>Tracks only the current level and saves nothing, so every level starts from the beginning.</summary>
public sealed class LevelProgressEmptyService(TutorialSettings tutorialSettings, EventsCounter eventsCounter)
    : LevelProgressService(null, tutorialSettings, eventsCounter);
