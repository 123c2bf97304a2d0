using System.Text;
using System.Text.Json;

namespace Twinsight.Servers.Tournament;

/// <summary>Saves the players' tournament scores in a small file.</summary>
internal sealed class TournamentScores(string file)
{
    // More pulls than a player makes in a month.
    private const int MaxPulls = 1000;

    private static readonly RuntimeJsonProvider Json = new();

    private Dictionary<string, List<Pull>>? _players;

    // Loaded with the first request, so that an unreadable file only affects the tournament.
    private Dictionary<string, List<Pull>> Players => _players ??= App.Current.Saves.Read(file, Parse) ?? [];

    /// <summary>Adds pulls. Those that are already known are ignored.</summary>
    /// <remarks>The oldest pulls are removed when there are too many, never by their date: a clock that was wrong for a day must not delete points.</remarks>
    /// <param name="first">The earliest tournament whose result the player hasn't seen. Pulls of earlier ones are ignored.</param>
    public void Add(string player, IEnumerable<Pull> pulls, TournamentWeek first)
    {
        if (!Players.TryGetValue(player, out var known)) Players[player] = known = [];
        bool isChanged = false;
        foreach (var pull in pulls)
        {
            if (pull.time < first.Start || known.Exists(other => other.time == pull.time)) continue;
            known.Add(pull);
            isChanged = true;
        }
        if (known.Count > MaxPulls) known.RemoveRange(0, known.Count - MaxPulls);
        if (isChanged) App.Current.Saves.Write(file, Encoding.UTF8.GetBytes(Json.ToJson(Players)));
    }

    /// <summary>Returns a player's score in a week and the time of the last points.</summary>
    public (int Score, long Last) ScoreOf(string player, TournamentWeek week)
    {
        var (score, last) = (0, 0L);
        foreach (var pull in Players.GetValueOrDefault(player) ?? [])
        {
            if (pull.score == 0 || TournamentWeek.At(pull.time) != week) continue;
            (score, last) = (score + pull.score, Math.Max(last, pull.time));
        }
        return (score, last);
    }

    /// <summary>Returns the tournaments in which a player has scored points.</summary>
    public IEnumerable<TournamentWeek> WeeksOf(string player) =>
        (Players.GetValueOrDefault(player) ?? []).Where(static pull => pull.score > 0).Select(static pull => TournamentWeek.At(pull.time)).Distinct();

    private static Dictionary<string, List<Pull>>? Parse(byte[] content)
    {
        try
        {
            return Json.FromJson<Dictionary<string, List<Pull>?>>(Encoding.UTF8.GetString(content))?
                .ToDictionary(static player => player.Key, static player => player.Value ?? []);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}

/// <summary>A pull of the slot machine, as sent by the game.</summary>
/// <param name="time">The time in Unix seconds.</param>
internal sealed record Pull(long time, int score);
