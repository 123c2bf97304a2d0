using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Twinsight.LiveOps;

/// <summary>Requests the list of events and the download servers from the events' server, and downloads packs.</summary>
/// <remarks>
/// The client has no state of its own. A hash identifies an answer of the server, and the caller saves
/// it with that answer. The hash itself is not sent back; the server only learns whether there is one.
/// </remarks>
public sealed class LiveOpsBackendApi(LiveOpsSettings settings, IJsonProvider jsonProvider, string moduleVersion) : IDisposable
{
    private const int NotModified = 304, WrongResponseData = 1001;

    private readonly List<HttpRequest> _requests = [];

    public bool IsInternetConnection => App.Current.Http.Reachability != Reachability.None;

    internal LiveOpsSettings Settings => settings;

    /// <param name="onComplete">Called with null if the list has not changed since the answer with this hash.</param>
    public void RequestConfig(string url, string configHash, string appVersion, Action<IFallbackData> onError, Action<LiveOpsConfig?, string> onComplete)
    {
        var screen = App.Current.Screen.Size;
        (string, string)[] headers =
        [
            ("connection", "keep-alive"),
            ("x-quor-qaid", settings.AppId.ToString(CultureInfo.InvariantCulture)),
            ("x-quor-version", appVersion),
            ("x-quor-module-version", moduleVersion),
            ("x-quor-screen-resolution", string.Create(CultureInfo.InvariantCulture, $"{(int)screen.X}x{(int)screen.Y}")),
        ];
        SendRequest<LiveOpsConfig>(url, configHash, headers, onError, () => onComplete(null, configHash), onComplete);
    }

    /// <param name="onComplete">Called with null if the servers have not changed since the answer with this hash.</param>
    public void RequestCdn(string url, string previousHash, Action<IFallbackData> onError, Action<string[]?, string> onComplete)
    {
        var begun = LiveOpsTimeManager.Now;
        SendRequest<CdnResponse>(url, previousHash, [ServerRequests.CreateKeepAliveHeader(settings.RequestTimeoutConfigs)], onError,
            () => onComplete(null, previousHash), (response, hash) =>
            {
                if (ServerRequests.GetValidAddresses(response?.content?.api) is { Length: > 0 } api)
                {
                    onComplete(api, hash);
                    return;
                }
                string message = response?.errors is { Length: > 0 } errors ? string.Join('\n', errors) : "result is null";
                onError(new ServerFallbackData { ServerCode = WrongResponseData, Message = message, Time1s = LiveOpsTimeManager.GetTime1s(begun) });
            });
    }

    /// <summary>Downloads a pack. The callback also receives failed answers.</summary>
    public void RequestResource(string url, Action<HttpAnswer> onComplete) =>
        Send(url, settings.RequestTimeoutContent, [ServerRequests.CreateKeepAliveHeader(settings.RequestTimeoutContent)], onComplete);

    public void Dispose()
    {
        foreach (var request in _requests) request.Abort();
        _requests.Clear();
    }

    internal static ServerFallbackData CreateFailure(string url, HttpAnswer answer, DateTime begun) =>
        new() { Url = url, Message = answer.Error, ServerCode = answer.Status, Time1s = LiveOpsTimeManager.GetTime1s(begun) };

    /// <summary>Sends a request. It is cancelled when this client is disposed.</summary>
    internal void Send(string url, int timeOut, (string Name, string Value)[] headers, Action<HttpAnswer> onComplete, string method = "GET")
    {
        HttpRequest? request = null;
        request = ServerRequests.Send(url, timeOut, headers, answer =>
        {
            if (request != null) _requests.Remove(request);
            onComplete(answer);
        }, method);
        if (request != null) _requests.Add(request);
    }

    private void SendRequest<T>(
        string url, string hash, (string, string)[] headers, Action<IFallbackData> onError, Action onNotModified, Action<T?, string> onComplete)
        where T : class
    {
        if (hash.Length == 0) headers = [.. headers, ("etag", "new")];
        var begun = LiveOpsTimeManager.Now;
        Send(url, settings.RequestTimeoutConfigs, headers, answer =>
        {
            if (answer.Status == NotModified)
            {
                onNotModified();
                return;
            }
            if (!answer.Succeeded)
            {
                onError(CreateFailure(url, answer, begun));
                return;
            }
            T? content;
            try
            {
                content = jsonProvider.FromJson<T>(Encoding.UTF8.GetString(answer.Body));
            }
            catch (Exception e) when (e is JsonException or NotSupportedException)
            {
                onError(new ExceptionFallbackData(e));
                return;
            }
            onComplete(content, answer.Headers.GetValueOrDefault("etag") ?? "");
        });
    }

    /// <summary>The server's answer with the addresses of the download servers.</summary>
    private sealed class CdnResponse
    {
        public CdnResponseUrls? content { get; set; }

        public string[]? errors { get; set; }
    }

    private sealed class CdnResponseUrls
    {
        public List<string>? api { get; set; }
    }
}
