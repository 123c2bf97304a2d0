namespace Twinsight.Framework.UI.Localization;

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
