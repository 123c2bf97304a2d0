namespace Twinsight.Framework.UI.Localization;

/// <summary>Determines the preferred languages: first the one chosen in the game, then those of the computer.</summary>
public sealed class LanguageDetector : ILanguageDetector
{
    private const string ChosenKey = "Twinsight.Settings.Language";

    private readonly Func<IReadOnlyList<string>> _codes;

    public LanguageDetector(IQuorUtils utils) =>
        _codes = () => utils.GetPreferredLanguages() is { Length: > 0 } codes ? codes : [utils.GetLocalizationCode()];

    /// <summary>Creates a detector that works before the game's services exist.</summary>
    public LanguageDetector(Device device) => _codes = () => device.Languages;

    /// <summary>The code of the language chosen in the game; empty to use the computer's language. It is saved.</summary>
    public static string Chosen
    {
        get => App.Current.Preferences.GetText(ChosenKey);
        set
        {
            App.Current.Preferences.SetText(ChosenKey, value);
            App.Current.Device.LanguageOverride = null;
        }
    }

    // A language given as a start option has priority over the chosen one.
    public IReadOnlyList<string> GetLocalizationCodes() =>
        App.Current.Device.LanguageOverride == null && Chosen is { Length: > 0 } chosen ? [chosen, .. _codes()] : _codes();
}

/// <summary>Determines which languages the player prefers.</summary>
public interface ILanguageDetector
{
    /// <summary>Returns language codes such as "de" or "pt-BR", in order of preference.</summary>
    IReadOnlyList<string> GetLocalizationCodes();
}
