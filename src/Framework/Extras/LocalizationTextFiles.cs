namespace Twinsight.Framework.UI.Localization;

/// <summary>A language whose texts are at hand, and not in a file of their own.</summary>
/// <param name="File">The texts as JSON.</param>
public sealed record LocalizationTextFile(string LanguageCodeFull, string File, bool IsArabic = false, bool IsDefault = false) : ILocalizationFile
{
    public IReadOnlyList<string> LanguageCodes { get; } = LanguageCodeFull.Split(LocalizationFileExtensions.Delimiter);

    public string LanguageCode => LanguageCodes[0];

    public void UnloadFiles() { }
}

/// <summary>A list of languages whose texts are at hand.</summary>
public sealed class LocalizationTextFiles : ILocalizationFiles
{
    public bool UseHindu { get; init; }

    public bool UseHijriCalendar { get; init; }

    public List<LocalizationTextFile> FilesList { get; init; } = [];

    List<ILocalizationFile> ILocalizationFiles.Files => [.. FilesList];
}

/// <summary>Turns the nine places of plain texts around for languages that are read from right to left.</summary>
public static class ArabicTextHelper
{
    /// <summary>Left becomes right and right left in the upper, middle and lower row; everything else stays.</summary>
    public static TextAlign InvertHorizontalTextAnchor(TextAlign anchor) =>
        anchor.Down is TextDown.Top or TextDown.Middle or TextDown.Bottom ? ArabicRichTextHelper.InvertHorizontalTextAlignment(anchor) : anchor;
}

/// <summary>Gives a text, which other code sets, the current language's font.</summary>
public sealed class LocalizedRichFont : LocalizedRichComponent
{
    protected override Text? FindField() => Node.Get<Text>() ?? (Node.ActiveInTree ? null : Node.GetBelow<Text>(inactive: true));

    protected override void OnLanguageChange() => Mirror();
}
