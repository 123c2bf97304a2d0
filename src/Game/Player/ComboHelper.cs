namespace Twinsight.Game;

/// <summary>The rules for combo points, and the best medal won in each level. The code calls a medal "token".</summary>
public sealed class ComboHelper
{
    private const string TokenKey = "twinsight_save_token", TokenIndexKey = "twinsight_save_token_index";

    // The highest number of differences for which thresholds are computed. No level has more.
    private const int MaxDifferences = 100;

    private static readonly PerApp<ComboHelper> Last = new();

    private readonly Func<int> _objToFind;
    private readonly IQuorAbController _abController;
    private readonly IDataService _dataService;
    private readonly EventsCounter _eventsCounter;
    private readonly LevelProgressProvider _levelProgress;

    private readonly Dictionary<string, (TokenType Old, TokenType New)> _updateTokenLevels = [];

    // Medal thresholds by number of differences, for levels that can't reach the default thresholds. The defaults have the key 0.
    private readonly Dictionary<int, (int Silver, int Gold)> _pointsConfig = [];
    private int _multiplierMin, _multiplierMax, _multiplierStep, _lastBestMultiplier;
    private float _counterDuration, _counterStep;
    private bool? _enabledForScreenCaster;

    /// <param name="objToFind">Returns the number of differences to find in the current level.</param>
    public ComboHelper(
        Func<int> objToFind,
        IQuorAbController abController,
        IDataService dataService,
        EventsCounter eventsCounter,
        LevelProgressProvider levelProgress)
    {
        (_objToFind, _abController) = (objToFind, abController);
        (_dataService, _eventsCounter, _levelProgress) = (dataService, eventsCounter, levelProgress);
        Last.Value = this;
    }

    /// <summary>Whether levels have combo points.</summary>
    public static bool IsEnabled => Last.Value is { } combo
        && (combo._enabledForScreenCaster ?? (RemoteValues.ComboEnabled.IsOn && DevicePrefsManager.IsLivesMode));

    /// <summary>Overrides <see cref="IsEnabled"/> for screenshots; null for no override. The option <c>--screenshots</c> doesn't use it.</summary>
    public static bool? EnabledForScreenCaster
    {
        get => Instance._enabledForScreenCaster;
        set => Instance._enabledForScreenCaster = value;
    }

    /// <summary>The points for the first difference of a combo.</summary>
    public static int MultiplierMin => Instance._multiplierMin;

    /// <summary>The maximum number of points for a single difference.</summary>
    public static int MultiplierMax => Instance._multiplierMax;

    /// <summary>How many points each difference of a combo is worth more than the previous one.</summary>
    public static int MultiplierStep => Instance._multiplierStep;

    /// <summary>The seconds in which the next difference must be found to keep a new combo.</summary>
    public static float CounterDuration => Instance._counterDuration;

    /// <summary>How many seconds the time limit becomes shorter with each difference of a combo.</summary>
    public static float CounterStep => Instance._counterStep;

    /// <summary>The highest multiplier reached in the last level.</summary>
    public static int LastBestMultiplier
    {
        get => Instance._lastBestMultiplier;
        set => Instance._lastBestMultiplier = value;
    }

    private static ComboHelper Instance =>
        Last.Value ?? throw new InvalidOperationException("There are no combos yet: the game has not created its ComboHelper.");

    public void Initialize() => _abController.AllTestsStarted.Then(() =>
    {
        _multiplierMin = Bounded(RemoteValues.ComboMultiplierMin.Value);
        _multiplierMax = Bounded(RemoteValues.ComboMultiplierMax.Value);
        _multiplierStep = Bounded(RemoteValues.ComboMultiplierStep.Value);
        _counterDuration = RemoteValues.ComboCounterDuration.Value is var duration and > 0 ? duration : 1;
        _counterStep = RemoteValues.ComboCounterStep.Value is var step and > 0 ? step : 0.1f;
        CalculateTokenThresholds(RemoteValues.ComboPointsSilver.Value, RemoteValues.ComboPointsGold.Value);

        // The points of a find are animated one by one, so a very large value would hold up the game.
        static int Bounded(int value) => Math.Clamp(value, 1, 50);
    });

    /// <summary>Returns the maximum number of points in the current level.</summary>
    public static int GetMaxPointsForLevel() => CalculateMaxPointsForLevel(Instance._objToFind());

    public static int CalculateMaxPointsForLevel(int diffCount) => Instance.CalculateMaxPoints(diffCount);

    /// <summary>Returns the points needed for silver and gold in the current level.</summary>
    public static (int Silver, int Gold) GetCurrentLevelPoints() => GetTokenThresholds(Instance._objToFind());

    /// <summary>Returns the points needed for silver and gold in a level with this number of differences.</summary>
    public static (int Silver, int Gold) GetTokenThresholds(int differences)
    {
        var config = Instance._pointsConfig;
        return config.TryGetValue(differences, out var points) ? points : config.GetValueOrDefault(0);
    }

    public static TokenType GetTokenType(int points)
    {
        if (points == 0) return TokenType.None;
        var (silver, gold) = GetCurrentLevelPoints();
        return points >= gold ? TokenType.Gold : points < silver ? TokenType.Bronze : TokenType.Silver;
    }

    /// <summary>Returns the points needed for a medal in the current level.</summary>
    public static int TokenPoints(TokenType type) => type switch
    {
        TokenType.Gold => GetCurrentLevelPoints().Gold,
        TokenType.Silver => GetCurrentLevelPoints().Silver,
        _ => 0,
    };

    public static TokenType GetLevelToken(Level level, GameModeType mode = GameModeType.Default)
    {
        var dataService = Instance._dataService;
        string key = IndexKeyOf(level, mode) is { } indexKey && dataService.HasKey(indexKey) ? indexKey : KeyOf(level, mode);
        return (TokenType)dataService.GetToken(key);
    }

    public static void SetLevelToken(Level level, TokenType token, GameModeType mode = GameModeType.Default)
    {
        var dataService = Instance._dataService;
        dataService.SetToken(KeyOf(level, mode), (int)token);
        if (IndexKeyOf(level, mode) is { } indexKey) dataService.SetToken(indexKey, (int)token);
    }

    /// <summary>Saves the medal earned in the last play of a level, unless the player has a better one in that mode.</summary>
    public static void UpdateLevelToken(Level level, GameModeType mode = GameModeType.Default) =>
        UpdateLevelToken(level, GetTokenType(Instance._eventsCounter.Get(Counters.LevelComboPoints, level)), mode);

    public static void UpdateLevelToken(Level level, TokenType newToken, GameModeType mode = GameModeType.Default)
    {
        var old = GetLevelToken(level, mode);
        if (old >= newToken) return;
        Instance._updateTokenLevels[GameMode.Of(mode).GetSaveKey(level)] = (old, newToken);
        SetLevelToken(level, newToken, mode);
    }

    /// <summary>Whether the player has won a better medal in this level but has not seen the animation for it yet.</summary>
    public static bool NeedShowUpdateTokenAnimation(Level level) => Instance._updateTokenLevels.ContainsKey(level.Id);

    /// <summary>Returns the old and the new medal. Throws if <see cref="NeedShowUpdateTokenAnimation"/> is false for the level.</summary>
    public static (TokenType Old, TokenType New) TokenForUpdateAnimationNotSafe(Level level) => Instance._updateTokenLevels[level.Id];

    public static void TokenUpdateAnimationShown(Level level) => Instance._updateTokenLevels.Remove(level.Id);

    /// <summary>Copies the medals to keys based on the level's index, so that they are kept when the level's path changes.</summary>
    public static void MigrateTokens(IReadOnlyList<Level> levels)
    {
        var dataService = Instance._dataService;
        foreach (var level in levels)
            if (IndexKeyOf(level, GameModeType.Default) is { } indexKey && dataService.HasKey(TokenKey + level.Id) && !dataService.HasKey(indexKey))
                dataService.SetToken(indexKey, dataService.GetToken(TokenKey + level.Id));
    }

    /// <summary>Passes the points, the multiplier and the timer (in percent) of the current level to the callback once they are loaded.</summary>
    public static void RequestInitData(Action<int, int, int> callback)
    {
        var levelProgress = Instance._levelProgress;
        if (levelProgress.Service.IsInit) Answer();
        else RoutineManager.Instance.StartCor(AnswerLater());

        IEnumerator<Wait> AnswerLater()
        {
            while (!levelProgress.Service.IsInit) yield return Wait.NextFrame;
            Answer();
        }

        void Answer()
        {
            var (points, multiplier, timer) = levelProgress.Service.ComboData;
            callback(points, multiplier, Math.Min(timer, 100));
        }
    }

    private static string KeyOf(Level level, GameModeType mode) => TokenKey + GameMode.Of(mode).GetSaveKey(level);

    /// <summary>Returns the key based on the level's index on the ladder; null for premium levels, and for modes with medals of their own.</summary>
    private static string? IndexKeyOf(Level level, GameModeType mode) =>
        level.IsPremium || GameMode.Of(mode).GetSaveKey(level) != level.Id ? null : TokenIndexKey + level.Index;

    /// <summary>Computes lower thresholds for levels with too few differences to reach the default ones.</summary>
    private void CalculateTokenThresholds(int silver, int gold)
    {
        float ratio = (float)silver / gold;
        _pointsConfig[0] = (silver, gold);
        for (int count = 5; count <= MaxDifferences && CalculateMaxPoints(count) is var most && most < gold; count++)
        {
            int lowerGold = (int)MathF.Ceiling(RemoteValues.ComboRecalculatePercent.Value * most);
            _pointsConfig[count] = ((int)MathF.Ceiling(ratio * lowerGold), lowerGold);
        }
    }

    private int CalculateMaxPoints(int diffCount)
    {
        int sum = 0, worth = _multiplierMin;
        for (int find = 0; find < diffCount; find++)
        {
            sum += worth;
            worth = Math.Min(worth + _multiplierStep, _multiplierMax);
        }
        return sum;
    }
}

/// <summary>The medals that can be won in a level.</summary>
public enum TokenType { None = 0, Bronze = 1, Silver = 2, Gold = 3 }
