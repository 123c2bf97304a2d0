using System.Text;

namespace Twinsight.Framework.Net.WebRequests;

/// <summary>Shows requests in logs.</summary>
public static class UwrHelper
{
    /// <summary>One line for each header.</summary>
    public static string HeadersToString(IReadOnlyDictionary<string, string>? headers)
    {
        if (headers == null) return "null";
        var text = new StringBuilder();
        foreach (var (name, value) in headers) text.Append('|').Append(name).Append(" : ").Append(value).Append("| ").AppendLine();
        return text.ToString();
    }
}
