using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>What else the events' server can be asked: an event's texts without its packs, and how large a file is.</summary>
public static class EventServerQuestions
{
    private const int NotModified = 304;

    /// <param name="url">The address below which the events' texts lie.</param>
    /// <param name="onComplete">Gets null when the texts are still those that came with the hash.</param>
    public static void RequestLocalization(
        this LiveOpsBackendApi server, string url, string configHash, int eventId, Action<IFallbackData> onError, Action<byte[]?, string> onComplete)
    {
        var settings = server.Settings;
        List<(string, string)> headers =
            [ServerQuestion.KeepAlive(settings.RequestTimeoutContent), ("x-quor-qaid", settings.AppId.ToString(CultureInfo.InvariantCulture))];
        if (configHash.Length == 0) headers.Add(("etag", "new"));
        string address = string.Create(CultureInfo.InvariantCulture, $"{url}/{eventId}/localization");
        var begun = LiveOpsTimeManager.Now;
        server.Send(address, settings.RequestTimeoutContent, [.. headers], answer =>
        {
            if (answer.Status == NotModified) onComplete(null, configHash);
            else if (!answer.Succeeded) onError(LiveOpsBackendApi.FailureOf(address, answer, begun));
            else onComplete(answer.Body, answer.Headers.GetValueOrDefault("etag") ?? "");
        });
    }

    /// <param name="onComplete">Gets the bytes; 0 when the server doesn't say.</param>
    public static void RequestFileSize(this LiveOpsBackendApi server, string url, Action<IFallbackData> onError, Action<long> onComplete)
    {
        var begun = LiveOpsTimeManager.Now;
        server.Send(url, timeOut: 0, [], answer =>
        {
            if (!answer.Succeeded)
            {
                onError(LiveOpsBackendApi.FailureOf(url, answer, begun));
                return;
            }
            string told = answer.Headers.GetValueOrDefault("content-length") ?? "";
            // Where a server and one before it both count, the first has nothing to send.
            if (told.StartsWith("0,", StringComparison.Ordinal) || told.StartsWith("0.", StringComparison.Ordinal)) told = told[2..];
            onComplete(long.TryParse(told, NumberStyles.AllowLeadingWhite, CultureInfo.InvariantCulture, out long size) ? size : 0);
        }, "HEAD");
    }
}
