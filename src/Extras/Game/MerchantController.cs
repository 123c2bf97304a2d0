namespace Twinsight.Game;

/// <summary>Buys products for other products at the prices of a catalogue.</summary>
public sealed class MerchantController(MerchantInventory inventory, IGet<Purchase> purchases)
{
    public Purchase? LastPurchase { get; set; }

    public Purchase? Find(string uid) => purchases.Get(uid);

    public int Count(string uid) => inventory.Find(uid) is { } product ? Count(product) : 0;

    public int Count(Product product) => inventory.Count(product);

    public bool IsAffordable(Purchase purchase) => purchase.Price.Currency.All(v => Count(v.Product) >= v.Amount);

    /// <summary>Buys and returns true. Returns false without any change if the player can't pay or the purchase doesn't exist.</summary>
    public bool Buy(string uid, Action<Purchase>? handler = null) => Find(uid) is { } purchase && Buy(purchase, handler);

    public bool Buy(Purchase purchase, Action<Purchase>? handler = null)
    {
        if (!IsAffordable(purchase)) return false;
        inventory.Take(purchase.Price.Currency);
        inventory.Give(purchase.Products);
        LastPurchase = purchase;
        handler?.Invoke(purchase);
        return true;
    }
}

/// <summary>Adds or removes several products at once.</summary>
public static class MerchantInventoryExt
{
    public static void Give(this MerchantInventory inventory, Valuable[] valuables)
    {
        foreach (var valuable in valuables) inventory.Give(valuable.Product, valuable.Amount);
    }

    /// <summary>Takes each product whose amount the player owns; skips the others.</summary>
    public static void Take(this MerchantInventory inventory, Valuable[] valuables)
    {
        foreach (var valuable in valuables) inventory.Take(valuable.Product, valuable.Amount);
    }
}
