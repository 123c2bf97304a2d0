namespace Twinsight.Game;

/// <summary>The catalogue of all exchanges.</summary>
public sealed class Purchases(params Purchase[] all) : MerchantArray<Purchase>(all);
