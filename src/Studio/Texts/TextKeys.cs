using System.Text.RegularExpressions;

namespace Twinsight.Studio.Texts;

/// <summary>Finds the keys of texts in C# code, by the mark [TextKeys].</summary>
internal static partial class TextKeys
{
    /// <summary>The keys of marked constants, classes of constants and enumerations.</summary>
    public static IEnumerable<string> Find(string source)
    {
        source = Comment().Replace(source, "");
        foreach (Match mark in Marked().Matches(source))
        {
            bool isEnum = mark.Groups["kind"].Value == "enum";
            var body = mark.Groups["body"].Value;
            foreach (Match key in (isEnum ? Member() : Constant()).Matches(body)) yield return key.Groups["key"].Value;
        }
    }

    /// <summary>Keys that are handed over as they stand, where no mark finds them.</summary>
    public static IEnumerable<string> FindUnmarked(string source) =>
        Unmarked().Matches(Comment().Replace(source, "")).Select(m => m.Groups["key"].Value);

    /// <summary>Whether there is a text for the key; of one that code completes, such as "month_{0}_day", one is enough.</summary>
    public static bool IsIn(Dictionary<string, string> texts, string key)
    {
        if (!key.Contains('{')) return texts.ContainsKey(key);
        var pattern = new Regex("^" + Placeholder().Replace(Regex.Escape(key), ".+") + "$");
        return texts.Keys.Any(pattern.IsMatch);
    }

    [GeneratedRegex(@"^\s*//.*$", RegexOptions.Multiline)]
    private static partial Regex Comment();

    // A type reaches to the brace that stands as far left as its declaration.
    [GeneratedRegex("""^(?<indent>[ \t]*)\[TextKeys\]\s+(?:[\w ]*\b(?<kind>enum|class)\b(?<body>[^{]*\{.*?^\k<indent>\}|[^\n]*\})|(?<body>[^;]*;))""", RegexOptions.Multiline | RegexOptions.Singleline)]
    private static partial Regex Marked();

    [GeneratedRegex("""(?:[{,]\s*)(?<key>\w+)""")]
    private static partial Regex Member();

    [GeneratedRegex("""= "(?<key>[^"]+)""")]
    private static partial Regex Constant();

    [GeneratedRegex("""(?:GetValueByKey\(|new LocalizedRichTextField\()"(?<key>[^"]+)""")]
    private static partial Regex Unmarked();

    [GeneratedRegex(@"\\\{\d+}")]
    private static partial Regex Placeholder();
}
