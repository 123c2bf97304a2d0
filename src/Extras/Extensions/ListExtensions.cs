using Quorvane.Extensions;

namespace Extensions;

/// <summary>Returns or removes random, last or next elements of lists; some methods also accept null.</summary>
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

    /// <summary>Returns a new list with the last elements, or with all if there are fewer.</summary>
    public static List<T>? TakeLast<T>(this List<T>? list, int n)
    {
        if (list == null) return null;
        int count = Math.Clamp(n, 0, list.Count);
        return list.GetRange(list.Count - count, count);
    }

    /// <summary>Returns the element after the given one; the first element if the given one is the last or isn't in the list.</summary>
    public static T? NextElement<T>(this IList<T> list, T element) => GetAfter(list, list.IndexOf(element));

    /// <summary>Returns the element after the first match; the first element if the match is the last or nothing matches.</summary>
    public static T? NextElement<T>(this IList<T> list, Predicate<T>? match)
    {
        if (match == null) return default;
        int index = 0;
        while (index < list.Count && !match(list[index])) index++;
        return GetAfter(list, index);
    }

    private static T? GetAfter<T>(IList<T> list, int index)
    {
        if (list.Count == 0) return default;
        return index + 1 < list.Count ? list[index + 1] : list[0];
    }
}

/// <summary>Rounds dates to a multiple of a time span.</summary>
public static class DateRoundingExtensions
{
    public static DateTime Round(this DateTime date, TimeSpan span) => date.AddTicks(span.Ticks / 2 + 1).Floor(span);

    public static DateTime Floor(this DateTime date, TimeSpan span) => new(date.Ticks / span.Ticks * span.Ticks, date.Kind);
}

/// <summary>Rounds time spans to minutes.</summary>
public static class TimeSpanExtensions
{
    /// <summary>Rounds up to a multiple of n minutes, despite its name: 61 minutes with n = 15 become 75.</summary>
    public static TimeSpan RoundToMinutes(this TimeSpan timeSpan, int n) =>
        TimeSpan.FromMinutes(Math.Ceiling(timeSpan.TotalMinutes / n) * n);
}
