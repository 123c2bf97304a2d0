using System.Text.RegularExpressions;

namespace Twinsight.Framework.Platform;

/// <summary>A text that contains links.</summary>
public sealed class QuorTextWithLinks(string message, QuorUrl[]? urls = null)
{
    /// <summary>The addresses of the links.</summary>
    public string[] Urls => urls == null ? [] : [.. urls.Select(u => u.key)];

    /// <summary>The text with each link's words in a tag. The words are used as regular expressions.</summary>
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

/// <summary>A link in a text: its address, and the words to click.</summary>
public sealed record QuorUrl(string key, string value);
