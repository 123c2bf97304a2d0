using System.Text;

namespace Twinsight.Framework.Net.WebRequests;

/// <summary>Formats web requests for the log.</summary>
public static class UwrHelper
{
    /// <summary>Returns the headers as text, one per line.</summary>
    public static string HeadersToString(IReadOnlyDictionary<string, string>? headers)
    {
        if (headers == null) return "null";
        var text = new StringBuilder();
        foreach (var (name, value) in headers) text.Append('|').Append(name).Append(" : ").Append(value).Append("| ").AppendLine();
        return text.ToString();
    }
}
