using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Twinsight.Servers.Tournament;

/// <summary>Runs a tournament each week, in which the player competes with a hundred computer players.</summary>
/// <remarks>
/// Each request contains the id of the last tournament that the client knows. If that tournament is over, the response contains its result,
/// until the client knows the next one.
/// </remarks>
public sealed class TournamentServer
{
    private const string Path = "slots", StateHeader = "X-Quor-State";

    // The other players' scores change meanwhile.
    private const int SecondsToNextUpdate = 10 * 60;

    // The result is available as soon as the tournament is over.
    private const int SecondsToResult = 2;

    // In seconds. Client and server both round their times.
    private const int ClockTolerance = 10;

    private static readonly (string Medal, int MaxPlace)[] Medals = [("gold", 1), ("silver", 3), ("bronze", 10)];

    private readonly string _salt;
    private readonly Func<DateTime> _utcNow;
    private readonly TournamentScores _scores;
    private readonly RuntimeJsonProvider _json = new();
    private readonly Lock _lock = new();

    /// <param name="file">The file in which the players' scores are saved.</param>
    /// <param name="salt">The secret with which the game signs its requests.</param>
    public TournamentServer(string file, string salt, Func<DateTime> utcNow, ServerHost host)
    {
        (_salt, _utcNow, _scores) = (salt, utcNow, new TournamentScores(file));
        host.Add(Path, Answer);
    }

    private ServerResponse Answer(ServerRequest request)
    {
        long now = new DateTimeOffset(_utcNow()).ToUnixTimeSeconds();
        var response = (request.Method, request.Path) switch
        {
            ("GET", "timestamp") => new ServerResponse(200, Stream.Null),
            ("POST", "slot") => Play(request, now),
            _ => ServerResponse.NotFound,
        };
        response.Headers["X-Quor-Time"] = now.ToString();
        return response;
    }

    private ServerResponse Play(ServerRequest request, long now)
    {
        string player = request.Header("X-Quor-Quid"), state = request.Header(StateHeader), body;
        Pull[] pulls;
        try
        {
            byte[] bytes = request.Header("Content-Encoding") == "gzip" ? GZipUtils.DecompressWeb(request.Body) ?? [] : request.Body;
            body = Encoding.UTF8.GetString(bytes);
            pulls = body.Length == 0 ? [] : _json.FromJson<Body>(body)?.games ?? [];
        }
        catch (Exception e) when (e is JsonException or InvalidDataException)
        {
            return new ServerResponse(400, Stream.Null);
        }
        string signed = state + body + player + _salt + request.Header("X-Quor-Qaid");
        if (player.Length == 0 || Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(signed))) != request.Header("X-Quor-Hash"))
            return new ServerResponse(403, Stream.Null);

        var current = TournamentWeek.At(now);
        lock (_lock)
        {
            var known = TournamentWeek.Find(state) ?? current;
            bool isOver = known.Number < current.Number;
            var possible = pulls.Where(pull => pull is { score: >= 0 } && pull.time <= now + ClockTolerance)
                .Select(static pull => pull with { score = ComputerPlayers.LimitScore(pull.score) });
            _scores.Add(player, possible, isOver ? known : current);
            object? result = known == current ? null
                : isOver ? Describe(known, player, known.End, isOver)
                // The computer's clock was set ahead before, so the client knows a tournament that hasn't started yet.
                : new { uuid = known.Id, status = "not.found" };
            var response = ServerResponse.Json(_json.ToJson(new
            {
                username = NameOf(player),
                slot_active = Describe(current, player, now, isOver: false),
                slot_result = result,
                // After a change of the clock, the player may have missed a result, so list the medals of all earlier tournaments.
                achievements = known == current
                    ? null
                    : _scores.WeeksOf(player).Where(week => week.Number < current.Number && week != known).Select(week => MedalOf(week, player))
                        .OfType<object>(),
            }));
            response.Headers[StateHeader] = current.Id;
            response.Headers["X-Quor-Update-Time"] = Math.Min(now + SecondsToNextUpdate, current.End + SecondsToResult).ToString();
            return response;
        }
    }

    private object Describe(TournamentWeek week, string player, long time, bool isOver)
    {
        var (score, last) = _scores.ScoreOf(player, week);
        return new
        {
            uuid = week.Id,
            status = isOver ? "finished" : "active",
            games_left = 0,
            timezone = 0,
            score_group = 0,
            info = new
            {
                name = week.Id,
                qgas = "",
                is_silent = false,
                start_time = week.Start,
                end_time = week.End,
                trophies = Medals.Select(trophy => new { qgas = "", medal = trophy.Medal, max_place = trophy.MaxPlace }),
            },
            scores = ComputerPlayers.At(week, time).Select(row => new { u = row.Name, p = false, ts = row.Score, tt = row.Last })
                .Append(new { u = NameOf(player), p = true, ts = score, tt = last }),
            achievements = isOver && MedalOf(week, player) is { } medal ? new[] { medal } : null,
        };
    }

    /// <summary>Returns a player's medal in a finished tournament, or null.</summary>
    private object? MedalOf(TournamentWeek week, string player)
    {
        var (score, last) = _scores.ScoreOf(player, week);
        // With equal scores, the player who reached the score first is better.
        int place = 1 + ComputerPlayers.At(week, week.End).Count(row => row.Score > score || (row.Score == score && row.Last <= last));
        string? medal = score > 0 ? Medals.FirstOrDefault(medal => place <= medal.MaxPlace).Medal : null;
        return medal == null ? null : new { trophy = $"{week.Id}-{NumberOf(player)}", qgas = "", medal, is_silent = false, claimed_at = week.End };
    }

    private static string NameOf(string player) => $"Player {NumberOf(player) % 10000:0000}";

    private static uint NumberOf(string player) => BitConverter.ToUInt32(SHA256.HashData(Encoding.UTF8.GetBytes(player)));

    private sealed record Body(Pull[]? games);
}
