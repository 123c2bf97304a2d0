namespace Twinsight.Game;

/// <summary>A settings catalogue of things with ids; the two kinds differ in how they keep them.</summary>
public abstract class MerchantCatalog<T>(IReadOnlyList<T> records) : IGet<T> where T : class, IUnique
{
    public string[] Uids => [.. records.Select(r => r.Uid)];

    public T? Get(string uid) => records.FirstOrDefault(r => r.Uid == uid);

    /// <summary>-1 when nothing has the id.</summary>
    public int IndexOf(string uid)
    {
        for (int i = 0; i < records.Count; i++)
            if (records[i].Uid == uid) return i;
        return -1;
    }
}

/// <summary>A catalogue kept as an array.</summary>
public class MerchantArray<T>(T[] all) : MerchantCatalog<T>(all) where T : class, IUnique
{
    public T[] All => all;
}

/// <summary>A catalogue kept as a list.</summary>
public class MerchantList<T>(List<T> all) : MerchantCatalog<T>(all) where T : class, IUnique
{
    public List<T> All => all;
}

/// <summary>Finds things by their ids.</summary>
public interface IGet<out T>
{
    /// <summary>Null when nothing has the id.</summary>
    T? Get(string uid);
}

/// <summary>Something that has an id among its kind.</summary>
public interface IUnique
{
    string Uid { get; }
}
