namespace Twinsight.Framework.UI.Localization;

/// <summary>Takes the language that the player chose for the game, and else those chosen for the computer.</summary>
public sealed class LanguageDetector : ILanguageDetector
{
    private const string ChosenKey = "Twinsight.Settings.Language";

    private readonly Func<IReadOnlyList<string>> _codes;

    public LanguageDetector(IQuorUtils utils) =>
        _codes = () => utils.GetPreferredLanguages() is { Length: > 0 } codes ? codes : [utils.GetLocalizationCode()];

    /// <summary>For what speaks before the game's services are there.</summary>
    public LanguageDetector(Device device) => _codes = () => device.Languages;

    /// <summary>The code of the game's own language, kept between starts; empty for that of the computer.</summary>
    public static string Chosen
    {
        get => App.Current.Preferences.GetText(ChosenKey);
        set
        {
            App.Current.Preferences.SetText(ChosenKey, value);
            App.Current.Device.OnlyLanguage = null;
        }
    }

    // A language that the program was started with holds for this once, whatever was chosen before.
    public IReadOnlyList<string> GetLocalizationCodes() =>
        App.Current.Device.OnlyLanguage == null && Chosen is { Length: > 0 } chosen ? [chosen, .. _codes()] : _codes();
}

/// <summary>Knows which languages the player would like.</summary>
public interface ILanguageDetector
{
    /// <summary>Language codes such as "de" or "pt-BR", best first.</summary>
    IReadOnlyList<string> GetLocalizationCodes();
}
