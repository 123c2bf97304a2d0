namespace Twinsight.Framework.UI.Localization;

/// <summary>Chooses the language and holds its texts and those of the default language.</summary>
public interface ILocalizationFileProvider
{
    bool UseHindu { get; }

    bool UseHijriCalendar { get; }

    /// <summary>Chooses the language from what the computer prefers, and reads the texts.</summary>
    void Initialize();

    bool IsExist(string code);

    bool IsArabic();

    bool IsDefault();

    string GetActualCode();

    List<string> GetActualCodes();

    string GetDefaultCode();

    Dictionary<string, string> GetActualLocalization();

    Dictionary<string, string> GetDefaultLocalization();

    List<string> GetLanguagesList();

    List<string> GetLanguagesListUnique();

    void SetActualLocalization(string code);

    /// <summary>The separator that numbers have in the current language; null for the usual one.</summary>
    string? GetSeparator(SeparatorType type);
}
