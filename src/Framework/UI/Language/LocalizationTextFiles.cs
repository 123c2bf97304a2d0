namespace Twinsight.Framework.UI.Localization;

/// <summary>A language whose texts are in memory instead of a file.</summary>
/// <param name="File">The texts as JSON.</param>
public sealed record LocalizationTextFile(string LanguageCodeFull, string File, bool IsArabic = false, bool IsDefault = false) : ILocalizationFile
{
    public IReadOnlyList<string> LanguageCodes { get; } = LanguageCodeFull.Split(LocalizationFileExtensions.Delimiter);

    public string LanguageCode => LanguageCodes[0];

    public void UnloadFiles() { }
}

/// <summary>A list of languages whose texts are in memory.</summary>
public sealed class LocalizationTextFiles : ILocalizationFiles
{
    public bool UseHindu { get; init; }

    public bool UseHijriCalendar { get; init; }

    public List<LocalizationTextFile> FilesList { get; init; } = [];

    List<ILocalizationFile> ILocalizationFiles.Files => [.. FilesList];
}
