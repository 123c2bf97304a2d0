using System.Text.RegularExpressions;

namespace Twinsight.Framework.Platform;

/// <summary>A text in which some words are links.</summary>
public sealed class QuorTextWithLinks(string message, QuorUrl[]? urls = null)
{
    /// <summary>Where the links lead.</summary>
    public string[] Urls => urls == null ? [] : [.. urls.Select(u => u.key)];

    /// <summary>The text with each link's words marked; they are written as patterns.</summary>
    public string Message
    {
        get
        {
            var text = message;
            foreach (var url in urls ?? [])
            {
                var words = url.value.Trim();
                text = new Regex(words).Replace(text, _ => $"<a>{words}</a>", 1);
            }
            return text;
        }
    }
}

/// <summary>A link within a text: where it leads, and the words that are the link.</summary>
public sealed record QuorUrl(string key, string value);
