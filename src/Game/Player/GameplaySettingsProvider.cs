namespace Twinsight.Game;

/// <summary>The rules in force: what the configuration says, or else what was shipped.</summary>
public sealed class GameplaySettingsProvider(GameplaySettings gameplaySettings, IDataService dataService)
{
    public bool TodaysGoalEnabled => throw new NotImplementedException();
    public int TodaysGoalSecretLevelsPerDayCount => throw new NotImplementedException();

    public bool ComboEnabled => throw new NotImplementedException();
    public int ComboMultiplierMin => throw new NotImplementedException();
    public int ComboMultiplierMax => throw new NotImplementedException();
    public int ComboMultiplierStep => throw new NotImplementedException();
    public float ComboCounterDuration => throw new NotImplementedException();
    public float ComboCounterStep => throw new NotImplementedException();
    public int ComboPointsSilver => throw new NotImplementedException();
    public int ComboPointsGold => throw new NotImplementedException();
    public float ComboRecalculatePercent => throw new NotImplementedException();

    public bool LevelProgressEnabled => throw new NotImplementedException();

    public bool PaintpairEnabled => throw new NotImplementedException();
    public int PaintpairKeysPerLevel => throw new NotImplementedException();
    public int PaintpairKeysForOpen => throw new NotImplementedException();
    public int PaintpairFreeLevels => throw new NotImplementedException();
    public int PaintpairFreeHints => throw new NotImplementedException();
    public int PaintpairKeysForMigration => throw new NotImplementedException();

    public bool GsInterEnabled => throw new NotImplementedException();
    public bool GsInterEnabledPictavo => throw new NotImplementedException();
    public int GsInterDelay => throw new NotImplementedException();
    public string GsInterDelayPictavo => throw new NotImplementedException();
    public int GsInterMinSolved => throw new NotImplementedException();
    public bool GsInterEmotions => throw new NotImplementedException();

    public int Seconds => throw new NotImplementedException();
    public int Mulct => throw new NotImplementedException();
    public int Lives => throw new NotImplementedException();
    public bool IsDcLivesMode => throw new NotImplementedException();
    public bool IsLoLivesMode => throw new NotImplementedException();

    public int CoinsMode => throw new NotImplementedException();
    public int CoinsRewardLevels => throw new NotImplementedException();
    public int CoinsReward => throw new NotImplementedException();
    public int HintCoinsCost => throw new NotImplementedException();
    public int TimeCoinsCost => throw new NotImplementedException();
    public int LiveCoinsCost => throw new NotImplementedException();

    /// <summary>The part of the way to the next reward that one won level is.</summary>
    public float CoinsRewardProgressStep => throw new NotImplementedException();

    /// <summary>The coins that the next win brings: a whole reward or nothing.</summary>
    public int NextCoinsReward => throw new NotImplementedException();

    public IReadOnlyList<int> LevelStages => throw new NotImplementedException();

    /// <summary>How many regular levels lie before each premium level.</summary>
    public IReadOnlyList<int> PremiumLevelsPositions => throw new NotImplementedException();

    public int LibraryMode => throw new NotImplementedException();
    public int PremiumLevelPrice => throw new NotImplementedException();
    public bool PremiumLevelsEnabled => throw new NotImplementedException();

    public int GetSecondChanceCost(bool isLives) => throw new NotImplementedException();

    /// <summary>The stage of a level, from 1; 0 when there are no stages.</summary>
    public int GetStage(int levelIndex) => throw new NotImplementedException();

    /// <summary>How many levels a stage has.</summary>
    public int GetStageLevels(int stage) => throw new NotImplementedException();

    /// <summary>How many levels there are up to the end of a stage.</summary>
    public int GetUnlockedLevels(int stage) => throw new NotImplementedException();
}
