namespace Twinsight.Game;

/// <summary>A catalogue of records that are found by id. Derived classes store the records as an array or a list.</summary>
public abstract class MerchantCatalog<T>(IReadOnlyList<T> records) : IGet<T> where T : class, IUnique
{
    public string[] Uids => [.. records.Select(r => r.Uid)];

    public T? Get(string uid) => records.FirstOrDefault(r => r.Uid == uid);

    /// <summary>Returns the index of the record with this id, or -1 if there is none.</summary>
    public int IndexOf(string uid)
    {
        for (int i = 0; i < records.Count; i++)
            if (records[i].Uid == uid) return i;
        return -1;
    }
}

/// <summary>A catalogue that stores its records in an array.</summary>
public class MerchantArray<T>(T[] all) : MerchantCatalog<T>(all) where T : class, IUnique
{
    public T[] All => all;
}

/// <summary>A catalogue that stores its records in a list.</summary>
public class MerchantList<T>(List<T> all) : MerchantCatalog<T>(all) where T : class, IUnique
{
    public List<T> All => all;
}

/// <summary>Finds records by id.</summary>
public interface IGet<out T>
{
    /// <summary>Returns the record with this id, or null if there is none.</summary>
    T? Get(string uid);
}

/// <summary>A record with an id that is unique in its catalogue.</summary>
public interface IUnique
{
    string Uid { get; }
}
