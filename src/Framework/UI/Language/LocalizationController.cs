namespace Twinsight.Framework.UI.Localization;

/// <summary>Provides the texts in the current language by their keys.</summary>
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

    /// <summary>The controller that was created last.</summary>
    public static LocalizationController? Instance => Current.Value;

    public ILocalizationFileProvider Provider { get; }

    public CultureNumberFormatter NumberFormatter { get; }

    public bool UseHindu => Provider.UseHindu;

    public bool UseHijriCalendar => Provider.UseHijriCalendar;

    /// <summary>Creates a controller with the texts that are installed with the program, in the player's preferred language.</summary>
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
        ApplyLanguage();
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
        ApplyLanguage();
    }

    /// <summary>Determines the player's preferred language again and switches to it.</summary>
    public void UsePreferredLanguage()
    {
        Provider.Initialize();
        ApplyLanguage();
    }

    /// <summary>Adds texts that have priority over the program's own, such as those of an event. Visible labels are updated at once.</summary>
    public void AddTexts(TextSource source)
    {
        _sources.Add(source);
        OnLanguageChange?.Invoke();
    }

    public void RemoveTexts(TextSource source)
    {
        if (_sources.Remove(source)) OnLanguageChange?.Invoke();
    }

    private void ApplyLanguage()
    {
        _actual = Provider.GetActualLocalization();
        NumberFormatter.ConfigureCultureInfo();
        OnLanguageChange?.Invoke();
    }
}

/// <summary>Returns the text for a key in the current language; null if it has none.</summary>
public delegate string? TextSource(string key);

/// <summary>Provides the available languages, the current one, and its texts.</summary>
public interface ILocalizationController
{
    /// <summary>Raised when the controller has been initialized, and each time the language or its texts have changed.</summary>
    event Action? OnLanguageChange;

    ILocalizationFileProvider Provider { get; }

    CultureNumberFormatter NumberFormatter { get; }

    /// <summary>Whether Arabic texts use Eastern Arabic digits.</summary>
    bool UseHindu { get; }

    /// <summary>Whether Arabic dates use the Hijri calendar.</summary>
    bool UseHijriCalendar { get; }

    void Initialize();

    /// <summary>Returns the text in the current language, otherwise in the default language. Empty if the key is unknown.</summary>
    string GetValueByKey(string key);

    /// <summary>Returns the text for a key that is not a string, such as an enum value.</summary>
    string GetValueByKey<T>(T key) where T : notnull;

    /// <summary>Returns all codes of all languages, in the order of their files.</summary>
    List<string> GetLanguagesList();

    /// <summary>Returns the first code of each language.</summary>
    List<string> GetLanguagesListUnique();

    /// <summary>Returns the code of the current language.</summary>
    string GetActual();

    /// <summary>Returns the code of the default language, which is used for missing texts.</summary>
    string GetDefault();

    bool IsExist(string code);

    /// <summary>Whether the current language is read from right to left.</summary>
    bool IsArabic();

    /// <summary>Changes the language until the program ends. An unknown code has no effect.</summary>
    void SetLanguage(string code);
}
