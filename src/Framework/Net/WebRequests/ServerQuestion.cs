using System.Globalization;

namespace Twinsight.Framework.Net.WebRequests;

/// <summary>Asks a server whose address may itself have come from a server.</summary>
public static class ServerQuestion
{
    private static readonly Dictionary<string, string> NoHeaders = [];

    /// <summary>Sends a question that is always answered: an address at which there is no server counts as a failure like any other.</summary>
    /// <param name="timeOut">In seconds.</param>
    /// <param name="answered">Called once, in a later frame; never when the question was aborted.</param>
    /// <param name="method">HEAD for an answer without its content.</param>
    /// <returns>What can be aborted; null when there was no server to ask.</returns>
    public static HttpRequest? Send(
        string url, int timeOut, IEnumerable<(string Name, string Value)> headers, Action<HttpAnswer> answered, string method = "GET")
    {
        // No server may make the program read a file of this or another computer.
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.IsFile)
        {
            App.Current.MainThread.Post(() => answered(new HttpAnswer(0, HttpFailure.Other, $"'{url}' is no server's address.", NoHeaders, [])));
            return null;
        }
        var request = new HttpRequest(method, url) { TimeOut = timeOut };
        foreach (var (name, value) in headers) request.SetHeader(name, value);
        App.Current.Http.Send(request, answered);
        return request;
    }

    /// <summary>The addresses in a server's answer, which may have none, or empty ones.</summary>
    public static string[] Addresses(IReadOnlyList<string>? told) => [.. (told ?? []).Where(static address => address.Length > 0)];

    /// <summary>The header by which the connection stays open for more.</summary>
    public static (string Name, string Value) KeepAlive(int seconds) =>
        ("keep-alive", string.Create(CultureInfo.InvariantCulture, $"timeout={seconds}, max=1000"));
}
