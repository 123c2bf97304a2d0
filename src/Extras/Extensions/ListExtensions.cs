using Quorvane.Extensions;

namespace Extensions;

/// <summary>Chance and ends of lists that may be missing.</summary>
public static class ListExtensions
{
    public static T? GetRandomOrDefault<T>(this List<T>? list) => list == null ? default : list.Random();

    public static void RemoveRandom<T>(this List<T>? list)
    {
        if (list is not { Count: > 0 }) return;
        list.Remove(list[App.Current.Random.Next(list.Count)]);
    }

    public static void RemoveRandom<T>(this List<T>? list, int count)
    {
        for (int i = 0; i < count; i++) list.RemoveRandom();
    }

    /// <summary>A new list of the last elements, or of all when there are fewer.</summary>
    public static List<T>? TakeLast<T>(this List<T>? list, int n)
    {
        if (list == null) return null;
        int count = Math.Clamp(n, 0, list.Count);
        return list.GetRange(list.Count - count, count);
    }
}

/// <summary>Brings spans of time to whole minutes.</summary>
public static class TimeSpanExtensions
{
    /// <summary>Rounds up, despite its name: 61 minutes with n = 15 are 75.</summary>
    public static TimeSpan RoundToMinutes(this TimeSpan timeSpan, int n) =>
        TimeSpan.FromMinutes(Math.Ceiling(timeSpan.TotalMinutes / n) * n);
}
