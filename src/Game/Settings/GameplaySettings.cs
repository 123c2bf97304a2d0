namespace Twinsight.Game;

/// <summary>The default rules of a level, used where the remote configuration has no value.</summary>
/// <remarks>Most values also have a remote parameter. Players then get the value from platform.json, which often differs.</remarks>
public sealed record GameplaySettings
{
    /// <summary>The seconds added by a second chance in a level with a timer.</summary>
    public const int SecondChanceSeconds = 60;

    /// <summary>The timer gives its first warning when this fraction of the time is left.</summary>
    public float TimeAlertFirst { get; init; } = 0.5f;

    /// <summary>The timer gives its second warning when this fraction of the time is left.</summary>
    public float TimeAlertSecond { get; init; } = 0.25f;

    /// <summary>A hint for the last difference adds <see cref="HintBonusSeconds"/> when this many seconds or fewer are left.</summary>
    public int TimeToGetBonus { get; init; } = 30;

    public int HintBonusSeconds { get; init; } = 30;

    /// <summary>The time limit in seconds of a level with a timer.</summary>
    public int Seconds { get; init; } = 120;

    /// <summary>The seconds lost for a wrong tap.</summary>
    public int Mulct { get; init; } = 30;

    public int ObjToFind { get; init; } = 10;

    public int Lives { get; init; } = 3;

    /// <summary>The price of a hint in coins.</summary>
    public int HintCost { get; init; } = 9;

    /// <summary>The price of a second chance in a level with lives, in coins.</summary>
    public int LiveCost { get; init; } = 9;

    /// <summary>The price of a second chance in a level with a timer, in coins.</summary>
    public int TimeCost { get; init; } = 9;

    /// <summary>The number of levels in each stage; the last number applies to all further stages too.</summary>
    public IReadOnlyList<int> LevelStages { get; init; } = [5, 8, 10];

    /// <summary>0 for no coins, 1 for coins, 2 for coins in a chest.</summary>
    public int CoinsMode { get; init; }

    /// <summary>How many levels the player has to win for each coin reward.</summary>
    public int CoinsRewardLevels { get; init; } = 8;

    /// <summary>The number of coins in each coin reward.</summary>
    public int CoinsReward { get; init; } = 17;

    /// <summary>Above 0 the levels of the main ladder are chosen in the level library.</summary>
    public int LibraryMode { get; init; }
}
