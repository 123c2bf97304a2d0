using System.Globalization;

namespace Twinsight.Game;

/// <summary>The rules that follow from the remote values: lives, coin rewards, and the stages of the ladder.</summary>
/// <remarks>Except for the two lists, values are read again on each access and can change during a level.</remarks>
public sealed class GameplaySettingsProvider(GameplaySettings gameplaySettings, IDataService dataService)
{
    /// <summary>The key of the number of levels won since the last coin reward.</summary>
    internal const string WinsForCoinsKey = "winscreen_progress_levels";

    private const int MaxLives = 8, MaxLivesWithCoins = 5;

    private IReadOnlyList<int>? _levelStages, _premiumLevelsPositions;

    /// <summary>The number of lives at the start of a level.</summary>
    public int InitialLives => RemoteValues.Lives.Value is var configured and >= 1
        ? Math.Min(configured, DevicePrefsManager.IsCoinsMode ? MaxLivesWithCoins : MaxLives)
        : RemoteValues.Lives.Default;

    /// <summary>The progress towards the next coin reward that one won level adds, from 0 to 1.</summary>
    public float CoinsRewardProgressStep => 1f / RemoteValues.CoinsRewardLevels.Value;

    /// <summary>The number of the next win towards the next coin reward, starting at 1.</summary>
    public int NextWinForCoins => dataService.GetInt(WinsForCoinsKey) + 1 is var next && next <= RemoteValues.CoinsRewardLevels.Value ? next : 1;

    /// <summary>The coins for the next win: the full reward if that win completes the row, otherwise 0.</summary>
    public int NextCoinsReward => NextWinForCoins == RemoteValues.CoinsRewardLevels.Value ? RemoteValues.CoinsReward.Value : 0;

    /// <summary>The number of levels in each stage; the last number applies to all further stages too.</summary>
    public IReadOnlyList<int> LevelStages => _levelStages ??= FindNumbers(RemoteValues.LevelStages.Value) ?? gameplaySettings.LevelStages;

    /// <summary>The number of regular levels before each premium level, counted from the previous premium level.</summary>
    public IReadOnlyList<int> PremiumLevelsPositions => _premiumLevelsPositions ??= FindNumbers(RemoteValues.PremiumLevelsOrder.Value) ?? [5];

    public int GetSecondChanceCost(bool isLives) => isLives ? RemoteValues.LiveCoinsCost.Value : RemoteValues.TimeCoinsCost.Value;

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

    /// <summary>Parses a comma-separated list such as "5,8,10"; returns null if any part is not a positive number.</summary>
    private static int[]? FindNumbers(string text)
    {
        string[] parts = text.Split(',');
        var numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], CultureInfo.InvariantCulture, out numbers[i]) || numbers[i] <= 0) return null;
        return numbers;
    }
}
