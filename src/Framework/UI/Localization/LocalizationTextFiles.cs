namespace Twinsight.Framework.UI.Localization;

/// <summary>A list of languages whose texts are at hand.</summary>
public sealed class LocalizationTextFiles : ILocalizationFiles
{
    public bool UseHindu { get; init; }

    public bool UseHijriCalendar { get; init; }

    public List<LocalizationTextFile> FilesList { get; init; } = [];

    List<ILocalizationFile> ILocalizationFiles.Files => [.. FilesList];
}
