namespace Twinsight.Gallery;

/// <summary>The made-up player's coins and the prices on the gallery's pages, with the game's default values.</summary>
internal static class DemoCoins
{
    /// <summary>The coins that a new player owns after the first reward for wins.</summary>
    public const int Owned = 32;

    /// <summary>The price of a hint, a life, more time or a premium picture.</summary>
    public static int Price => RemoteValues.HintCoinsCost.Default;

    public static int Reward => RemoteValues.CoinsReward.Default;

    /// <summary>The number of wins that earn a coin reward.</summary>
    public static int Wins => RemoteValues.CoinsRewardLevels.Default;
}
