namespace Twinsight.Game;

/// <summary>Counts what the player owns. Every change is saved at once, unless something larger brings it that is saved as a whole.</summary>
public sealed class MerchantInventory(IGet<Product> products, IDataService dataService)
{
    /// <summary>Raised when a product has a new count.</summary>
    public event Action<Product>? Changed;

    /// <summary>The key under which a product's count is saved.</summary>
    public static string Uid(Product product) => "merchant." + product.Uid;

    public Product? Find(string uid) => products.Get(uid);

    public int Count(Product product) => dataService.GetInt(Uid(product));

    public bool Has(Product product) => Count(product) > 0;

    /// <summary>Whether the product was ever counted, also if none is left.</summary>
    public bool Had(Product product) => dataService.HasKey(Uid(product));

    /// <param name="isPartOfWin">Whether a win brings it that is still being counted, and then saved in one piece.</param>
    public void Give(Product product, int quantity, bool isPartOfWin = false)
    {
        // Whoever owns as much as can be counted keeps that.
        if (quantity > 0) Store(product, (int)Math.Min((long)Count(product) + quantity, int.MaxValue), isPartOfWin);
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

    private void Store(Product product, int count, bool isPartOfWin = false)
    {
        dataService.SetInt(Uid(product), count);
        if (!isPartOfWin) dataService.Save();
        Changed?.Invoke(product);
    }
}
