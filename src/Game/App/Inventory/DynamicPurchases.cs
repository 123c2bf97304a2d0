namespace Twinsight.Game;

/// <summary>The catalogue of exchanges, with more that are made while the program runs.</summary>
public sealed class DynamicPurchases(IGet<Purchase> purchases) : IGet<Purchase>
{
    public List<Purchase> Dynamic { get; } = [];

    public Purchase? Get(string uid) => purchases.Get(uid) ?? Dynamic.Find(p => p.Uid == uid);
}
