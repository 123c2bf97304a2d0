namespace Twinsight.Game;

/// <summary>The catalogue of all goods.</summary>
public sealed class Products(params List<Product> all) : MerchantList<Product>(all);
