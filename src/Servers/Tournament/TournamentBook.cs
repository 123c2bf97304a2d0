using System.Text;
using System.Text.Json;

namespace Twinsight.Servers.Tournament;

/// <summary>Keeps what the players have won with each pull, in one small file.</summary>
internal sealed class TournamentBook(string file)
{
    // More than anybody needs in a month.
    private const int MostPulls = 1000;

    private static readonly RuntimeJsonProvider Json = new();

    private Dictionary<string, List<Pull>>? _players;

    // Read when somebody asks: as long as the disk refuses it only the tournament has to wait.
    private Dictionary<string, List<Pull>> Players => _players ??= App.Current.Saves.Read(file, Parse) ?? [];

    /// <summary>Adds pulls, each of them once however often it is told.</summary>
    /// <remarks>What is old is forgotten by its number and not by its time: a clock that was wrong for a day must not cost anybody his points.</remarks>
    /// <param name="first">The earliest whose result the player has not seen. Nothing can change the others.</param>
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
        if (known.Count > MostPulls) known.RemoveRange(0, known.Count - MostPulls);
        if (isChanged) App.Current.Saves.Write(file, Encoding.UTF8.GetBytes(Json.ToJson(Players)));
    }

    /// <summary>A player's points in a week, and when the last of them were won.</summary>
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

    /// <summary>The tournaments in which a player has won points.</summary>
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

/// <summary>A pull, as the game tells it.</summary>
/// <param name="time">In Unix seconds.</param>
internal sealed record Pull(long time, int score);
