namespace Twinsight.Game;

/// <summary>The catalogue of all products.</summary>
public sealed class Products(params List<Product> all) : MerchantList<Product>(all);

/// <summary>A kind of item that the player can own, such as coins.</summary>
public sealed record Product(string Uid) : IUnique;

/// <summary>The products of this game.</summary>
public static class ProductsHelper
{
    public static readonly Product Coins = new("coins");
    public static readonly Product Hint = new("hint");
}

/// <summary>The catalogue of all purchases.</summary>
public sealed class Purchases(params Purchase[] all) : MerchantArray<Purchase>(all);

/// <summary>An offer of products for a price.</summary>
public sealed record Purchase(string Uid, Valuable[] Products, Price Price) : IUnique;

/// <summary>The price of a purchase, paid in products such as coins.</summary>
public sealed record Price(params Valuable[] Currency);

/// <summary>An amount of one product.</summary>
public sealed record Valuable(Product Product, int Amount);
