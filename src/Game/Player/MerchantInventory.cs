namespace Twinsight.Game;

/// <summary>Stores how many of each product the player owns. Changes are saved immediately, except for those that are part of a win.</summary>
public sealed class MerchantInventory(IGet<Product> products, IDataService dataService)
{
    /// <summary>Raised when the count of a product has changed.</summary>
    public event Action<Product>? Changed;

    /// <summary>Returns the key under which the count of a product is saved.</summary>
    public static string Uid(Product product) => "merchant." + product.Uid;

    public Product? Find(string uid) => products.Get(uid);

    public int Count(Product product) => dataService.GetInt(Uid(product));

    public bool Has(Product product) => Count(product) > 0;

    /// <summary>Whether a count was ever saved for the product, even if it is 0 now.</summary>
    public bool Had(Product product) => dataService.HasKey(Uid(product));

    /// <param name="isPartOfWin">Whether the product is part of a win, which saves all its changes together later.</param>
    public void Give(Product product, int quantity, bool isPartOfWin = false)
    {
        // The count stays at the maximum instead of overflowing.
        if (quantity > 0) SaveCount(product, (int)Math.Min((long)Count(product) + quantity, int.MaxValue), isPartOfWin);
    }

    /// <summary>Removes the quantity from the inventory; does nothing if the player owns less.</summary>
    public void Take(Product product, int quantity)
    {
        int count = Count(product);
        if (quantity > 0 && quantity <= count) SaveCount(product, count - quantity);
    }

    public void Set(Product product, int quantity)
    {
        if (!Had(product) || Count(product) != quantity) SaveCount(product, quantity);
    }

    private void SaveCount(Product product, int count, bool isPartOfWin = false)
    {
        dataService.SetInt(Uid(product), count);
        if (!isPartOfWin) dataService.Save();
        Changed?.Invoke(product);
    }
}
