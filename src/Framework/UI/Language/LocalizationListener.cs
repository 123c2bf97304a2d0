namespace Twinsight.Framework.UI.Localization;

/// <summary>Passes the language on from the localization controller.</summary>
public sealed class LocalizationListener(ILocalizationController localizationController) : ILocalizationListener
{
    public event Action<string>? LocalizationChanged;

    /// <summary>Begins to listen; to be called once.</summary>
    public void Initialize() => localizationController.OnLanguageChange += () => LocalizationChanged?.Invoke(GetLanguageCode());

    public string GetLanguageCode() => localizationController.GetActual();

    public string GetDefaultLanguageCode() => localizationController.GetDefault();

    public bool IsArabic() => localizationController.IsArabic();
}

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
