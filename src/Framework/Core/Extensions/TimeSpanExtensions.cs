namespace Extensions;

/// <summary>Brings spans of time to whole minutes.</summary>
public static class TimeSpanExtensions
{
    /// <summary>Rounds up, despite its name: 61 minutes with n = 15 are 75.</summary>
    public static TimeSpan RoundToMinutes(this TimeSpan timeSpan, int n) =>
        TimeSpan.FromMinutes(Math.Ceiling(timeSpan.TotalMinutes / n) * n);
}
