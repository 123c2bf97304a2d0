using System.Globalization;

namespace Twinsight.Game;

/// <summary>The rules in force: what the configuration says, or else <see cref="GameplaySettings"/>.</summary>
/// <remarks>Everything but the two lists is read anew each time. Whoever needs a value for a whole level asks once, when it begins.</remarks>
public sealed class GameplaySettingsProvider(GameplaySettings gameplaySettings, IDataService dataService)
{
    /// <summary>Under which the won levels are counted since the last coins.</summary>
    internal const string WinsForCoinsKey = "winscreen_progress_levels";

    private const int MostLives = 8, MostLivesWithCoins = 5;

    private IReadOnlyList<int>? _levelStages, _premiumLevelsPositions;

    public bool TodaysGoalEnabled => IsOn("tdg_enabled");
    public int TodaysGoalSecretLevelsPerDayCount => dataService.GetInt("tdg_secret_levels_per_day_count", 1);

    public bool ComboEnabled => IsOn("combo_enabled", true);
    public int ComboMultiplierMin => dataService.GetInt("combo_multiplier_min", 1);
    public int ComboMultiplierMax => dataService.GetInt("combo_multiplier_max", 10);
    public int ComboMultiplierStep => dataService.GetInt("combo_multiplier_step", 1);
    public float ComboCounterDuration => dataService.GetFloat("combo_counter_duration", 10);
    public float ComboCounterStep => dataService.GetFloat("combo_counter_step", 0.3f);
    public int ComboPointsSilver => dataService.GetInt("combo_points_silver", 25);
    public int ComboPointsGold => dataService.GetInt("combo_points_gold", 50);
    public float ComboRecalculatePercent => dataService.GetFloat("combo_recalculate_percent", 0.9f);

    public bool LevelProgressEnabled => IsOn("level_progress_enabled");

    public bool PaintpairEnabled => IsOn("paintpair_enabled");
    public int PaintpairKeysPerLevel => NotNegative("paintpair_keys_per_level", 9);
    public int PaintpairKeysForOpen => dataService.GetInt("paintpair_keys_for_open", 5);
    public int PaintpairFreeLevels => dataService.GetInt("paintpair_free_levels", 2);
    public int PaintpairFreeHints => NotNegative("paintpair_free_hints", 0);
    public int PaintpairKeysForMigration => NotNegative("paintpair_keys_for_migration", 35);

    public bool GsInterEnabled => IsOn("gsinter_state");
    public bool GsInterEnabledPictavo => IsOn("gsinter_state_pictavo", true);
    public int GsInterDelay => dataService.GetInt("gsinter_delay", 155);
    public string GsInterDelayPictavo => dataService.GetString("gsinter_delay_pictavo", "1=3600,4=180");
    public int GsInterMinSolved => dataService.GetInt("gsinter_min_solved", 1);
    public bool GsInterEmotions => IsOn("gsinter_emotions");

    public int Seconds => dataService.GetInt("timer_seconds", gameplaySettings.Seconds);
    public int Lives => dataService.GetInt("lives_count", gameplaySettings.Lives);

    /// <summary>The lives with which a level begins.</summary>
    public int LivesAtFirst =>
        Lives is var configured and >= 1 ? Math.Min(configured, DevicePrefsManager.IsCoinsMode ? MostLivesWithCoins : MostLives) : gameplaySettings.Lives;

    public int CoinsMode => dataService.GetInt("coins_mode", gameplaySettings.CoinsMode);
    public int CoinsRewardLevels => Math.Max(1, dataService.GetInt("coins_reward_levels", gameplaySettings.CoinsRewardLevels));
    public int CoinsReward => NotNegative("coins_reward", gameplaySettings.CoinsReward);
    public int HintCoinsCost => NotNegative("hint_coins_cost", gameplaySettings.HintCost);
    public int TimeCoinsCost => NotNegative("time_coins_cost", gameplaySettings.TimeCost);
    public int LiveCoinsCost => NotNegative("live_coins_cost", gameplaySettings.LiveCost);

    /// <summary>The part of the way to the next reward that one won level is.</summary>
    public float CoinsRewardProgressStep => 1f / CoinsRewardLevels;

    /// <summary>The number of the next win on the way to coins. After a full row, or when a shorter one is asked for now, that begins anew.</summary>
    public int NextWinForCoins => dataService.GetInt(WinsForCoinsKey) + 1 is var next && next <= CoinsRewardLevels ? next : 1;

    /// <summary>The coins that the next win brings: a whole reward or nothing.</summary>
    public int NextCoinsReward => NextWinForCoins == CoinsRewardLevels ? CoinsReward : 0;

    /// <summary>How many levels each stage has; the last number holds for all stages after it too.</summary>
    public IReadOnlyList<int> LevelStages => _levelStages ??= Numbers("level_stages") ?? gameplaySettings.LevelStages;

    /// <summary>How many regular levels lie before each premium level, counted from the one before.</summary>
    public IReadOnlyList<int> PremiumLevelsPositions => _premiumLevelsPositions ??= Numbers("prem_lvls_order") ?? [5];

    public int LibraryMode => dataService.GetInt("library_mode", gameplaySettings.LibraryMode);
    public int PremiumLevelPrice => NotNegative("prem_lvls_cost", 9);

    public bool PremiumLevelsEnabled => IsOn("prem_levels");

    public int GetSecondChanceCost(bool isLives) => isLives ? LiveCoinsCost : TimeCoinsCost;

    /// <summary>The stage of a level, from 1; 0 when there are no stages.</summary>
    public int GetStage(int levelIndex)
    {
        if (LevelStages.Count == 0) return 0;
        int stage = 1;
        while (levelIndex >= GetStageLevels(stage)) levelIndex -= GetStageLevels(stage++);
        return stage;
    }

    /// <summary>How many levels a stage has.</summary>
    public int GetStageLevels(int stage) =>
        stage <= 0 || LevelStages.Count == 0 ? 0 : LevelStages[Math.Min(stage, LevelStages.Count) - 1];

    /// <summary>How many levels there are up to the end of a stage.</summary>
    public int GetUnlockedLevels(int stage)
    {
        int levels = 0;
        for (int i = 1; i <= stage; i++) levels += GetStageLevels(i);
        return levels;
    }

    private bool IsOn(string key, bool otherwise = false) => dataService.GetBool(key, otherwise);

    private int NotNegative(string key, int otherwise) => Math.Max(0, dataService.GetInt(key, otherwise));

    /// <summary>The numbers of a text such as "5,8,10", or null when any of them is none or below 1.</summary>
    private int[]? Numbers(string key)
    {
        string[] parts = dataService.GetString(key).Split(',');
        var numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i]) || numbers[i] <= 0) return null;
        return numbers;
    }
}
