/*
 * Lists a choice for the system's language and one for each readable language, and applies a
 * choice while the window stays open. Build pairs each row with its code; Refresh marks the row
 * whose code equals LanguageDetector.Chosen, and Choose updates that value before it switches the
 * language.
 */
namespace Twinsight.Game;

/// <summary>Lets the player choose the game's language. Each language is listed by its own name, and a choice takes effect at once.</summary>
public sealed class LanguageWindow(IReadOnlyList<(string Code, RowChoice Row)> choices) : AbstractWindowViewController
{
    /// <summary>
    /// The code of the first row, which names no language: Choose answers it with
    /// UsePreferredLanguage instead of SetLanguage.
    /// </summary>
    private const string SystemLanguage = "";

    public override string ScreenId => "Language";

    /// <summary>The name of the current language.</summary>
    public static Words Current =>
        Words.Plain(LocalizationRichFiles.Load().FilesList.Find(l => l.LanguageCode == LocalizationController.Instance?.GetActual())?.Name ?? "");

    public static LanguageWindow Build(Node window)
    {
        var rows = RowGroup.Put(PopupFrame.PutSheet(window, "settings_language", CommonTexts.Done).Column);
        var choices = new List<(string Code, RowChoice Row)> { (SystemLanguage, rows.Choice("system", "settings_language_system")) };
        foreach (var language in LocalizationRichFiles.Load().FilesList.Where(static l => l.IsReadable))
            choices.Add((language.LanguageCode, rows.Choice(language.LanguageCode, Words.Plain(language.Name))));
        return new LanguageWindow(choices);
    }

    protected override void OnCreate() => Refresh();

    protected override void Refresh()
    {
        foreach (var (code, row) in choices) row.IsChosen = code == LanguageDetector.Chosen;
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = () => _manager.Back(SettingsSheets.Back);
        foreach (var (code, row) in choices) row.Button.Subscribe(Choose, code);
    }

    private void Choose(string code)
    {
        // Has to be set before Refresh, which reads it to mark the new row and unmark the old one.
        LanguageDetector.Chosen = code;
        if (code == SystemLanguage) LocalizationController.Instance?.UsePreferredLanguage();
        else LocalizationController.Instance?.SetLanguage(code);
        Refresh();
    }
}
