using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Twinsight.Slots;

/// <summary>Sends requests to one address of the tournament's server.</summary>
internal sealed class BackendControllerBase
{
    private readonly SlotsInitializeData _services;
    private readonly TimeStampController _clock;
    private readonly SlotsServerLink _link;
    private readonly string _endPoint;

    public BackendControllerBase(string endPoint, SlotsInitializeData services, TimeStampController clock)
    {
        if (endPoint.Length == 0) throw new ArgumentException($"[slots] [Backend] Invalid endpoint: {endPoint}");
        (_endPoint, _services, _clock) = (endPoint, services, clock);
        _link = ServerSettings.GetLinkObject<SlotsServerLink>(Constants.ModuleName)
            ?? throw new InvalidOperationException("The tournament has no server: its address is missing in the list of the features' servers.");
    }

    /// <summary>Handles an answer of the server.</summary>
    /// <param name="text">The body of the answer, also after an error; may be empty.</param>
    public delegate void Answer(bool success, string text, IReadOnlyDictionary<string, string> headers);

    private string Url => _link.GetLink() + _endPoint;

    /// <returns>The id of the request; 0 if it could not be sent.</returns>
    public long Request(HeadersInfo info, SlotRequest request, Answer callback)
    {
        string json = request.IsEmpty ? "" : _services.JsonProvider.ToJson(request);
        var headers = BuildHeaders(info);
        headers["Content-Type"] = "application/json";
        headers["X-Quor-Hash"] = GetHash(info.LastState, json, info.AuthToken, _services.AppController.Qaid, _link.Salt);
        double asked = TimeStampController.ClockOrigin;
        return _services.RequestsProvider.Post(Url, _link.GetTimeout(), headers, json.Length == 0 ? null : Encoding.UTF8.GetBytes(json), response =>
        {
            var answer = HeadersOf(response);
            ReadServerTime(answer, asked);
            ReadNextUpdateTime(answer);
            callback(response.Success, Encoding.UTF8.GetString(response.Bytes ?? []), answer);
        })?.Id ?? 0;
    }

    /// <summary>Requests only the server's time.</summary>
    /// <returns><inheritdoc cref="Request"/></returns>
    public long RequestGet(HeadersInfo info, Answer? callback = null)
    {
        double asked = TimeStampController.ClockOrigin;
        return _services.RequestsProvider.Get(Url, _link.GetTimeout(), BuildHeaders(info), response =>
        {
            var answer = HeadersOf(response);
            ReadServerTime(answer, asked);
            callback?.Invoke(response.Success, Encoding.UTF8.GetString(response.Bytes ?? []), answer);
        })?.Id ?? 0;
    }

    public void Abort(long requestId) => _services.RequestsProvider.Abort(requestId);

    /// <summary>Returns the hash by which the server recognizes requests of the game: 64 hexadecimal digits.</summary>
    internal static string GetHash(string state, string dataJson, string quid, string qaid, string salt) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(state + dataJson + quid + salt + qaid)));

    private Dictionary<string, string> BuildHeaders(HeadersInfo info)
    {
        var headers = new Dictionary<string, string>();
        void TryAddItem(string name, string value)
        {
            if (value.Length > 0) headers[name] = value;
        }
        TryAddItem("X-Quor-Quid", info.AuthToken);
        TryAddItem("X-Quor-Qaid", _services.AppController.Qaid);
        TryAddItem("X-Quor-Version", App.Current.Version);
        TryAddItem("X-Quor-Ab", string.Join(',', _services.AbController.ActualGroups));
        TryAddItem(Constants.StateHeader, info.LastState);
        TryAddItem("X-Quor-Action", info.Reason == RequestReason.empty ? "" : info.Reason.ToString());
        if (info.LastErrorCode > 0)
            TryAddItem("X-Quor-Last-Error", info.LastErrorMessage.Length > 0 ? $"{info.LastErrorCode},{ToSingleLine(info.LastErrorMessage)}" : $"{info.LastErrorCode}");
        return headers;
    }

    /// <summary>Removes line breaks from an error message, because they would start a new header.</summary>
    private static string ToSingleLine(string text) => string.Concat(text.Select(letter => char.IsBetween(letter, ' ', '~') ? letter : ' '));

    /// <summary>Returns the headers of an answer; empty after a timeout.</summary>
    private static IReadOnlyDictionary<string, string> HeadersOf(WebRequestResponse response) =>
        response is { ClientTimedOut: false, ServerTimedOut: false, Headers: { } headers } ? headers : new Dictionary<string, string>();

    private void ReadServerTime(IReadOnlyDictionary<string, string> headers, double asked)
    {
        if (TryGetNumber(headers, Constants.TimeHeader, out long time)) _clock.UpdateTimeStamp(time, asked);
    }

    private void ReadNextUpdateTime(IReadOnlyDictionary<string, string> headers)
    {
        _clock.NextRequestTime = TryGetNextUpdateTime(headers, _clock, out long time)
            ? time
            : _clock.ServerTimeStamp + Math.Max(0, SlotsRemoteValues.NextUpdateHours.Get(_services.ConfigController)) * 3600L;
    }

    /// <summary>Reads when the server wants the next request. A time in the past is ignored, because it would cause requests without pause.</summary>
    internal static bool TryGetNextUpdateTime(IReadOnlyDictionary<string, string> headers, TimeStampController clock, out long time) =>
        TryGetNumber(headers, Constants.NextUpdateTimeHeader, out time) && time > clock.ServerTimeStamp;

    internal static bool TryGetNumber(IReadOnlyDictionary<string, string> headers, string name, out long number) =>
        long.TryParse(headers.GetValueOrDefault(name), CultureInfo.InvariantCulture, out number);
}

/// <summary>The data for the headers of a request.</summary>
/// <param name="LastState">The state that the server sent with its last answer.</param>
/// <param name="LastErrorCode">The error code of the previous request; 0 or less if it succeeded.</param>
internal sealed record HeadersInfo(string AuthToken, RequestReason Reason, string LastState = "", int LastErrorCode = -1, string LastErrorMessage = "");
