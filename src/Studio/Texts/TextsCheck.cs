/*
 * Gathers complaints about the language files in one list that the steps append to; an empty list
 * means that nothing was found. Run first reads the default language, which becomes the standard,
 * then compares the others with it in both directions. After that, it looks up the keys that
 * TextKeys finds in the code, but only in the standard, since the comparison already reports where
 * the other languages differ from it.
 */
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Twinsight.Studio;

/// <summary>Compares the languages with each other and with the text keys in the code.</summary>
public static partial class TextsCheck
{
    /// <param name="texts">The folder with the language files.</param>
    /// <param name="code">The folder with all code.</param>
    public static List<string> Run(string texts, string code)
    {
        var complaints = new List<string>();
        var languages = LocalizationRichFiles.Load(texts).FilesList;
        var standard = languages.First(l => l.IsDefault);
        var wanted = Read(standard, complaints);
        foreach (var language in languages)
            if (language != standard) Compare(wanted, Read(language, complaints), language.LanguageCode, standard.LanguageCode, complaints);

        var sources = Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(file => (Name: Path.GetRelativePath(code, file), Text: File.ReadAllText(file))).ToArray();
        // The names from all sources are needed before the first search, because a call may be in
        // another file than the method that it calls.
        var takers = sources.SelectMany(source => TextKeys.FindTakers(source.Text)).ToHashSet();
        foreach (var (name, text) in sources)
            foreach (var key in TextKeys.Find(text, takers).Distinct())
                if (!TextKeys.HasText(wanted, key)) complaints.Add($"{standard.LanguageCode}.json lacks '{key}', which {name} uses.");
        return complaints;
    }

    private static void Compare(Dictionary<string, string> wanted, Dictionary<string, string> texts, string language, string standard, List<string> complaints)
    {
        foreach (var (key, text) in wanted)
        {
            if (!texts.TryGetValue(key, out var translated)) complaints.Add($"{language}.json lacks '{key}'.");
            else if (!Placeholders(text).SetEquals(Placeholders(translated)))
                complaints.Add($"{language}.json has different placeholders in '{key}' than {standard}.json: '{translated}' for '{text}'.");
        }
        foreach (var key in texts.Keys)
            if (!wanted.ContainsKey(key)) complaints.Add($"{language}.json has '{key}', which {standard}.json lacks.");
    }

    /// <summary>
    /// Of a repeated key, the first text counts, but later ones are still checked for being blank.
    /// JSON that is just null gives no texts.
    /// </summary>
    private static Dictionary<string, string> Read(LocalizationTextRichFile language, List<string> complaints)
    {
        var texts = new Dictionary<string, string>();
        foreach (var item in JsonSerializer.Deserialize<LocalizationData<string>>(language.File, JsonFormat.Standard)?.LocalizationList ?? [])
        {
            if (!texts.TryAdd(item.Key, item.Value)) complaints.Add($"{language.LanguageCode}.json has '{item.Key}' twice.");
            if (string.IsNullOrWhiteSpace(item.Value)) complaints.Add($"{language.LanguageCode}.json has no text for '{item.Key}'.");
        }
        return texts;
    }

    /// <summary>Returns only the placeholders' numbers, because each language may format the values differently, such as "05" or "5".</summary>
    private static HashSet<string> Placeholders(string text) => [.. Placeholder().Matches(text).Select(m => m.Value)];

    /// <summary>
    /// Finds "0" in both "{0}" and "{0:00}", as the lookarounds leave out the braces and the
    /// format. The numbers are compared as sets, so their order and repetition don't matter.
    /// </summary>
    [GeneratedRegex(@"(?<=\{)\d+(?=[^}]*\})")]
    private static partial Regex Placeholder();
}
