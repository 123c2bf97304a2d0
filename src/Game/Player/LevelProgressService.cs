using System.Text.Json.Serialization;

namespace Twinsight.Game;

/// <summary>Keeps levels that were begun, so that the player finds them as they were left.</summary>
public interface ILevelProgressService
{
    /// <summary>Whether a level is being played, so that there is something to ask for.</summary>
    bool IsInit { get; }

    /// <summary>The lives that were left; 0 when none were noted.</summary>
    int Lives { get; }

    /// <summary>The seconds that were left; 0 when none were noted.</summary>
    int Timer { get; }

    /// <summary>The combo's points, its multiplier, and how full its bar is, in percent.</summary>
    (int Points, int Multiplier, int Timer) ComboData { get; }

    /// <summary>The differences of a level that was begun in a mode, and whether they are found.</summary>
    IReadOnlyDictionary<string, bool> AllObjects(Level? level, GameModeType gameMode = GameModeType.Default);

    void Initialize();

    void Dispose();

    /// <summary>Begins to follow a level, or goes on with it.</summary>
    void SetLevel(Level level, int objToFind, IReadOnlyCollection<string> activeObjects, GameModeType gameMode);

    /// <summary>How much of a level is found in a mode, from 0 to 1.</summary>
    float LevelProgress(Level? level, GameModeType gameMode = GameModeType.Default);

    /// <summary>The level has ended, and will begin anew.</summary>
    void WinOrLose();

    /// <summary>The player has lost, but takes a second chance: what was found is kept again.</summary>
    void GoOn();

    void FindNewObject(string objectName);

    void UpdateLives(int lives);

    void UpdateTimer(float seconds);

    /// <param name="percent">How full the bar is, from 0 to 1.</param>
    void UpdateComboTimer(float percent);

    void UpdateComboCounters(int points, int multiplier);

    /// <summary>Stops following the level.</summary>
    void Reset();

    /// <summary>The player leaves the level, which is saved as it is.</summary>
    void QuitLevel();

    void ResetLevelProgress(Level level, GameModeType gameMode = GameModeType.Default);
}

/// <summary>Keeps begun levels in a file, where each counts until its day comes.</summary>
/// <remarks>It is written with every find and every lost life, so that ending the program takes no find away, and gives no life back.</remarks>
/// <param name="storageService">Where the file lies; null if nothing is to be kept.</param>
public class LevelProgressService(ILevelProgressStorage? storageService, TutorialSettings tutorialSettings, EventsCounter eventsCounter)
    : ILevelProgressService
{
    private const string FileName = "levels_progress.dat";

    private static readonly Dictionary<string, bool> Nothing = [];

    private readonly EndedPlay _ended = new("levels_progress_ended");

    private AllLevelsProgress _all = new();
    private int? _actual;
    private LevelProgress? _actualProgress;
    private bool _isKept, _isSaveDue;

    public bool IsInit => _actualProgress != null;

    public int Lives => Actual.Lives;

    public int Timer => Actual.Timer;

    public (int Points, int Multiplier, int Timer) ComboData => (Actual.ComboPoints, Actual.ComboMultiplier, Actual.Timer);

    private LevelProgress Actual =>
        _actualProgress ?? throw new InvalidOperationException("No level is being played, so nothing is known about one: call SetLevel first.");

    public IReadOnlyDictionary<string, bool> AllObjects(Level? level, GameModeType gameMode) => Find(level, gameMode)?.Objects ?? Nothing;

    public void Initialize()
    {
        if (storageService == null) return;
        QuorAppControllerTws.Instance.LumenFocusChanged += OnFocusChanged;
        if (storageService.LoadData<AllLevelsProgress>(FileName, out var saved)) _all = saved;
        if (_ended.Record is not { } ended) return;
        _ended.Note(ended);
        if (_all.Progress.Remove(ended)) Write();
    }

    public void Dispose() => QuorAppControllerTws.Instance.LumenFocusChanged -= OnFocusChanged;

    public void SetLevel(Level level, int objToFind, IReadOnlyCollection<string> activeObjects, GameModeType gameMode)
    {
        int key = KeyOf(level, gameMode);
        _actual = storageService != null ? key : null;
        // Who plays the tutorial again wants to see all of it.
        _isKept = _actual != null && (!tutorialSettings.IsTutorial(level) || eventsCounter.GetSingle(Counters.TutorialLevelCompleteCount) == 0);
        if (!_isKept)
        {
            _actualProgress = new LevelProgress();
            return;
        }
        _actualProgress = Find(level, gameMode) ?? (_all.Progress[key] = new LevelProgress());
        _actualProgress.ExpirationDate = GameMode.Of(gameMode).KeptUntil(ETime.Now);
        _actualProgress.ObjToFind = objToFind;
        _actualProgress.Reconcile(activeObjects);
    }

    public float LevelProgress(Level? level, GameModeType gameMode)
    {
        // What was just found in the level that is being played is saved only with the next frame.
        var progress = _isKept && level != null && KeyOf(level, gameMode) == _actual ? _actualProgress : Find(level, gameMode);
        return progress != null ? (float)progress.FoundCount / progress.ObjToFind : 0;
    }

    public void WinOrLose()
    {
        _isKept = false;
        if (_actual is not { } key) return;
        _all.Progress.Remove(key);
        _ended.Note(key);
        // By then the win is on its way to the disk: whoever switches the computer off now has the one or the other.
        SaveSoon();
    }

    public void GoOn()
    {
        _isKept = _actual != null;
        SaveSoon();
    }

    public void FindNewObject(string objectName)
    {
        if (!Actual.Objects.ContainsKey(objectName)) return;
        Actual.Objects[objectName] = true;
        SaveSoon();
    }

    public void UpdateLives(int lives)
    {
        if (Actual.Lives == lives) return;
        Actual.Lives = lives;
        SaveSoon();
    }

    public void UpdateTimer(float seconds) => Actual.Timer = (int)MathF.Ceiling(seconds);

    public void UpdateComboTimer(float percent) => Actual.Timer = (int)MathF.Ceiling(percent * 100);

    public void UpdateComboCounters(int points, int multiplier) => (Actual.ComboPoints, Actual.ComboMultiplier) = (points, multiplier);

    public void Reset() => (_actual, _actualProgress, _isKept) = (null, null, false);

    public void QuitLevel()
    {
        // When the first level is played again, what an earlier play has left there goes.
        _isKept = _actual != null;
        Save();
    }

    public void ResetLevelProgress(Level level, GameModeType gameMode)
    {
        _all.Progress.Remove(KeyOf(level, gameMode));
        Write();
    }

    private static int KeyOf(Level level, GameModeType gameMode) =>
        GameMode.Of(gameMode).RecordOf(level) is var record && record == level.Id ? level.Hash : LegacyStringHash.Compute(record);

    /// <remarks>A record whose day has come stays in the file: the clock may have been wrong, and is set right again.</remarks>
    private LevelProgress? Find(Level? level, GameModeType gameMode) =>
        level != null && _all.Progress.TryGetValue(KeyOf(level, gameMode), out var progress) && ETime.Now <= progress.ExpirationDate ? progress : null;

    private void OnFocusChanged(bool hasFocus)
    {
        if (!hasFocus) Save();
    }

    /// <summary>Saves at the end of the frame, when lives, time and combo have heard of the find too: before the player sees it.</summary>
    private void SaveSoon()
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
        if (_isKept && _actual is { } key && _actualProgress != null)
        {
            _ended.Forget(key);
            // Where nothing is found, nothing was begun.
            if (_actualProgress.FoundCount > 0) _all.Progress[key] = _actualProgress;
            else _all.Progress.Remove(key);
        }
        else if (!_isSaveDue) return;
        _isSaveDue = false;
        Write();
    }

    private void Write()
    {
        if (_all.Progress.Count == 0) storageService?.DeleteData(FileName);
        else storageService?.SaveData(FileName, _all);
    }

    /// <summary>What the file holds: each level's record under the hash of <see cref="GameMode.RecordOf"/>.</summary>
    public sealed class AllLevelsProgress
    {
        [JsonPropertyName("p")]
        public Dictionary<int, LevelProgress> Progress { get; set; } = [];
    }
}

/// <summary>Knows only the level that is being played, so that every one begins anew.</summary>
public sealed class LevelProgressEmptyService(TutorialSettings tutorialSettings, EventsCounter eventsCounter)
    : LevelProgressService(null, tutorialSettings, eventsCounter);
