namespace Twinsight.Game;

/// <summary>The rules of a level where the configuration says nothing.</summary>
/// <remarks>Most of them are parameters too: what players get of these stands in platform.json, and often differs.</remarks>
public sealed record GameplaySettings
{
    /// <summary>The seconds that a second chance gives in a level against the clock.</summary>
    public const int SecondChanceSeconds = 60;

    /// <summary>The timer warns when this part of the time is left, and again at the second.</summary>
    public float TimeAlertFirst { get; init; } = 0.5f;

    public float TimeAlertSecond { get; init; } = 0.25f;

    /// <summary>A hint for the last difference gives time back when no more seconds than these are left.</summary>
    public int TimeToGetBonus { get; init; } = 30;

    public int HintBonusSeconds { get; init; } = 30;

    /// <summary>How long a level may take that is played against the clock.</summary>
    public int Seconds { get; init; } = 120;

    /// <summary>The seconds that a miss costs.</summary>
    public int Mulct { get; init; } = 30;

    public int ObjToFind { get; init; } = 10;

    public int Lives { get; init; } = 3;

    /// <summary>Prices in coins: of a hint, and of a second chance in a level with lives or with a clock.</summary>
    public int HintCost { get; init; } = 9;

    public int LiveCost { get; init; } = 9;

    public int TimeCost { get; init; } = 9;

    /// <summary>How many levels each stage has; the last number holds for all stages after it too.</summary>
    public IReadOnlyList<int> LevelStages { get; init; } = [5, 8, 10];

    /// <summary>0 for no coins, 1 for coins, 2 for coins that come in a chest.</summary>
    public int CoinsMode { get; init; }

    /// <summary>How many won levels earn a reward, and how many coins it is.</summary>
    public int CoinsRewardLevels { get; init; } = 8;

    public int CoinsReward { get; init; } = 17;

    /// <summary>Above 0 the main ladder is played from the level library.</summary>
    public int LibraryMode { get; init; }
}
