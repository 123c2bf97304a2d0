namespace Twinsight.Framework.UI;

/// <summary>Tells windows and modules which language is spoken, and when that changes.</summary>
public interface ILocalizationListener
{
    /// <summary>Raised with the code of the new language.</summary>
    event Action<string>? LocalizationChanged;

    string GetLanguageCode();

    string GetDefaultLanguageCode();

    /// <summary>Whether the language is read from right to left.</summary>
    bool IsArabic();
}
