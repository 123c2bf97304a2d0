namespace Twinsight.Game;

/// <summary>A catalogue kept as a list.</summary>
public class MerchantList<T>(List<T> all) : MerchantCatalog<T>(all) where T : class, IUnique
{
    public List<T> All => all;
}
