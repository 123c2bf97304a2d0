using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace Twinsight.Framework.Platform;

/// <summary>An analytics event: create it with its name, add parameters, and send it once.</summary>
public sealed class QuorvaneAnalytics
{
    private static readonly PerApp<IAnalytics> Device = new();

    private readonly string _eventId;
    private StringBuilder? _builder;

    private QuorvaneAnalytics(string eventId) => _eventId = eventId;

    public static IAnalytics Implementation => Device.Value ??= new AnalyticsAndroid();

    public static QuorvaneAnalytics Create(string eventId) => new(eventId);

    /// <summary>Creates an event whose name is an enum value.</summary>
    public static QuorvaneAnalytics Create<T>(T eventId) where T : notnull => new(eventId.ToString() ?? "");

    public static void SendEvent(string eventId, IReadOnlyDictionary<string, object?>? args, [CallerMemberName] string callerName = "")
    {
        EventsLog.Print(eventId, args, callerName);
        Implementation.SendEvent(eventId, args);
    }

    public static void SetCommonParam(string key, string value) => Implementation.SetCommonParam(key, value);

    public QuorvaneAnalytics AddParam<T>(string key, T value)
    {
        EventJson.Append(Next(key), key, value);
        return this;
    }

    public QuorvaneAnalytics AddOptionalParam<T>(string name, Predicate<T> predicate, T value) => AddOptionalParam(name, predicate(value), value);

    public QuorvaneAnalytics AddOptionalParam<T>(string name, bool isNeedToAdd, T value) => isNeedToAdd ? AddParam(name, value) : this;

    /// <summary>Adds a parameter whose value is already JSON.</summary>
    public QuorvaneAnalytics AddJson(string key, string? json)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (!string.IsNullOrEmpty(json)) Next(key).Append('"').Append(key).Append("\":").Append(json);
        return this;
    }

    /// <summary>Adds a text without quotes, tabs and line breaks, which some programs that read the events can't parse.</summary>
    public QuorvaneAnalytics AddParamWithValidation(string key, string? value) =>
        AddParam(key, value == null ? null : string.Concat(value.Where(letter => letter is not ('\t' or '\n' or '\f' or '\r' or '"'))));

    /// <param name="callerName">The calling method; only used in the <see cref="EventsLog"/>.</param>
    public void Send(bool withConsentParams = false, [CallerMemberName] string callerName = "")
    {
        var json = _builder ??= Implementation.CreateBuilder(_eventId);
        Implementation.CompleteBuilder(json);
        EventsLog.Print(_eventId, json.ToString(), callerName, withConsentParams);
        Implementation.SendEvent(_eventId, json.ToString(), withConsentParams);
    }

    private StringBuilder Next(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        return _builder == null ? _builder = Implementation.CreateBuilder(_eventId) : _builder.Append(',');
    }
}

/// <summary>Writes event parameters as JSON. The servers depend on this exact format, so don't replace it with a standard serializer.</summary>
internal static class EventJson
{
    public static void Append(StringBuilder json, string key, object? value)
    {
        json.Append('"').Append(key).Append("\":");
        if (value != null && value.GetType().IsPrimitive)
        {
            json.Append(Convert.ToString(value, CultureInfo.InvariantCulture)?.ToLowerInvariant());
            return;
        }
        json.Append('"');
        foreach (char letter in value?.ToString() ?? "")
        {
            switch (letter)
            {
                case '\t': json.Append("\\t"); break;
                case '\n': json.Append("\\n"); break;
                case '\r': json.Append("\\r"); break;
                case '"' or '\\': json.Append('\\').Append(letter); break;
                default: json.Append(letter); break;
            }
        }
        json.Append('"');
    }
}
