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
