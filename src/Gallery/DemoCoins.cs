namespace Twinsight.Gallery;

/// <summary>What the gallery's player has, and what things cost him: as in the game.</summary>
internal static class DemoCoins
{
    private static readonly GameplaySettings Rules = new();

    /// <summary>What a new player has after the first full row of wins.</summary>
    public const int Owned = 32;

    /// <summary>Of a hint, a life, a minute or a crowned picture.</summary>
    public static int Price => Rules.HintCost;

    public static int Reward => Rules.CoinsReward;

    /// <summary>So many bring the reward.</summary>
    public static int Wins => Rules.CoinsRewardLevels;
}
