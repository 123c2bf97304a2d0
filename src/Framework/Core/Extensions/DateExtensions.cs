namespace Extensions;

/// <summary>Rounds dates.</summary>
public static class DateExtensions
{
    public static DateTime Ceiling(this DateTime date, TimeSpan span) => new((date.Ticks + span.Ticks - 1) / span.Ticks * span.Ticks, date.Kind);
}
