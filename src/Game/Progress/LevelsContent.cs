namespace Twinsight.Game;

/// <summary>All levels that the game knows: the ladder, premium and art levels, and where their small pictures are.</summary>
public sealed class LevelsContent
{
    // The ladder is repeated when the player has come this far on it.
    private const float _CompletedPercentForNextLoop = 0.8f;

    private const int TutorialVersion = 4;

    private readonly GameplaySettingsProvider _gameplaySettingsProvider;
    private readonly EventsCounter _eventsCounter;
    private readonly Dictionary<int, Level> _premiumByIndex = [];
    private Levels? _levels, _premiumLevels, _artLevels;

    public LevelsContent(
        TutorialSettings tutorialSettings, IQuorAbController abController, GameplaySettingsProvider gameplaySettingsProvider, EventsCounter eventsCounter)
    {
        (_gameplaySettingsProvider, _eventsCounter) = (gameplaySettingsProvider, eventsCounter);
        abController.AllTestsStarted.Then(() => TutorialLevel = new Level(tutorialSettings.LevelUrl, true, TutorialVersion));
    }

    /// <summary>Raised when there is a new ladder.</summary>
    public event Action? LevelUpdated;

    /// <summary>Raised when it is newly known where the colour (true) or grey pictures are.</summary>
    public event Action<bool>? PreviewsPacksUpdated;

    /// <summary>Whether the ladder goes on with repeated levels when the player comes near its end.</summary>
    public static bool TwsLevelsLooping { get; set; }

    /// <summary>The ladder, which begins with the tutorial level.</summary>
    public Levels? TwsLevels
    {
        get => _levels;
        set
        {
            if (TwsLevelsLooping && value?.levels is { } list) Repeat(list);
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
            new PremiumLevelIntegrator(_gameplaySettingsProvider, this).SetIndexes();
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

    /// <summary>Null until all A/B tests have started.</summary>
    public Level? TutorialLevel { get; private set; }

    public Levels EasyLevels { get; } = new();

    public Levels MediumLevels { get; } = new();

    /// <summary>How many levels the main ladder has.</summary>
    public int LadderLength => TwsLevels?.levels?.Count ?? 0;

    public Levels HardLevels { get; } = new();

    public PreviewPacksInfo? ColorPreviewPackInfoJson { get; private set; }

    public PreviewPacksInfo? GrayPreviewPackInfoJson { get; private set; }

    public bool PremiumLevelsAvailable => _premiumLevels?.levels != null;

    public bool ArtLevelsAvailable => _artLevels != null;

    /// <summary>Whether a premium level is offered before this place of the ladder.</summary>
    public bool HasPremiumLevelWithIndex(int levelIndex) => PremiumLevelsAvailable && _premiumByIndex.ContainsKey(levelIndex);

    /// <summary>The premium level that is offered there; ask first whether there is one.</summary>
    public Level GetPremiumLevelWithIndex(int levelIndex) => _premiumByIndex[levelIndex];

    public void SetPreviewPackInfo(PreviewPacksInfo info, bool isColor)
    {
        if (isColor) ColorPreviewPackInfoJson = info;
        else GrayPreviewPackInfoJson = info;
        PreviewsPacksUpdated?.Invoke(isColor);
    }

    /// <summary>Sorts the ladder into easy, medium and hard levels.</summary>
    public void SortLevelsByDifficult()
    {
        EasyLevels.levels = OfDifficulty("e");
        MediumLevels.levels = OfDifficulty("m");
        HardLevels.levels = OfDifficulty("h");
    }

    /// <summary>All levels that are as hard as this one; the whole ladder for a level without a difficulty.</summary>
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

    private void Repeat(List<Level> levels)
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

    private List<Level> OfDifficulty(string difficulty) => _levels?.levels?.FindAll(level => level.d == difficulty) ?? [];
}
