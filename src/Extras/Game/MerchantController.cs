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
