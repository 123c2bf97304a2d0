namespace Twinsight.Servers.Tournament;

/// <summary>A tournament, identified by the number of its week. It runs from Monday to Monday in UTC.</summary>
internal readonly record struct TournamentWeek(int Number)
{
    public const long Length = 7 * 24 * 60 * 60;

    // The start of week 0 in Unix seconds: the first Monday of 1970.
    private const long First = 4 * 24 * 60 * 60;

    /// <summary>The start in Unix seconds.</summary>
    public long Start => First + Number * Length;

    /// <summary>The end in Unix seconds, which is the start of the next tournament.</summary>
    public long End => Start + Length;

    public string Id => $"week-{Number}";

    public static TournamentWeek At(long time) => new((int)((time - First) / Length));

    /// <summary>Returns the tournament with an id, or null when the id is invalid.</summary>
    public static TournamentWeek? Find(string id) => id.StartsWith("week-", StringComparison.Ordinal) && int.TryParse(id.AsSpan(5), out int number)
        ? new(number)
        : null;
}
