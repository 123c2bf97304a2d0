using System.Text.RegularExpressions;

namespace Twinsight.Studio;

/// <summary>Finds text keys in C# code: those marked with [TextKeys], and string literals passed to methods that take a key.</summary>
internal static partial class TextKeys
{
    /// <summary>Returns the names of all methods and types that take Words or a parameter marked with [TextKeys].</summary>
    public static IEnumerable<string> FindTakers(string source) => Taker().Matches(Comment().Replace(source, "")).Select(mark => mark.Groups["name"].Value);

    /// <param name="takers">The names of all methods and types in the whole code that take keys. Calls without a qualifier only count in the file that declares
    /// the method.</param>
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
        var calls = takers.Select(name => $@"(?<=\.|\bnew ){name}").Concat(FindTakers(source).Distinct().Select(name => $@"\b{name}")).ToArray();
        if (calls.Length == 0) yield break;
        // Of all strings in a call, only keys contain underscores.
        foreach (Match call in Regex.Matches(source, $@"(?:{string.Join('|', calls)})\([^;]*"))
            foreach (Match key in Literal().Matches(call.Value)) yield return key.Groups["key"].Value;
    }

    /// <summary>Whether a text exists for the key. For a key with placeholders, such as "month_{0}_day", one matching text is enough.</summary>
    public static bool HasText(Dictionary<string, string> texts, string key)
    {
        if (!key.Contains('{')) return texts.ContainsKey(key);
        var pattern = new Regex("^" + Placeholder().Replace(Regex.Escape(key), ".+") + "$");
        return texts.Keys.Any(pattern.IsMatch);
    }

    [GeneratedRegex(@"^\s*//.*$", RegexOptions.Multiline)]
    private static partial Regex Comment();

    // A type ends at the closing brace that has the same indentation as its declaration.
    [GeneratedRegex("""^(?<indent>[ \t]*)\[TextKeys\]\s+(?:[\w ]*\b(?<kind>enum|class)\b(?<body>[^{]*\{.*?^\k<indent>\}|[^\n]*\})|(?<body>[^;]*;))""",
        RegexOptions.Multiline | RegexOptions.Singleline)]
    private static partial Regex Marked();

    [GeneratedRegex("""(?:[{,]\s*)(?<key>\w+)""")]
    private static partial Regex Member();

    [GeneratedRegex("""= "(?<key>[^"]+)""")]
    private static partial Regex Constant();

    [GeneratedRegex("""\b(?:GetValueByKey|LocalizedRichTextField|LocalizedTextField|Words\.With)\("(?<key>[^"]+)""")]
    private static partial Regex Asked();

    // Matches Labels.H2(Node parent, Words words), Text([TextKeys] string key) and the like.
    [GeneratedRegex(@"\b(?<name>\w+)(?:<\w+>)?\((?:[^();]|\([^();]*\))*?(?:\bWords\??(?:\[\])?|\[TextKeys\] string) \w+")]
    private static partial Regex Taker();

    [GeneratedRegex("""(?<!\$)"(?<key>[a-z0-9]+(?:_[a-z0-9]+)+)["]""")]
    private static partial Regex Literal();

    [GeneratedRegex(@"\\\{\d+}")]
    private static partial Regex Placeholder();
}
