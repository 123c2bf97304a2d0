using System.Text.Json;

namespace Twinsight.Framework.UI.Localization;

/// <summary>The list of languages in a folder; the file "en.json" beside the list holds the texts of the language "en".</summary>
public sealed class LocalizationRichFiles : ILocalizationFiles
{
    public bool UseHindu { get; init; }

    public bool UseHijriCalendar { get; init; }

    public List<LocalizationTextRichFile> FilesList { get; init; } = [];

    List<ILocalizationFile> ILocalizationFiles.Files => [.. FilesList];

    /// <summary>Reads the list that came with the program.</summary>
    public static LocalizationRichFiles Load() => Load(Path.Combine(AppContext.BaseDirectory, "texts"));

    public static LocalizationRichFiles Load(string folder)
    {
        var file = Path.Combine(folder, "languages.json");
        var files = JsonSerializer.Deserialize<LocalizationRichFiles>(File.ReadAllBytes(file), JsonFormat.Standard);
        if (files == null || !files.FilesList.Exists(f => f.IsDefault))
            throw new InvalidDataException($"The list of languages '{file}' names no default language, so there is nothing to fall back to.");
        foreach (var language in files.FilesList) language.Folder = folder;
        return files;
    }
}
