using Quorvane.Extensions;

namespace Extensions;

/// <summary>Chance and ends of lists that may be missing, and the way round a list.</summary>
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

    /// <summary>The element after the given one; after the last, and for one that is not there, the first.</summary>
    public static T? NextElement<T>(this IList<T> list, T element) => After(list, list.IndexOf(element));

    /// <summary>The element after the first that matches.</summary>
    public static T? NextElement<T>(this IList<T> list, Predicate<T>? match)
    {
        if (match == null) return default;
        int index = 0;
        while (index < list.Count && !match(list[index])) index++;
        return After(list, index);
    }

    private static T? After<T>(IList<T> list, int index)
    {
        if (list.Count == 0) return default;
        return index + 1 < list.Count ? list[index + 1] : list[0];
    }
}

/// <summary>Brings dates to a multiple of a span of time.</summary>
public static class DateRoundingExtensions
{
    public static DateTime Round(this DateTime date, TimeSpan span) => date.AddTicks(span.Ticks / 2 + 1).Floor(span);

    public static DateTime Floor(this DateTime date, TimeSpan span) => new(date.Ticks / span.Ticks * span.Ticks, date.Kind);
}

/// <summary>Brings spans of time to whole minutes.</summary>
public static class TimeSpanExtensions
{
    /// <summary>Rounds up, despite its name: 61 minutes with n = 15 are 75.</summary>
    public static TimeSpan RoundToMinutes(this TimeSpan timeSpan, int n) =>
        TimeSpan.FromMinutes(Math.Ceiling(timeSpan.TotalMinutes / n) * n);
}
