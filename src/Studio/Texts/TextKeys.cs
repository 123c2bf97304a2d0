using System.Text.RegularExpressions;

namespace Twinsight.Studio;

/// <summary>Finds the keys of texts in C# code: by the mark [TextKeys], and where they are handed over as they stand.</summary>
internal static partial class TextKeys
{
    /// <summary>The names of all methods and types in the code that are handed words, or a key by a parameter marked [TextKeys].</summary>
    public static IEnumerable<string> Takers(string source) => Taker().Matches(Comment().Replace(source, "")).Select(mark => mark.Groups["name"].Value);

    /// <param name="takers">What takes keys in all code. By its name alone it is called only where it is declared.</param>
    public static IEnumerable<string> Find(string source, IReadOnlyCollection<string> takers)
    {
        source = Comment().Replace(source, "");
        foreach (Match mark in Marked().Matches(source))
        {
            bool isEnum = mark.Groups["kind"].Value == "enum";
            var body = mark.Groups["body"].Value;
            foreach (Match key in (isEnum ? Member() : Constant()).Matches(body)) yield return key.Groups["key"].Value;
        }
        foreach (Match key in Asked().Matches(source)) yield return key.Groups["key"].Value;
        var calls = takers.Select(name => $@"(?<=\.|\bnew ){name}").Concat(Takers(source).Distinct().Select(name => $@"\b{name}")).ToArray();
        if (calls.Length == 0) yield break;
        // Of all that they are given, only keys have low lines.
        foreach (Match call in Regex.Matches(source, $@"(?:{string.Join('|', calls)})\([^;]*"))
            foreach (Match key in Literal().Matches(call.Value)) yield return key.Groups["key"].Value;
    }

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
    [GeneratedRegex("""^(?<indent>[ \t]*)\[TextKeys\]\s+(?:[\w ]*\b(?<kind>enum|class)\b(?<body>[^{]*\{.*?^\k<indent>\}|[^\n]*\})|(?<body>[^;]*;))""",
        RegexOptions.Multiline | RegexOptions.Singleline)]
    private static partial Regex Marked();

    [GeneratedRegex("""(?:[{,]\s*)(?<key>\w+)""")]
    private static partial Regex Member();

    [GeneratedRegex("""= "(?<key>[^"]+)""")]
    private static partial Regex Constant();

    [GeneratedRegex("""\b(?:GetValueByKey|LocalizedRichTextField|LocalizedTextField|Words\.With)\("(?<key>[^"]+)""")]
    private static partial Regex Asked();

    // Labels.H2(Node parent, Words words), Text([TextKeys] string key) and the like.
    [GeneratedRegex(@"\b(?<name>\w+)(?:<\w+>)?\((?:[^();]|\([^();]*\))*?(?:\bWords\??(?:\[\])?|\[TextKeys\] string) \w+")]
    private static partial Regex Taker();

    [GeneratedRegex("""(?<!\$)"(?<key>[a-z0-9]+(?:_[a-z0-9]+)+)["]""")]
    private static partial Regex Literal();

    [GeneratedRegex(@"\\\{\d+}")]
    private static partial Regex Placeholder();
}
