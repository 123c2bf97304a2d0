namespace Twinsight.Game;

/// <summary>A catalogue kept as an array.</summary>
public class MerchantArray<T>(T[] all) : MerchantCatalog<T>(all) where T : class, IUnique
{
    public T[] All => all;
}
