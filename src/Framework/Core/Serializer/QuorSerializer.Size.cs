using System.Text;

namespace Twinsight.Framework.Core;

/// <remarks>A writer adds up a record's size first, so that one array of exactly that size is enough.</remarks>
public static partial class QuorSerializer
{
    private const int CountSize = sizeof(ushort);

    public static void GetSize(ref int size, string? text) => size += CountSize + Encoding.UTF8.GetByteCount(text ?? "");

    /// <summary>Adds an array whose items all have one size.</summary>
    public static void GetSize<T>(ref int size, T[]? array, int itemSize) => size += CountSize + itemSize * (array?.Length ?? 0);

    /// <summary>Adds an array or a list whose items have sizes of their own.</summary>
    public static void GetSize<T>(ref int size, IReadOnlyList<T>? items, GetSizeDelegateRef<T> sizeDelegate)
    {
        size += CountSize;
        for (int i = 0; i < items?.Count; i++) sizeDelegate(ref size, items[i]);
    }

    /// <summary>Adds a dictionary whose keys all have one size.</summary>
    public static void GetSize<TKey, TValue>(
        ref int size, Dictionary<TKey, TValue>? dictionary, int sizeKey, GetSizeDelegateRef<TValue> sizeDelegateValue)
        where TKey : notnull
    {
        size += CountSize;
        if (dictionary == null) return;
        size += sizeKey * dictionary.Count;
        foreach (var value in dictionary.Values) sizeDelegateValue(ref size, value);
    }
}
