namespace Extensions;

/// <summary>Brings dates to a multiple of a span of time.</summary>
public static class DateExtensions
{
    public static DateTime Round(this DateTime date, TimeSpan span) => MultipleBelow(date, span, span.Ticks / 2 + 1);

    public static DateTime Floor(this DateTime date, TimeSpan span) => MultipleBelow(date, span, 0);

    public static DateTime Ceiling(this DateTime date, TimeSpan span) => MultipleBelow(date, span, span.Ticks - 1);

    private static DateTime MultipleBelow(DateTime date, TimeSpan span, long plus) =>
        new((date.Ticks + plus) / span.Ticks * span.Ticks, date.Kind);
}
