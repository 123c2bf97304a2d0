namespace Twinsight.Servers.Tournament;

/// <summary>One tournament. It lasts from Monday to Monday in UTC, and its number follows from the calendar.</summary>
internal readonly record struct TournamentWeek(int Number)
{
    public const long Length = 7 * 24 * 60 * 60;

    // The first Monday that has a number, in Unix seconds.
    private const long First = 4 * 24 * 60 * 60;

    /// <summary>In Unix seconds.</summary>
    public long Start => First + Number * Length;

    /// <summary>When the next one begins.</summary>
    public long End => Start + Length;

    public string Id => $"week-{Number}";

    public static TournamentWeek At(long time) => new((int)((time - First) / Length));

    /// <summary>The tournament of an id; null for what is none.</summary>
    public static TournamentWeek? Find(string id) => id.StartsWith("week-", StringComparison.Ordinal) && int.TryParse(id.AsSpan(5), out int number)
        ? new(number)
        : null;
}
