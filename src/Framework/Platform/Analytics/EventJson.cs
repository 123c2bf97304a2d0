using System.Globalization;
using System.Text;

namespace Twinsight.Framework.Platform;

/// <summary>Writes the parameters of an event. Those who read the events rely on this form, so it is no common JSON writer's.</summary>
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
