namespace Twinsight.Game;

/// <summary>The coins that the player has won. They are kept until the player collects them, even if the program is closed before.</summary>
public sealed class WonCoins(IDataService dataService, MerchantInventory inventory, TwinsightAnalytics analytics)
{
    private const string OwedKey = "winscreen_progress_coins", Reason = "game_process";

    /// <summary>Gives the coins that the player has won but not collected, for example because the game was closed.</summary>
    public void GiveReserved()
    {
        if (dataService.GetInt(OwedKey) is var owed and > 0) Give(owed, isDoubled: false);
    }

    public void Reserve(int coins) => dataService.SetInt(OwedKey, coins);

    /// <summary>Gives coins to the player, who has collected them.</summary>
    public void Give(int coins, bool isDoubled)
    {
        // Saved together with the coins, so that they can't be lost or given twice.
        dataService.SetInt(OwedKey, 0);
        inventory.Give(ProductsHelper.Coins, coins);
        analytics.SendGotGameCurrencyEvent(coins, isDoubled, Reason);
    }
}
