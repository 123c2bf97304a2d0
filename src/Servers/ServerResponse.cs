/*
 * Carries a service's answer to ServerHost, which builds the HTTP response from it.
 */
using System.Text;

namespace Twinsight.Servers;

/// <summary>The response of a server.</summary>
public sealed record ServerResponse(int Status, Stream Body)
{
    /// <summary>
    /// Creates a new object on each access, because TournamentServer writes its time header into
    /// it.
    /// </summary>
    public static ServerResponse NotFound => new(404, Stream.Null);

    public Dictionary<string, string> Headers { get; init; } = [];

    public static ServerResponse Json(string text) =>
        new(200, new MemoryStream(Encoding.UTF8.GetBytes(text))) { Headers = { ["Content-Type"] = "application/json" } };
}
