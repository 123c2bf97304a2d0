/*
 * Matches the player's preferred language codes to the program's language files and turns the
 * chosen file's JSON into a dictionary of texts. Initialize loads the default language first, then
 * the preferred one, and has to run before the codes and texts are of use, as they are empty until
 * then. SetActualLocalization later replaces the current language only, so the default texts stay
 * available as a fallback. Both go through Take for the codes and CreateData for the texts.
 */
using System.Text.Json;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Selects one of the program's languages and loads its texts.</summary>
public sealed class LocalizationTextFileProvider(ILanguageDetector languageDetector, ILocalizationFiles localizationFiles, CultureInfoConfig? cultureInfoConfig)
    : ILocalizationFileProvider
{
    private static readonly char[] Delimiters = [' ', '-', '_'];

    private readonly List<ILocalizationFile> _files = localizationFiles.Files;
    private LocalizationData<string> _actual = new(), _default = new();
    private List<string> _actualCodes = [];
    /// <summary>
    /// The first code of the file, even if the language was found by another of its codes.
    /// </summary>
    private string _actualCode = "", _defaultCode = "";

    public bool UseHindu => localizationFiles.UseHindu;

    public bool UseHijriCalendar => localizationFiles.UseHijriCalendar;

    public void Initialize()
    {
        var standard = _files.Find(f => f.IsDefault)
            ?? throw new InvalidOperationException("None of the program's languages is marked as the default one.");
        _defaultCode = standard.LanguageCode;
        _default = CreateData(standard);
        if (FindPreferred() is { } preferred)
        {
            Take(preferred);
            // If the default language is preferred, both fields share one object, and its file is
            // parsed once.
            _actual = _actualCode == _defaultCode ? _default : CreateData(preferred);
            return;
        }
        (_actualCode, _actualCodes, _actual) = (_defaultCode, [_defaultCode], _default);
    }

    public bool IsExist(string code) => FindExact(code) != null;

    public bool IsArabic() => _actual.IsArabic;

    public bool IsDefault() => _actual.IsDefault;

    public string GetActualCode() => _actualCode;

    public List<string> GetActualCodes() => _actualCodes;

    public string GetDefaultCode() => _defaultCode;

    /// <summary>
    /// A switch of language creates a new dictionary, so callers that keep this one must fetch it
    /// again afterwards.
    /// </summary>
    public Dictionary<string, string> GetActualLocalization() => _actual.LocalizationDictionary;

    public Dictionary<string, string> GetDefaultLocalization() => _default.LocalizationDictionary;

    public List<string> GetLanguagesList() => [.. _files.SelectMany(f => f.LanguageCodes)];

    public List<string> GetLanguagesListUnique() => _files.ConvertAll(f => f.LanguageCode);

    public void SetActualLocalization(string code)
    {
        // Accepts more than IsExist does: "zh" can select a file whose first code is "zhhant".
        var file = FindExact(code) ?? FindAlike(code);
        if (file == null) return;
        Take(file);
        // Drops the cached JSON only. The parsed default texts are unaffected, and CreateData
        // reads the chosen file again.
        foreach (var other in _files) other.UnloadFiles();
        _actual = CreateData(file);
    }

    public string? GetSeparator(SeparatorType type)
    {
        foreach (var culture in cultureInfoConfig?.CulturesInfo ?? [])
        {
            if (culture.separators == null || culture.languageCode.Length == 0 || !culture.languageCode.Contains(_actualCode)) continue;
            // A matching culture without this separator doesn't end the search; a later one may
            // have it.
            if (culture.separators.Find(s => s.type == type) is { } found) return found.separator;
        }
        return null;
    }

    /// <summary>
    /// Returns the first of the player's preferred languages that the program has and the
    /// computer can display. For "de-AT", it tries the full code first, then "de".
    /// </summary>
    private ILocalizationFile? FindPreferred()
    {
        foreach (var code in languageDetector.GetLocalizationCodes())
        {
            var parts = code.ToLowerInvariant().Split(Delimiters);
            // Joins the first two parts and ignores the rest: "zh-Hant-TW" gives "zhhant", with
            // "zh" as the second attempt.
            var whole = parts.Length > 1 ? parts[0] + parts[1] : parts[0];
            // If the file found can't be displayed, the search goes on with the player's next
            // language.
            if ((FindAlike(whole) ?? FindAlike(parts[0])) is { IsReadable: true } file) return FindExact(file.LanguageCode);
        }
        return null;
    }

    /// <summary>
    /// Compares codes as they are written in the list, including case and spaces.
    /// </summary>
    private ILocalizationFile? FindExact(string code) => _files.Find(f => f.LanguageCodes.Contains(code));

    /// <summary>
    /// Two passes, so that a complete code in a later file wins over a mere beginning in an earlier
    /// one.
    /// </summary>
    private ILocalizationFile? FindAlike(string code) => _files.Find(f => f.EqualsCode(code)) ?? _files.Find(f => f.EqualsStartOfCode(code));

    private void Take(ILocalizationFile file) => (_actualCode, _actualCodes) = (file.LanguageCode, [.. file.LanguageCodes]);

    private static LocalizationData<string> CreateData(ILocalizationFile file)
    {
        // JSON that consists of null gives a language without texts; malformed JSON throws.
        var data = JsonSerializer.Deserialize<LocalizationData<string>>(file.File, JsonFormat.Standard) ?? new LocalizationData<string>();
        data.LocalizationDictionary = new Dictionary<string, string>(data.LocalizationList.Count);
        foreach (var item in data.LocalizationList)
            if (!data.LocalizationDictionary.TryAdd(item.Key, item.Value))
                Log.Warn($"The texts for '{file.LanguageCode}' contain the key '{item.Key}' twice; the first text is used.");
        (data.IsArabic, data.IsDefault) = (file.IsArabic, file.IsDefault);
        return data;
    }
}

/// <summary>Selects the language, and provides its texts and those of the default language.</summary>
public interface ILocalizationFileProvider
{
    bool UseHindu { get; }

    bool UseHijriCalendar { get; }

    /// <summary>Selects the player's preferred language and loads its texts.</summary>
    void Initialize();

    bool IsExist(string code);

    bool IsArabic();

    bool IsDefault();

    string GetActualCode();

    /// <summary>
    /// After a fallback to the default language, this holds just its first code.
    /// </summary>
    List<string> GetActualCodes();

    string GetDefaultCode();

    Dictionary<string, string> GetActualLocalization();

    Dictionary<string, string> GetDefaultLocalization();

    List<string> GetLanguagesList();

    List<string> GetLanguagesListUnique();

    void SetActualLocalization(string code);

    /// <summary>Returns a number separator of the current language; null for the default one.</summary>
    string? GetSeparator(SeparatorType type);
}
