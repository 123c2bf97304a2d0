namespace Twinsight.Game;

/// <summary>The coins that a player has won. They lie ready until he collects them, also when the program ends before that.</summary>
public sealed class WonCoins(IDataService data, MerchantInventory inventory, TwinsightAnalytics analytics)
{
    private const string OwedKey = "winscreen_progress_coins", Reason = "game_process";

    /// <summary>Whoever was led past the page on which he collects his coins, or closed the game there, has them now.</summary>
    public void GiveLeft()
    {
        if (data.GetInt(OwedKey) is var owed and > 0) Give(owed, isDoubled: false);
    }

    public void LayReady(int coins) => data.SetInt(OwedKey, coins);

    /// <summary>The player collects the coins.</summary>
    public void Give(int coins, bool isDoubled)
    {
        // Saved together with the coins, so that there is no moment at which they are lost or come twice.
        data.SetInt(OwedKey, 0);
        inventory.Give(ProductsHelper.Coins, coins);
        analytics.SendGotGameCurrencyEvent(coins, isDoubled, Reason);
    }
}
