namespace Twinsight.Framework.UI.Localization;

/// <summary>Takes the languages that the player chose for the computer.</summary>
public sealed class LanguageDetector : ILanguageDetector
{
    private readonly Func<IReadOnlyList<string>> _codes;

    public LanguageDetector(IQuorUtils utils) =>
        _codes = () => utils.GetPreferredLanguages() is { Length: > 0 } codes ? codes : [utils.GetLocalizationCode()];

    /// <summary>For what speaks before the game's services are there.</summary>
    public LanguageDetector(Device device) => _codes = () => device.Languages;

    public IReadOnlyList<string> GetLocalizationCodes() => _codes();
}

/// <summary>Knows which languages the player would like.</summary>
public interface ILanguageDetector
{
    /// <summary>Language codes such as "de" or "pt-BR", best first.</summary>
    IReadOnlyList<string> GetLocalizationCodes();
}
