using System.Globalization;
using System.Text.Json;

namespace Twinsight.TodaysGoals;

/// <summary>Asks the goals' server for the download servers, and for the paths and versions of the packages.</summary>
/// <remarks>Each request calls one of its two callbacks once, on the main thread. Failed requests are not repeated here.</remarks>
public sealed class TodaysGoalsBackendApi(
    TodaysGoalsTimeController timeController, IRequestsHeadersProvider device, IJsonProvider jsonProvider, TodaysGoalsSettings settings,
    Func<IEnumerable<string>> getAbGroups)
{
    private const string ModuleVersion = "1.2.2", Status = "published", ParsingError = "parsing_error";
    private const int PacksPerPage = 2, NoCdnCode = 1001;

    /// <param name="onComplete">Called with the addresses and the tag of the answer.</param>
    public void RequestCdn(FallbackDelegate onError, Action<string[]?, string> onComplete)
    {
        Send("api/v1/coord", settings.RequestTimeoutCdn, [ServerRequests.CreateKeepAliveHeader(settings.RequestTimeoutContent)], "", onError,
            (CdnResponse? answer, string tag, ServerFallbackData failure) =>
            {
                if (ServerRequests.GetValidAddresses(answer?.content?.cdn) is { Length: > 0 } addresses) onComplete(addresses, tag);
                else
                {
                    (failure.Url, failure.ServerCode) = ("", NoCdnCode);
                    failure.Message = answer?.errors is { Length: > 0 } errors ? string.Join('\n', errors) : "result is null";
                    onError(failure);
                }
            }, tag => onComplete(null, tag));
    }

    /// <param name="savedTag">The tag of the last answer. If nothing has changed since then, the callback receives null as the content.</param>
    public void RequestBalance(string savedTag, FallbackDelegate onError, Action<TodaysGoalsBackendBalanceModel?, string> onComplete) =>
        Send("api/v1/tdg-balance", settings.RequestTimeoutBalance, Headers(savedTag), savedTag, onError,
            (TodaysGoalsBackendBalanceModel? balance, string tag, ServerFallbackData failure) =>
            {
                if (balance is { url.Length: > 0, updated_at.Length: > 0 }) onComplete(balance, tag);
                else onError(failure);
            }, tag => onComplete(null, tag));

    /// <param name="offset">The number of the first pack in the requested list.</param>
    /// <param name="savedTag"><inheritdoc cref="RequestBalance"/></param>
    public void RequestPackages(int offset, string savedTag, FallbackDelegate onError, Action<TodaysGoalsBackendContentModel?, string> onComplete) =>
        Send("api/v1/tdg-content", settings.RequestTimeoutBalance, Headers(savedTag, ("x-quor-offset", Text(offset)), ("x-quor-limit", Text(PacksPerPage))),
            savedTag, onError, (TodaysGoalsBackendContentModel? packs, string tag, ServerFallbackData failure) =>
            {
                if (packs != null) onComplete(packs, tag);
                else onError(failure);
            }, tag => onComplete(null, tag));

    /// <summary>Joins an address and a path with exactly one slash.</summary>
    internal static string Join(string address, string path) => $"{address.TrimEnd('/')}/{path.TrimStart('/')}";

    /// <summary>Creates the error for a failed request. Other code recognizes some of the messages.</summary>
    internal static ServerFallbackData CreateFailure(string url, HttpAnswer answer, int seconds = 0) => new()
    {
        Url = url,
        Message = answer.Failure is HttpFailure.Connection or HttpFailure.UnknownHost ? $"Cannot connect to destination host: {answer.Error}" : answer.Error,
        ServerCode = answer.Status,
        Time1s = seconds,
    };

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    private List<(string Name, string Value)> Headers(string savedTag, params ReadOnlySpan<(string Name, string Value)> page)
    {
        List<(string, string)> headers =
        [
            ("If-None-Match", savedTag),
            ("x-quor-qaid", Text(settings.AppId)),
            ("x-quor-quid", device.QUID),
            ("x-quor-ram", Text(device.RAM)),
            ("x-quor-platform", device.Platform),
            ("x-quor-app-version", device.AppVersion),
            ("x-quor-module-version", ModuleVersion),
            ("x-quor-screen-resolution", device.ScreenResolution),
            .. page,
            ("x-quor-status", Status),
            ("x-quor-ab", string.Join(',', getAbGroups())),
        ];
        if (savedTag.Length == 0) headers.RemoveAt(0);
        return headers;
    }

    /// <param name="read">Called with the content, its tag, and the error to report if the content can't be used.</param>
    private void Send<T>(string path, int timeOut, List<(string Name, string Value)> headers, string savedTag, FallbackDelegate onError,
        Action<T?, string, ServerFallbackData> read, Action<string> unchanged)
    {
        var sent = timeController.Now;
        string url = Join(settings.Url, path);
        ServerRequests.Send(url, timeOut, headers, answer =>
        {
            var failure = CreateFailure(url, answer, (int)(timeController.Now - sent).TotalSeconds);
            if (answer.Status == 304) unchanged(savedTag);
            else if (!answer.Succeeded) onError(failure);
            else
            {
                failure.Message = ParsingError;
                T? content;
                try
                {
                    content = jsonProvider.FromJson<T>(System.Text.Encoding.UTF8.GetString(answer.Body));
                }
                catch (JsonException)
                {
                    onError(failure);
                    return;
                }
                read(content, answer.Headers.GetValueOrDefault("x-quor-etag") ?? "", failure);
            }
        });
    }
}

/// <summary>The server's answer with the addresses of the download servers.</summary>
internal sealed record CdnResponse(CdnResponseUrls? content, string[]? errors);

internal sealed record CdnResponseUrls(List<string>? cdn);

/// <summary>The path of the balance package on the download servers, and its version.</summary>
public sealed record TodaysGoalsBackendBalanceModel(string url, string updated_at);

/// <summary>A part of the list of all packs of secret levels.</summary>
/// <param name="max_sequence">The number of the last pack on the server.</param>
public sealed record TodaysGoalsBackendContentModel(IReadOnlyList<TodaysGoalsBackendContent>? content, int max_sequence);

/// <summary>A pack of secret levels: its number, its path on the download servers, and its version.</summary>
public sealed record TodaysGoalsBackendContent(int sequence, string url, string updated_at);
