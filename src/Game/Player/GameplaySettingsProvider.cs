using System.Globalization;

namespace Twinsight.Game;

/// <summary>The current rules of the game, read from the remote configuration with <see cref="GameplaySettings"/> as the default.</summary>
/// <remarks>Except for the two lists, values are read again on each access and can change during a level.</remarks>
public sealed class GameplaySettingsProvider(GameplaySettings gameplaySettings, IDataService dataService)
{
    /// <summary>The key of the number of levels won since the last coin reward.</summary>
    internal const string WinsForCoinsKey = "winscreen_progress_levels";

    private const int MaxLives = 8, MaxLivesWithCoins = 5;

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

    /// <summary>The seconds away from the program after which a level is left for the menu.</summary>
    public int MaxAbsenceSeconds => dataService.GetInt("ss_delay", 900);

    public bool PaintpairEnabled => IsOn("paintpair_enabled");
    public int PaintpairKeysPerLevel => GetNonNegative("paintpair_keys_per_level", 9);
    public int PaintpairKeysForOpen => dataService.GetInt("paintpair_keys_for_open", 5);
    public int PaintpairFreeLevels => dataService.GetInt("paintpair_free_levels", 2);
    public int PaintpairFreeHints => GetNonNegative("paintpair_free_hints", 0);
    public int PaintpairKeysForMigration => GetNonNegative("paintpair_keys_for_migration", 35);

    public bool BannerVisible => IsOn("banner_visible", true);

    public bool GsInterEnabled => IsOn("gsinter_state");
    public bool GsInterEnabledPictavo => IsOn("gsinter_state_pictavo", true);
    public int GsInterDelay => dataService.GetInt("gsinter_delay", 155);
    public string GsInterDelayPictavo => dataService.GetString("gsinter_delay_pictavo", "1=3600,4=180");
    public int GsInterMinSolved => dataService.GetInt("gsinter_min_solved", 1);
    public bool GsInterEmotions => IsOn("gsinter_emotions");

    public int Seconds => dataService.GetInt("timer_seconds", gameplaySettings.Seconds);
    public int Lives => dataService.GetInt("lives_count", gameplaySettings.Lives);

    /// <summary>The number of lives at the start of a level.</summary>
    public int InitialLives =>
        Lives is var configured and >= 1 ? Math.Min(configured, DevicePrefsManager.IsCoinsMode ? MaxLivesWithCoins : MaxLives) : gameplaySettings.Lives;

    public int CoinsMode => dataService.GetInt("coins_mode", gameplaySettings.CoinsMode);
    public int CoinsRewardLevels => Math.Max(1, dataService.GetInt("coins_reward_levels", gameplaySettings.CoinsRewardLevels));
    public int CoinsReward => GetNonNegative("coins_reward", gameplaySettings.CoinsReward);
    public int HintCoinsCost => GetNonNegative("hint_coins_cost", gameplaySettings.HintCost);
    public int TimeCoinsCost => GetNonNegative("time_coins_cost", gameplaySettings.TimeCost);
    public int LiveCoinsCost => GetNonNegative("live_coins_cost", gameplaySettings.LiveCost);

    /// <summary>The progress towards the next coin reward that one won level adds, from 0 to 1.</summary>
    public float CoinsRewardProgressStep => 1f / CoinsRewardLevels;

    /// <summary>The number of the next win towards the next coin reward, from 1 to <see cref="CoinsRewardLevels"/>.</summary>
    public int NextWinForCoins => dataService.GetInt(WinsForCoinsKey) + 1 is var next && next <= CoinsRewardLevels ? next : 1;

    /// <summary>The coins for the next win: the full reward if that win completes the row, otherwise 0.</summary>
    public int NextCoinsReward => NextWinForCoins == CoinsRewardLevels ? CoinsReward : 0;

    /// <summary>The number of levels in each stage; the last number applies to all further stages too.</summary>
    public IReadOnlyList<int> LevelStages => _levelStages ??= FindNumbers("level_stages") ?? gameplaySettings.LevelStages;

    /// <summary>The number of regular levels before each premium level, counted from the previous premium level.</summary>
    public IReadOnlyList<int> PremiumLevelsPositions => _premiumLevelsPositions ??= FindNumbers("prem_lvls_order") ?? [5];

    public int LibraryMode => dataService.GetInt("library_mode", gameplaySettings.LibraryMode);
    public int PremiumLevelPrice => GetNonNegative("prem_lvls_cost", 9);

    public bool PremiumLevelsEnabled => IsOn("prem_levels");

    public int GetSecondChanceCost(bool isLives) => isLives ? LiveCoinsCost : TimeCoinsCost;

    /// <summary>Returns the stage of a level, starting at 1; 0 if there are no stages.</summary>
    public int GetStage(int levelIndex)
    {
        if (LevelStages.Count == 0) return 0;
        int stage = 1;
        while (levelIndex >= GetStageLevels(stage)) levelIndex -= GetStageLevels(stage++);
        return stage;
    }

    /// <summary>Returns the number of levels in a stage.</summary>
    public int GetStageLevels(int stage) =>
        stage <= 0 || LevelStages.Count == 0 ? 0 : LevelStages[Math.Min(stage, LevelStages.Count) - 1];

    /// <summary>Returns the total number of levels up to the end of a stage.</summary>
    public int GetUnlockedLevels(int stage)
    {
        int levels = 0;
        for (int i = 1; i <= stage; i++) levels += GetStageLevels(i);
        return levels;
    }

    private bool IsOn(string key, bool otherwise = false) => dataService.GetBool(key, otherwise);

    private int GetNonNegative(string key, int otherwise) => Math.Max(0, dataService.GetInt(key, otherwise));

    /// <summary>Parses a comma-separated list such as "5,8,10"; returns null if any part is not a positive number.</summary>
    private int[]? FindNumbers(string key)
    {
        string[] parts = dataService.GetString(key).Split(',');
        var numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i]) || numbers[i] <= 0) return null;
        return numbers;
    }
}
