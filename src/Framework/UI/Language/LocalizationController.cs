namespace Twinsight.Framework.UI.Localization;

/// <summary>Answers with the text for a key in the current language.</summary>
public sealed class LocalizationController : ILocalizationController
{
    private static readonly PerApp<LocalizationController> Current = new();

    private readonly List<TextSource> _sources = [];
    private Dictionary<string, string>? _actual, _default;

    public LocalizationController(ILocalizationFileProvider provider)
    {
        Provider = provider;
        NumberFormatter = new CultureNumberFormatter(provider);
        Current.Value = this;
    }

    public event Action? OnLanguageChange;

    /// <summary>The controller that was made last.</summary>
    public static LocalizationController? Instance => Current.Value;

    public ILocalizationFileProvider Provider { get; }

    public CultureNumberFormatter NumberFormatter { get; }

    public bool UseHindu => Provider.UseHindu;

    public bool UseHijriCalendar => Provider.UseHijriCalendar;

    /// <summary>A controller over the texts that the program ships, in the computer's language.</summary>
    public static LocalizationController Load()
    {
        var provider = new LocalizationTextFileProvider(new LanguageDetector(App.Current.Device), LocalizationRichFiles.Load(), CultureInfoConfig.Load());
        provider.Initialize();
        var controller = new LocalizationController(provider);
        controller.Initialize();
        return controller;
    }

    public void Initialize()
    {
        _default = Provider.GetDefaultLocalization();
        TakeLanguage();
    }

    public string GetValueByKey(string key)
    {
        if (_actual == null) return "";
        foreach (var source in _sources)
            if (source(key) is { } own) return own;
        if (_actual.TryGetValue(key, out var text) || _default?.TryGetValue(key, out text) == true) return text;
        Log.Error($"<color=red>[LocalizationTextController] Key {key} not found</color>");
        return "";
    }

    public string GetValueByKey<T>(T key) where T : notnull => GetValueByKey(key.ToString() ?? "");

    public List<string> GetLanguagesList() => Provider.GetLanguagesList();

    public List<string> GetLanguagesListUnique() => Provider.GetLanguagesListUnique();

    public string GetActual() => Provider.GetActualCode();

    public string GetDefault() => Provider.GetDefaultCode();

    public bool IsExist(string code) => Provider.IsExist(code);

    public bool IsArabic() => Provider.IsArabic();

    public void SetLanguage(string code)
    {
        Provider.SetActualLocalization(code);
        TakeLanguage();
    }

    /// <summary>Takes the language that the player likes best, after that may have changed.</summary>
    public void FollowPlayer()
    {
        Provider.Initialize();
        TakeLanguage();
    }

    /// <summary>Puts texts before the program's own, such as those that an event brings. What is on the screen takes them on at once.</summary>
    public void AddTexts(TextSource source)
    {
        _sources.Add(source);
        OnLanguageChange?.Invoke();
    }

    public void RemoveTexts(TextSource source)
    {
        if (_sources.Remove(source)) OnLanguageChange?.Invoke();
    }

    private void TakeLanguage()
    {
        _actual = Provider.GetActualLocalization();
        NumberFormatter.ConfigureCultureInfo();
        OnLanguageChange?.Invoke();
    }
}

/// <summary>Gives the text for a key in the current language; null when it has none.</summary>
public delegate string? TextSource(string key);

/// <summary>The languages that the program speaks, the one it speaks now, and the text for every key.</summary>
public interface ILocalizationController
{
    /// <summary>Raised when the controller is ready and after every choice of a language.</summary>
    event Action? OnLanguageChange;

    ILocalizationFileProvider Provider { get; }

    CultureNumberFormatter NumberFormatter { get; }

    /// <summary>Whether texts in Arabic may show the digits of that script.</summary>
    bool UseHindu { get; }

    /// <summary>Whether dates in Arabic follow the Hijri calendar.</summary>
    bool UseHijriCalendar { get; }

    void Initialize();

    /// <summary>The text in the current language, else in the default one; empty for an unknown key.</summary>
    string GetValueByKey(string key);

    /// <summary>The same for a key that is no text, such as a value of an enumeration.</summary>
    string GetValueByKey<T>(T key) where T : notnull;

    /// <summary>The codes of all languages, in the order of their files.</summary>
    List<string> GetLanguagesList();

    /// <summary>The first code of each language.</summary>
    List<string> GetLanguagesListUnique();

    /// <summary>The code of the current language.</summary>
    string GetActual();

    /// <summary>The code of the language that stands in for missing texts.</summary>
    string GetDefault();

    bool IsExist(string code);

    /// <summary>Whether the current language is read from right to left.</summary>
    bool IsArabic();

    /// <summary>Changes the language until the program ends; an unknown code changes nothing.</summary>
    void SetLanguage(string code);
}
