using System.Globalization;

namespace Twinsight.Framework.Net.WebRequests;

/// <summary>Sends requests to addresses that may come from another server.</summary>
public static class ServerRequests
{
    private static readonly Dictionary<string, string> NoHeaders = [];

    /// <summary>Sends a request. An invalid address is reported to <paramref name="answered"/> like any other failure.</summary>
    /// <param name="timeOut">The time limit in seconds.</param>
    /// <param name="answered">Called once, in a later frame; not called if the request is cancelled.</param>
    /// <param name="method">The HTTP method; HEAD to get only the headers.</param>
    /// <returns>The request, which can be cancelled; null if the address was invalid.</returns>
    public static HttpRequest? Send(
        string url, int timeOut, IEnumerable<(string Name, string Value)> headers, Action<HttpAnswer> answered, string method = "GET")
    {
        // The address may come from another server. It must not make the program read local or network files.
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

    /// <summary>Returns the addresses from a server's response without the empty ones; an empty array for null.</summary>
    public static string[] GetValidAddresses(IReadOnlyList<string>? told) => [.. (told ?? []).Where(static address => address.Length > 0)];

    /// <summary>Returns the header that keeps the connection open for further requests.</summary>
    public static (string Name, string Value) CreateKeepAliveHeader(int seconds) =>
        ("keep-alive", string.Create(CultureInfo.InvariantCulture, $"timeout={seconds}, max=1000"));
}
