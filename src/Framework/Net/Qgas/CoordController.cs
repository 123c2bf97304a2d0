using System.Text;

namespace Twinsight.Framework.Net.Qgas;

/// <summary>Provides the addresses of the file servers: first the saved ones, then those from the asset server, which is asked until it answers.</summary>
internal sealed class CoordController
{
    private const string _CoordApi = "coord";

    private readonly IWebRequestProvider _webRequestProvider;
    private readonly QGASServerLink _serverLink;
    private readonly CacheController _cacheController;
    private readonly IJsonProvider _jsonProvider;
    private readonly InternetStateProvider _internetStateProvider;
    private readonly RequestHelper _requestHelper;
    private int _requestCoordCooldownIndex;
    private Routine? _requestCoordCooldown;
    private bool _isRequesting;

    public CoordController(IWebRequestProvider webRequestProvider, QGASServerLink serverLink, CacheController cacheController,
        IJsonProvider jsonProvider, InternetStateProvider internetStateProvider, RequestHelper requestHelper)
    {
        _webRequestProvider = webRequestProvider;
        _serverLink = serverLink;
        _cacheController = cacheController;
        _jsonProvider = jsonProvider;
        _internetStateProvider = internetStateProvider;
        _requestHelper = requestHelper;
        requestHelper.Run(RequestCdns());
    }

    /// <summary>Raised when the asset server has returned at least one file server.</summary>
    public event Action? OnCDNsUpdated;

    public string[] CDNs { get; private set; } = [];

    public bool HasCDNs => CDNs.Length > 0;

    /// <summary>Requests the addresses now, without waiting for the next scheduled attempt.</summary>
    public void ResetRequestCoordCooldown()
    {
        _requestCoordCooldownIndex = 0;
        RequestCoordUntilGot();
    }

    /// <summary>Whether the asset server runs on this computer, like the built-in one. Its answer is not saved, because it is always reachable.</summary>
    private bool IsLocal => Uri.TryCreate(_serverLink.GetLink(), UriKind.Absolute, out var address) && address.IsLoopback;

    private IEnumerator<Wait> RequestCdns()
    {
        // The client can be created before the address of the server is known.
        _isRequesting = true;
        if (_serverLink.GetLink().Length == 0) yield return Wait.Until(() => _serverLink.GetLink().Length > 0);
        _isRequesting = false;
        if (!IsLocal && _cacheController.GetCoordsContent(out string content))
        {
            try
            {
                CDNs = ServerRequests.GetValidAddresses(_jsonProvider.FromJson<CoordContentResponseModel>(content)?.cdn);
            }
            catch (Exception e)
            {
                Log.Error("The cached list of file servers can't be read; it is deleted and requested again.", e);
                _cacheController.ClearCoordsContent();
            }
        }

        RequestCoordUntilGot();
    }

    private void RequestCoordUntilGot()
    {
        if (_isRequesting) return;
        // Stop the previous delay. Otherwise several delays would run at once and send more and more requests.
        _requestCoordCooldown?.Stop();
        RequestCoord(got =>
        {
            if (!got) _requestCoordCooldown = _requestHelper.Run(WaitRequestCooldown());
        });
    }

    private IEnumerator<Wait> WaitRequestCooldown()
    {
        var delays = _serverLink.GetRequestDelays();
        int delay = delays[Math.Min(_requestCoordCooldownIndex, delays.Count - 1)];
        _requestCoordCooldownIndex++;
        yield return Wait.RealSeconds(delay);
        RequestCoordUntilGot();
    }

    private void RequestCoord(Action<bool> callback)
    {
        if (!_internetStateProvider.HasInternet())
        {
            callback(false);
            return;
        }

        _isRequesting = true;
        _webRequestProvider.Get(_serverLink.GetLink() + _CoordApi, _serverLink.GetTimeout(), response =>
        {
            _isRequesting = false;
            callback(response is { Success: true, Bytes.Length: > 0 } && TryReadCdns(response.Bytes));
        }, _serverLink.GetRequestStartedTimeOutSeconds(), _serverLink.GetRequestDoesntProgressTimeOutSeconds());
    }

    private bool TryReadCdns(byte[] answer)
    {
        try
        {
            var content = _jsonProvider.FromJson<CoordResponseModel>(Encoding.UTF8.GetString(answer))?.content
                ?? throw new InvalidDataException("The answer has no content.");
            CDNs = ServerRequests.GetValidAddresses(content.cdn);
            if (!IsLocal) _cacheController.CacheCoord(_jsonProvider.ToJson(content));
        }
        catch (Exception e)
        {
            Log.Error("The list of file servers from the asset server can't be read; it will be requested again later.", e);
            return false;
        }

        if (HasCDNs) OnCDNsUpdated?.Invoke();
        return HasCDNs;
    }
}

/// <summary>The asset server's response to a request for the file servers' addresses.</summary>
public sealed class CoordResponseModel
{
    public string[]? errors;
    public bool success;
    public CoordContentResponseModel? content;
}

/// <summary>The base addresses of the file servers, in order of preference.</summary>
public sealed class CoordContentResponseModel
{
    public List<string>? cdn;
}
