/*
 * Downloads an asset in two steps: the asset server names the file's path, then a file server
 * delivers its bytes. RequestResource decides whether a request fails, waits or starts at once.
 * RequestResourceUrl takes a slot by raising _requestsInProcessNow, and the step that ends the
 * request gives it back once through OnRequestFinished. Failures after a start go through Fail,
 * which uses the response code to choose between retrying and giving up.
 */
using System.Globalization;
using System.Text;

namespace Twinsight.Framework.Net.Qgas;

// The communication with the servers: the asset server returns the path of a file, then the file servers are tried one after the other.
public sealed partial class ResourcesProvider
{
    /// <summary>
    /// These steps come before the download's own percentage. Because QGASRequest ignores values
    /// that aren't higher, progress stays at 6 until the download itself has passed 6 percent.
    /// </summary>
    private const int _RequestStartedProgressValue = 1;
    private const int _CoordAvailableRequestProgressValue = 3;
    private const int _SublinkAvailableRequestProgressValue = 6;
    private const string ResponseHeaderETag = "X-Quor-Etag";
    private const string ResponseHeaderExpirationTime = "x-quor-expiration-time";
    private const string RequestHeaderResourceId = "x-quor-resource-id";
    private const string RequestHeaderQAID = "x-quor-qaid";
    private const string RequestHeaderQUID = "x-quor-quid";
    private const string RequestHeaderRAM = "x-quor-ram";
    private const string RequestHeaderPlatform = "x-quor-platform";
    private const string RequestHeaderAppVersion = "x-quor-app-version";
    private const string RequestHeaderScreenResolution = "x-quor-screen-resolution";
    private const string RequestHeaderLocale = "x-quor-locale";
    private const string RequestHeaderIfNoneMatch = "If-None-Match";
    private const string ResourceApi = "content";
    private const string ResponseCode = "responseCode";

    /// <summary>The status codes after which a retry would give the same result.</summary>
    private static readonly string[] SkipCodes = ["200", "304", "404"];

    private static readonly LumenJsonProvider ContentJson = new();

    /// <param name="isSilent">Whether this is an automatic retry of a failed request. Retries don't start further retries.</param>
    private void RequestResource(RequestResourceModel request, bool isSilent = false)
    {
        request.SetProgress(_RequestStartedProgressValue);
        // A new request replaces the retries still pending for the asset. A silent one must not do
        // so, as it would stop the very routine that issued it.
        if (!isSilent) StopRetries(request.ResourceId);
        if (!_cacheController.ValidateResourceId(request.ResourceId))
        {
            request.Fail();
        }
        else if (!_internetStateProvider.HasInternet())
        {
            if (!isSilent) StartRequestSilentRetries(request);
            request.Fail();
        }
        else if (!_coordController.HasCDNs)
        {
            // The request joins the list before the controller is called, so that
            // HandleCdNsUpdated finds it as soon as addresses arrive.
            AddRequestToWaitList(request, isSilent);
            _coordController.ResetRequestCoordCooldown();
        }
        else
        {
            request.SetProgress(_CoordAvailableRequestProgressValue);
            if (HasFreeSlot) RequestResourceUrl(request, isSilent);
            else AddRequestToWaitList(request, isSilent);
        }
    }

    /// <summary>Requests the asset's path from the asset server. The request keeps its slot until the file is downloaded or has failed.</summary>
    /// <param name="isRepeated">Whether this is the second attempt, after the server had reported an unreadable cached copy as current.</param>
    private void RequestResourceUrl(RequestResourceModel request, bool isSilent, bool isRepeated = false)
    {
        _requestsInProcessNow++;
        var headers = HeadersFor(request.ResourceId);
        _webRequestProvider.Get(_serverLink.GetLink() + ResourceApi, _serverLink.GetTimeout(), headers, response =>
        {
            // A missing or unreadable header leaves 0 here.
            int.TryParse(response.Headers?.GetValueOrDefault(ResponseHeaderExpirationTime), NumberStyles.Integer, CultureInfo.InvariantCulture,
                out int expirationSeconds);
            // Success without a body means that the version named in If-None-Match is still the
            // newest; any other success should carry a path.
            bool isCurrent = response is { Success: true, Bytes: null or [] };
            if (response.Success && !isCurrent && ReadLink(response.Bytes) is { } link)
            {
                request.SetProgress(_SublinkAvailableRequestProgressValue);
                var meta = new CachedResourceMeta
                {
                    ETag = response.Headers?.GetValueOrDefault(ResponseHeaderETag),
                    ExpirationSeconds = Math.Max(0, expirationSeconds),
                };
                // The queue is a copy, so servers dropped by this download stay available to
                // others. Returning here skips the finally block below, so the slot passes on to
                // the download.
                RequestResourceFromCdn(request, isSilent, link, meta, new Queue<string>(_coordController.CDNs));
                return;
            }

            // Fail runs a callback of the caller; the finally block frees the slot even if that
            // throws.
            try
            {
                // An empty answer is enough for a background check, but not for a caller who waits
                // for bytes. That caller gets one more attempt; if it ends the same way, the code
                // "304" makes Fail give up without retries.
                if (!isCurrent) Fail(request, isSilent, response.Headers);
                else if (!request.NeedCallCallbacks) ConfirmCachedCopy(request, expirationSeconds);
                else if (isRepeated) Fail(request, isSilent, new Dictionary<string, string> { [ResponseCode] = "304" });
                else DownloadAgain(request, isSilent);
            }
            finally
            {
                OnRequestFinished();
            }
        }, _serverLink.GetRequestStartedTimeOutSeconds(), _serverLink.GetRequestDoesntProgressTimeOutSeconds());
    }

    private void ConfirmCachedCopy(RequestResourceModel request, int expirationSeconds)
    {
        // Also ends a retry routine that issued this request, which would otherwise keep waiting
        // for a failure.
        StopRetries(request.ResourceId);
        request.SetProgress(100);
        _cacheController.UpdateResourceExpirationSeconds(request.ResourceId, expirationSeconds);
    }

    /// <summary>Deletes a cached copy that is current but can't be read. Without its ETag, the server sends the file again.</summary>
    private void DownloadAgain(RequestResourceModel request, bool isSilent)
    {
        // This must come first, because HeadersFor reads the ETag from the cached copy's data.
        _cacheController.ClearCachedResource(request.ResourceId);
        // The second attempt takes its slot before the first gives its own back. With a limit of 4
        // the count can go from 4 to 5 and back to 4, so no waiting request slips in between.
        RequestResourceUrl(request, isSilent, isRepeated: true);
    }

    /// <summary>
    /// Tries the first server in the queue and calls itself for the next one only after a timeout.
    /// With two servers, a timeout of the first leads to the second, while a 404 from the first
    /// ends the request at once.
    /// </summary>
    private void RequestResourceFromCdn(RequestResourceModel request, bool isSilent, string resourceLink, CachedResourceMeta meta, Queue<string> cdnsQueue)
    {
        // Later calls are made only while servers remain, so this happens only if the list was
        // empty from the start. Without headers, Fail treats the failure as worth retrying.
        if (!cdnsQueue.TryDequeue(out string? cdn))
        {
            OnRequestFinished();
            Fail(request, isSilent, null);
            return;
        }

        var download = _webRequestProvider.Get(cdn + resourceLink, _serverLink.GetTimeout(), response =>
        {
            // The watcher runs until 100 percent, so it has to end here, before another server is
            // tried or a failure is reported.
            request.QGASRequest?.StopWatchingWebRequest();
            if (response.ServerTimedOut && cdnsQueue.Count > 0)
            {
                RequestResourceFromCdn(request, isSilent, resourceLink, meta, cdnsQueue);
                return;
            }

            // No further server follows, so the slot is freed before any callback runs and can't
            // be lost if one throws.
            OnRequestFinished();
            if (response is not { Success: true, Bytes: { } bytes })
            {
                Fail(request, isSilent, response.Headers);
                return;
            }

            StopRetries(request.ResourceId);
            meta.LastAccessTimeUtc = CacheController.AccessTimeNow();
            // Caching has to begin before OnSuccess: callers who want a path then wait until the
            // file is written, and could otherwise be given an older copy.
            _cacheController.CacheResource(request.ResourceId, bytes, meta);
            request.SetProgress(100);
            request.OnSuccess?.Invoke(bytes);
        }, _serverLink.GetRequestStartedTimeOutSeconds(), _serverLink.GetRequestDoesntProgressTimeOutSeconds());
        if (download != null) request.QGASRequest?.StartWatchingWebRequest(_requestHelper, download);
    }

    /// <summary>
    /// Reports the failure, then settles the retries: a 404 ends them, a 500 starts them. A silent
    /// request starts none, since its routine goes on to the next delay by itself.
    /// </summary>
    private void Fail(RequestResourceModel request, bool isSilent, IReadOnlyDictionary<string, string>? headers)
    {
        request.Fail();
        if (!NeedRetryByCode(headers)) StopRetries(request.ResourceId);
        else if (!isSilent) StartRequestSilentRetries(request);
    }

    /// <summary>
    /// A response without a code, or no headers at all, counts as worth retrying.
    /// </summary>
    private static bool NeedRetryByCode(IReadOnlyDictionary<string, string>? headers) =>
        headers?.GetValueOrDefault(ResponseCode) is not { } code || !SkipCodes.Contains(code);

    /// <summary>
    /// Turns "a/b.bin" into "/a/b.bin", ready to follow a server's address. Exceptions are caught
    /// because the caller runs this before its try block, where one would leave the slot taken.
    /// </summary>
    private static string? ReadLink(byte[]? answer)
    {
        try
        {
            string? url = ContentJson.FromJson<ResourceResponseModel>(Encoding.UTF8.GetString(answer ?? []))?.url;
            return string.IsNullOrEmpty(url) ? null : "/" + url;
        }
        catch (Exception e)
        {
            Log.Error("The asset server's answer can't be read; the request counts as failed.", e);
            return null;
        }
    }

    private Dictionary<string, string> HeadersFor(string resourceId)
    {
        var headers = new Dictionary<string, string>();
        AddHeader(headers, RequestHeaderResourceId, resourceId);
        // A size of 0 or less is left out instead of being sent.
        if (_requestsHeadersProvider.RAM > 0) AddHeader(headers, RequestHeaderRAM, _requestsHeadersProvider.RAM.ToString(CultureInfo.InvariantCulture));
        AddHeader(headers, RequestHeaderQAID, _requestsHeadersProvider.QAID);
        AddHeader(headers, RequestHeaderQUID, _requestsHeadersProvider.QUID);
        AddHeader(headers, RequestHeaderPlatform, _requestsHeadersProvider.Platform);
        AddHeader(headers, RequestHeaderAppVersion, _requestsHeadersProvider.AppVersion);
        AddHeader(headers, RequestHeaderScreenResolution, _requestsHeadersProvider.ScreenResolution);
        AddHeader(headers, RequestHeaderLocale, _requestsHeadersProvider.Locale);
        AddHeader(headers, RequestHeaderIfNoneMatch, _cacheController.GetCachedResourceMeta(resourceId)?.ETag);
        return headers;
    }

    private static void AddHeader(Dictionary<string, string> headers, string key, string? value)
    {
        // Empty values are left out, so an asset without a cached ETag is requested
        // unconditionally. Add throws on a repeated key, so each header may be added only once.
        if (!string.IsNullOrEmpty(value)) headers.Add(key, value);
    }
}
