namespace Twinsight.Framework.UI.Localization;

/// <summary>What windows and features need to know of the language.</summary>
public interface ILocalizationListener
{
    /// <summary>Raised with the code of the language that is current from now on.</summary>
    event Action<string>? LocalizationChanged;

    string GetLanguageCode();

    string GetDefaultLanguageCode();

    /// <summary>Whether the current language is read from right to left.</summary>
    bool IsArabic();
}
