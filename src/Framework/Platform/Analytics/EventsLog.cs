/*
 * Turns sent events into log text. Both Print overloads check the tag and pass JSON to Describe,
 * which writes a header and then one line per parameter that Read parses. No state is kept between
 * calls.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Logs every sent event in a readable form, if its log tag is switched on.</summary>
[ELog(Tag)]
public static class EventsLog
{
    public const string Tag = "[analytics]";

    public static void Print(string eventId, string json, string callerName, bool withConsentParams)
    {
        if (ELog.IsLog(Tag)) EDebug.LogD(Tag, Describe(eventId, json, callerName, withConsentParams));
    }

    public static void Print(string eventId, IReadOnlyDictionary<string, object?>? args, string callerName)
    {
        // Null arguments serialize to the JSON literal null, which Read turns into an empty
        // dictionary, so only the header is logged.
        if (ELog.IsLog(Tag)) EDebug.LogD(Tag, Describe(eventId, JsonSerializer.Serialize(args, JsonFormat.Standard), callerName));
    }

    /// <summary>Returns a readable description of an event. Parameters that can't be read are left out.</summary>
    public static string Describe(string eventId, string json, string callerName, bool? withConsentParams = null)
    {
        var text = new StringBuilder($"SendEvent | EventId: {eventId} | Caller: {callerName}");
        if (withConsentParams != null) text.Append(" | WithConsentParams: ").Append(withConsentParams);
        // Title case affects only the logged name: "level" is shown as "Level".
        foreach (var (name, value) in Read(json))
            text.AppendLine().Append(CultureInfo.InvariantCulture.TextInfo.ToTitleCase(name)).Append(": ").Append(value);
        return text.ToString();
    }

    private static Dictionary<string, object?> Read(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, object?>>(json, JsonFormat.Standard) ?? [];
        }
        catch (JsonException)
        {
            // One syntax error anywhere drops all the parameters, not just the bad one; the header
            // is still logged.
            return [];
        }
    }
}
