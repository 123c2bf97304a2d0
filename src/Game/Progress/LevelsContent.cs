namespace Twinsight.Game;

/// <summary>The catalogues of all levels (main ladder, premium, art), and the packages that hold their preview pictures.</summary>
public sealed class LevelsContent
{
    // The ladder is extended by another repetition when the player has passed this part of it.
    private const float _CompletedPercentForNextLoop = 0.8f;

    private const int TutorialVersion = 4;

    private readonly GameplaySettingsProvider _gameplaySettings;
    private readonly EventsCounter _eventsCounter;
    private readonly Dictionary<int, Level> _premiumByIndex = [];
    private Levels? _levels, _premiumLevels, _artLevels;

    public LevelsContent(
        TutorialSettings tutorialSettings, IQuorAbController abController, GameplaySettingsProvider gameplaySettings, EventsCounter eventsCounter)
    {
        (_gameplaySettings, _eventsCounter) = (gameplaySettings, eventsCounter);
        abController.AllTestsStarted.Then(() => TutorialLevel = new Level(tutorialSettings.LevelUrl, true, TutorialVersion));
    }

    /// <summary>Raised when the main ladder has changed.</summary>
    public event Action? LevelUpdated;

    /// <summary>Raised when the list of preview packages has changed; true for coloured previews, false for grey ones.</summary>
    public event Action<bool>? PreviewsPacksUpdated;

    /// <summary>Whether the ladder repeats its levels when the player comes near the end.</summary>
    public static bool TwsLevelsLooping { get; set; }

    /// <summary>The levels of the main ladder, starting with the tutorial level.</summary>
    public Levels? TwsLevels
    {
        get => _levels;
        set
        {
            if (TwsLevelsLooping && value?.levels is { } list) AddRepetitions(list);
            _levels = value;
            if (TutorialLevel != null) value?.levels?.Insert(0, TutorialLevel);
            SetIndexes(value);
            LevelUpdated?.Invoke();
        }
    }

    public Levels? PremiumLevels
    {
        get => _premiumLevels;
        set
        {
            _premiumLevels = value;
            if (value?.levels == null) return;
            new PremiumLevelIntegrator(_gameplaySettings, this).SetIndexes();
            _premiumByIndex.Clear();
            foreach (var level in value.levels) _premiumByIndex.TryAdd(level.Index, level);
        }
    }

    public Levels? ArtLevels
    {
        get => _artLevels;
        set
        {
            _artLevels = value;
            value?.levels?.Insert(0, new Level("/paintpairs/0/1/level", true, 1) { IsArt = true });
            SetIndexes(value);
        }
    }

    /// <summary>The tutorial level; null until all A/B tests have started.</summary>
    public Level? TutorialLevel { get; private set; }

    public Levels EasyLevels { get; } = new();

    public Levels MediumLevels { get; } = new();

    /// <summary>The number of levels on the main ladder.</summary>
    public int LadderLength => TwsLevels?.levels?.Count ?? 0;

    public Levels HardLevels { get; } = new();

    public PreviewPacksInfo? ColorPreviewPackInfoJson { get; private set; }

    public PreviewPacksInfo? GrayPreviewPackInfoJson { get; private set; }

    public bool PremiumLevelsAvailable => _premiumLevels?.levels != null;

    public bool ArtLevelsAvailable => _artLevels != null;

    /// <summary>Whether a premium level is offered before this index of the ladder.</summary>
    public bool HasPremiumLevelWithIndex(int levelIndex) => PremiumLevelsAvailable && _premiumByIndex.ContainsKey(levelIndex);

    /// <summary>Returns the premium level offered before this index. Throws if <see cref="HasPremiumLevelWithIndex"/> is false.</summary>
    public Level GetPremiumLevelWithIndex(int levelIndex) => _premiumByIndex[levelIndex];

    public void SetPreviewPackInfo(PreviewPacksInfo info, bool isColor)
    {
        if (isColor) ColorPreviewPackInfoJson = info;
        else GrayPreviewPackInfoJson = info;
        PreviewsPacksUpdated?.Invoke(isColor);
    }

    /// <summary>Fills the lists of easy, medium and hard levels from the main ladder.</summary>
    public void SortLevelsByDifficult()
    {
        EasyLevels.levels = GetLevelsOfDifficulty("e");
        MediumLevels.levels = GetLevelsOfDifficulty("m");
        HardLevels.levels = GetLevelsOfDifficulty("h");
    }

    /// <summary>Returns all levels with the same difficulty as this one; the whole ladder if the level has no difficulty.</summary>
    public Levels? GetAllLevelsByDifficult(Level? level) => level?.d switch
    {
        "e" => EasyLevels,
        "m" => MediumLevels,
        "h" => HardLevels,
        _ => _levels,
    };

    private static void SetIndexes(Levels? catalogue)
    {
        if (catalogue?.levels is not { } levels) return;
        for (int i = 0; i < levels.Count; i++) levels[i].Index = i;
    }

    private void AddRepetitions(List<Level> levels)
    {
        int count = levels.Count, progress = _eventsCounter.GetSingle(Counters.MainProgress);
        for (int loop = 1; count > 0 && (float)progress / levels.Count >= _CompletedPercentForNextLoop; loop++)
        {
            for (int i = 0; i < count; i++)
            {
                var again = levels[i].Clone();
                again.Loop = loop;
                levels.Add(again);
            }
        }
    }

    private List<Level> GetLevelsOfDifficulty(string difficulty) => _levels?.levels?.FindAll(level => level.d == difficulty) ?? [];
}
