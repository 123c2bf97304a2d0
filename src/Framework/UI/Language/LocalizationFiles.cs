using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Localization;

/// <summary>A language of the program: its codes, and the file with its texts.</summary>
public interface ILocalizationFile
{
    /// <summary>All codes of the language, separated by commas.</summary>
    string LanguageCodeFull { get; }

    IReadOnlyList<string> LanguageCodes { get; }

    /// <summary>The first code, which identifies the language in the rest of the program.</summary>
    string LanguageCode { get; }

    /// <summary>Whether the language is read from right to left.</summary>
    bool IsArabic { get; }

    /// <summary>Whether this is the default language, which is used for missing texts.</summary>
    bool IsDefault { get; }

    /// <summary>Whether the computer has a font for the language. Without one, its texts would be invisible.</summary>
    bool IsReadable => true;

    /// <summary>The language's texts as JSON.</summary>
    string File { get; }

    /// <summary>Releases the memory of the loaded file.</summary>
    void UnloadFiles();
}

/// <summary>The languages of the program. Searches return the first match.</summary>
public interface ILocalizationFiles
{
    bool UseHindu { get; }

    bool UseHijriCalendar { get; }

    List<ILocalizationFile> Files { get; }
}

/// <summary>Compares language codes with those of a language file.</summary>
public static class LocalizationFileExtensions
{
    public const string Delimiter = ",";

    public static bool EqualsCode(this ILocalizationFile file, string code)
    {
        foreach (var known in file.LanguageCodes)
            if (known.Trim() == code) return true;
        return false;
    }

    /// <summary>Whether the language's first code starts with this text: "zh" matches "zhhant".</summary>
    public static bool EqualsStartOfCode(this ILocalizationFile file, string code) =>
        file.LanguageCode.Trim().ToLowerInvariant().StartsWith(code, StringComparison.Ordinal);
}

/// <summary>The list of languages in a folder. The texts of each language are in a file beside it, such as "en.json".</summary>
public sealed class LocalizationRichFiles : ILocalizationFiles
{
    public bool UseHindu { get; init; }

    public bool UseHijriCalendar { get; init; }

    public List<LocalizationTextRichFile> FilesList { get; init; } = [];

    List<ILocalizationFile> ILocalizationFiles.Files => [.. FilesList];

    /// <summary>Reads the list that is installed with the program.</summary>
    public static LocalizationRichFiles Load() => Load(Path.Combine(AppContext.BaseDirectory, "texts"));

    public static LocalizationRichFiles Load(string folder)
    {
        var file = Path.Combine(folder, "languages.json");
        var files = JsonSerializer.Deserialize<LocalizationRichFiles>(File.ReadAllBytes(file), JsonFormat.Standard);
        if (files == null || !files.FilesList.Exists(f => f.IsDefault))
            throw new InvalidDataException($"The list of languages '{file}' has no default language, which is needed as a fallback.");
        foreach (var language in files.FilesList) language.Folder = folder;
        return files;
    }
}

/// <summary>A language whose texts are loaded from a file when they are needed.</summary>
public sealed class LocalizationTextRichFile : ILocalizationFile
{
    private string[]? _codes;
    private string? _text;

    public required string LanguageCodeFull { get; init; }

    /// <summary>The name of the language in the language itself.</summary>
    public string Name { get; init; } = "";

    public bool IsArabic { get; init; }

    public bool IsDefault { get; init; }

    [JsonIgnore]
    public bool IsReadable => App.Current.Device.CanWrite(Name);

    [JsonIgnore]
    public IReadOnlyList<string> LanguageCodes => _codes ??= LanguageCodeFull.Split(LocalizationFileExtensions.Delimiter);

    [JsonIgnore]
    public string LanguageCode => LanguageCodes[0];

    [JsonIgnore]
    public string File => _text ??= System.IO.File.ReadAllText(Path.Combine(Folder, LanguageCode + ".json"));

    internal string Folder { get; set; } = "";

    public void UnloadFiles() => _text = null;
}

/// <summary>The texts of one language.</summary>
public sealed class LocalizationData<T>
{
    /// <summary>The texts in the order of their file.</summary>
    public List<LocalizationItem<T>> LocalizationList { get; init; } = [];

    [JsonIgnore]
    public Dictionary<string, T> LocalizationDictionary { get; set; } = [];

    [JsonIgnore]
    public bool IsArabic { get; set; }

    [JsonIgnore]
    public bool IsDefault { get; set; }
}

/// <summary>A text of a language. Two items are equal if their keys are.</summary>
public sealed class LocalizationItem<T> : IEquatable<LocalizationItem<T>>
{
    public required string Key { get; init; }

    public required T Value { get; init; }

    public bool Equals(LocalizationItem<T>? other) => other != null && other.Key == Key;

    public override bool Equals(object? obj) => Equals(obj as LocalizationItem<T>);

    public override int GetHashCode() => Key.GetHashCode();
}
