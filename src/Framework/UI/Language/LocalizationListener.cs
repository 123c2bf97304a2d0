namespace Twinsight.Framework.UI.Localization;

/// <summary>Reports changes of the language to windows and features.</summary>
public sealed class LocalizationListener(ILocalizationController localizationController) : ILocalizationListener
{
    public event Action<string>? LocalizationChanged;

    /// <summary>Starts listening to the localization controller. Call this once.</summary>
    public void Initialize() => localizationController.OnLanguageChange += () => LocalizationChanged?.Invoke(GetLanguageCode());

    public string GetLanguageCode() => localizationController.GetActual();

    public string GetDefaultLanguageCode() => localizationController.GetDefault();

    public bool IsArabic() => localizationController.IsArabic();
}

/// <summary>The information about the current language that windows and features need.</summary>
public interface ILocalizationListener
{
    /// <summary>Raised with the code of the new language.</summary>
    event Action<string>? LocalizationChanged;

    string GetLanguageCode();

    string GetDefaultLanguageCode();

    /// <summary>Whether the current language is read from right to left.</summary>
    bool IsArabic();
}
