namespace Twinsight.Framework.UI;

/// <summary>The languages that the program speaks, and the one it speaks now.</summary>
public interface ILocalizationController
{
    /// <summary>The codes of all languages, in the order of their files.</summary>
    List<string> GetLanguagesList();

    /// <summary>The code of the current language.</summary>
    string GetActual();

    void SetLanguage(string code);
}
