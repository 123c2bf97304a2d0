namespace Twinsight.Game;

/// <summary>The catalogue of products, extended by products that are created at runtime.</summary>
public sealed class DynamicProducts(IGet<Product> products) : IGet<Product>
{
    private readonly List<Product> _own = [];

    public Product? Get(string uid) => products.Get(uid) ?? FindOwn(uid);

    /// <summary>Whether a product with this id was created at runtime.</summary>
    public bool Contains(string uid) => FindOwn(uid) != null;

    /// <summary>Returns the runtime product with this id; creates it if it doesn't exist.</summary>
    public Product Add(string uid)
    {
        if (FindOwn(uid) is { } known) return known;
        var product = new Product(uid);
        _own.Add(product);
        return product;
    }

    /// <summary>Removes the runtime products with this id and returns their number.</summary>
    public int Remove(string uid) => _own.RemoveAll(p => p.Uid == uid);

    private Product? FindOwn(string uid) => _own.Find(p => p.Uid == uid);
}

/// <summary>The catalogue of purchases, extended by purchases that are created at runtime.</summary>
public sealed class DynamicPurchases(IGet<Purchase> purchases) : IGet<Purchase>
{
    public List<Purchase> Dynamic { get; } = [];

    public Purchase? Get(string uid) => purchases.Get(uid) ?? Dynamic.Find(p => p.Uid == uid);
}
