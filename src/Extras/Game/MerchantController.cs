namespace Twinsight.Game;

/// <summary>Exchanges goods for others at the prices of a catalogue.</summary>
public sealed class MerchantController(MerchantInventory inventory, IGet<Purchase> purchases)
{
    public Purchase? LastPurchase { get; set; }

    public Purchase? Find(string uid) => purchases.Get(uid);

    public int Count(string uid) => inventory.Find(uid) is { } product ? Count(product) : 0;

    public int Count(Product product) => inventory.Count(product);

    public bool IsAffordable(Purchase purchase) => purchase.Price.Currency.All(v => Count(v.Product) >= v.Amount);

    /// <summary>False, and nothing changes, when the player can't pay; also when there is no such purchase.</summary>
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

/// <summary>Gives and takes several goods at once.</summary>
public static class MerchantInventoryExt
{
    public static void Give(this MerchantInventory inventory, Valuable[] valuables)
    {
        foreach (var valuable in valuables) inventory.Give(valuable.Product, valuable.Amount);
    }

    /// <summary>Takes each of the goods that the player can pay.</summary>
    public static void Take(this MerchantInventory inventory, Valuable[] valuables)
    {
        foreach (var valuable in valuables) inventory.Take(valuable.Product, valuable.Amount);
    }
}
