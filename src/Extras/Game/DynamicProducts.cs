namespace Twinsight.Game;

/// <summary>The catalogue of goods, with more that are made while the program runs.</summary>
public sealed class DynamicProducts(IGet<Product> products) : IGet<Product>
{
    private readonly List<Product> _own = [];

    public Product? Get(string uid) => products.Get(uid) ?? Own(uid);

    /// <summary>Whether a product of that id was made here.</summary>
    public bool Contains(string uid) => Own(uid) != null;

    /// <summary>The product of that id, which is made if there is none here yet.</summary>
    public Product Add(string uid)
    {
        if (Own(uid) is { } known) return known;
        var product = new Product(uid);
        _own.Add(product);
        return product;
    }

    /// <summary>How many were removed.</summary>
    public int Remove(string uid) => _own.RemoveAll(p => p.Uid == uid);

    private Product? Own(string uid) => _own.Find(p => p.Uid == uid);
}

/// <summary>The catalogue of exchanges, with more that are made while the program runs.</summary>
public sealed class DynamicPurchases(IGet<Purchase> purchases) : IGet<Purchase>
{
    public List<Purchase> Dynamic { get; } = [];

    public Purchase? Get(string uid) => purchases.Get(uid) ?? Dynamic.Find(p => p.Uid == uid);
}
