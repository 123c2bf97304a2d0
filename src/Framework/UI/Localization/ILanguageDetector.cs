namespace Twinsight.Framework.UI.Localization;

/// <summary>Knows which languages the player would like.</summary>
public interface ILanguageDetector
{
    /// <summary>Language codes such as "de" or "pt-BR", best first.</summary>
    IReadOnlyList<string> GetLocalizationCodes();
}
