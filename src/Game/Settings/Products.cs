namespace Twinsight.Game;

/// <summary>The catalogue of all goods.</summary>
public sealed class Products(params List<Product> all) : MerchantList<Product>(all);

/// <summary>One kind of goods that a player can own.</summary>
public sealed record Product(string Uid) : IUnique;

/// <summary>The goods of this game.</summary>
public static class ProductsHelper
{
    public static readonly Product Coins = new("coins");
    public static readonly Product Hint = new("hint");
}

/// <summary>The catalogue of all exchanges.</summary>
public sealed class Purchases(params Purchase[] all) : MerchantArray<Purchase>(all);

/// <summary>An exchange that is offered: goods for a price.</summary>
public sealed record Purchase(string Uid, Valuable[] Products, Price Price) : IUnique;

/// <summary>What something costs, in goods.</summary>
public sealed record Price(params Valuable[] Currency);

/// <summary>An amount of one kind of goods.</summary>
public sealed record Valuable(Product Product, int Amount);
