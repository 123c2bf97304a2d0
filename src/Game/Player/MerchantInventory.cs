namespace Twinsight.Game;

/// <summary>Counts what the player owns. Every change is saved at once.</summary>
public sealed class MerchantInventory(IGet<Product> products, IDataService dataService)
{
    /// <summary>Raised after the new count of a product has been saved.</summary>
    public event Action<Product>? Changed;

    /// <summary>The key under which a product's count is saved.</summary>
    public static string Uid(Product product) => "merchant." + product.Uid;

    public Product? Find(string uid) => products.Get(uid);

    public int Count(Product product) => dataService.GetInt(Uid(product));

    public bool Has(Product product) => Count(product) > 0;

    /// <summary>Whether the product was ever counted, also if none is left.</summary>
    public bool Had(Product product) => dataService.HasKey(Uid(product));

    public void Give(Product product, int quantity)
    {
        // Whoever owns as much as can be counted keeps that.
        if (quantity > 0) Store(product, (int)Math.Min((long)Count(product) + quantity, int.MaxValue));
    }

    /// <summary>Takes all of a quantity, or nothing when the player does not own that much.</summary>
    public void Take(Product product, int quantity)
    {
        int count = Count(product);
        if (quantity > 0 && quantity <= count) Store(product, count - quantity);
    }

    public void Set(Product product, int quantity)
    {
        if (!Had(product) || Count(product) != quantity) Store(product, quantity);
    }

    private void Store(Product product, int count)
    {
        dataService.SetInt(Uid(product), count);
        dataService.Save();
        Changed?.Invoke(product);
    }
}
