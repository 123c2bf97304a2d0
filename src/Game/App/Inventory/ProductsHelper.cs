namespace Twinsight.Game;

/// <summary>The goods of this game.</summary>
public static class ProductsHelper
{
    public static readonly Product Coins = new("coins");
    public static readonly Product Hint = new("hint");
}
