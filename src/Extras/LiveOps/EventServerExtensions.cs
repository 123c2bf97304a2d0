using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>Additional requests to the events' server: an event's texts without its packages, and the size of a file.</summary>
public static class EventServerExtensions
{
    private const int NotModified = 304;

    /// <param name="url">The base address of the events' texts.</param>
    /// <param name="onComplete">Receives the texts and their hash; null if the texts haven't changed since the given hash.</param>
    public static void RequestLocalization(
        this LiveOpsBackendApi server, string url, string configHash, int eventId, Action<IFallbackData> onError, Action<byte[]?, string> onComplete)
    {
        var settings = server.Settings;
        List<(string, string)> headers =
            [ServerRequests.CreateKeepAliveHeader(settings.RequestTimeoutContent), ("x-quor-qaid", settings.AppId.ToString(CultureInfo.InvariantCulture))];
        if (configHash.Length == 0) headers.Add(("etag", "new"));
        string address = string.Create(CultureInfo.InvariantCulture, $"{url}/{eventId}/localization");
        var begun = LiveOpsTimeManager.Now;
        server.Send(address, settings.RequestTimeoutContent, [.. headers], answer =>
        {
            if (answer.Status == NotModified) onComplete(null, configHash);
            else if (!answer.Succeeded) onError(LiveOpsBackendApi.CreateFailure(address, answer, begun));
            else onComplete(answer.Body, answer.Headers.GetValueOrDefault("etag") ?? "");
        });
    }

    /// <param name="onComplete">Receives the size in bytes; 0 if the server doesn't report it.</param>
    public static void RequestFileSize(this LiveOpsBackendApi server, string url, Action<IFallbackData> onError, Action<long> onComplete)
    {
        var begun = LiveOpsTimeManager.Now;
        server.Send(url, timeOut: 0, [], answer =>
        {
            if (!answer.Succeeded)
            {
                onError(LiveOpsBackendApi.CreateFailure(url, answer, begun));
                return;
            }
            string told = answer.Headers.GetValueOrDefault("content-length") ?? "";
            // If both the server and a proxy add the header, it contains two values, of which the first is 0.
            if (told.StartsWith("0,", StringComparison.Ordinal) || told.StartsWith("0.", StringComparison.Ordinal)) told = told[2..];
            onComplete(long.TryParse(told, NumberStyles.AllowLeadingWhite, CultureInfo.InvariantCulture, out long size) ? size : 0);
        }, "HEAD");
    }
}
