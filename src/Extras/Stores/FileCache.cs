using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.Core;

/// <summary>Keeps loaded objects in memory, by the hash of their file's name.</summary>
public sealed class FileCache<T>
{
    private readonly Dictionary<int, T> _cache = [];

    public int Count => _cache.Count;

    public void Clear() => _cache.Clear();

    public bool Contains(int hash) => _cache.ContainsKey(hash);

    public bool TryGet(int hash, [MaybeNullWhen(false)] out T data) => _cache.TryGetValue(hash, out data);

    /// <summary>Adds an object, or replaces the one with the same hash.</summary>
    public void Add(int hash, T data) => _cache[hash] = data;

    public void Delete(int hash) => _cache.Remove(hash);
}
