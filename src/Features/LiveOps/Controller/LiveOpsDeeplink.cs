using System.Globalization;
using System.Text.RegularExpressions;

namespace Twinsight.LiveOps;

/// <summary>A link to an event, such as "twinsight://liveops?eventid=7".</summary>
public sealed partial class LiveOpsDeeplink
{
    private readonly Dictionary<string, string> _parameters = [];

    private LiveOpsDeeplink(string target) => Target = target;

    public string Target { get; }

    public bool IsLiveOpsLink => Target is "liveops" or "universal";

    /// <summary>Parses a link; returns null when the text is not a link into the program.</summary>
    public static LiveOpsDeeplink? Parse(string text)
    {
        if (!LinkIntoProgram().IsMatch(text)) return null;
        string[] parts = text.ToLowerInvariant().Split(':', 2)[1][2..].Split('?', 2);
        var link = new LiveOpsDeeplink(parts[0]);
        foreach (string piece in parts.Length == 1 ? [] : parts[1].Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] pair = piece.Split('=', 2);
            // If a parameter occurs twice, the first one counts.
            if (pair[0].Length > 0) link._parameters.TryAdd(pair[0], pair.ElementAtOrDefault(1) ?? "");
        }
        return link;
    }

    /// <summary>Reads the type of event that the link asks for; returns false when there is none.</summary>
    public bool IsEventTypeParameter(out LiveOpsDeeplinkType type) =>
        Enum.TryParse(_parameters.GetValueOrDefault("eventtype"), out type) && Enum.GetName(type) == _parameters["eventtype"];

    /// <summary>Reads the id of the event that the link asks for; returns false when there is none.</summary>
    public bool IsEventIdParameter(out int id) => int.TryParse(_parameters.GetValueOrDefault("eventid"), CultureInfo.InvariantCulture, out id);

    // Doesn't match web addresses.
    [GeneratedRegex(@"\w*[^\Whtps]\w*://.")]
    private static partial Regex LinkIntoProgram();
}

/// <summary>The types of events that a link can ask for.</summary>
public enum LiveOpsDeeplinkType { any = 0, themed = 1, universal = 2 }
