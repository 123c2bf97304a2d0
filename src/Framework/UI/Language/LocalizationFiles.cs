using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Localization;

/// <summary>One language that the program brings: its codes, and the file with its texts.</summary>
public interface ILocalizationFile
{
    /// <summary>The codes as they are stored, with commas between them.</summary>
    string LanguageCodeFull { get; }

    IReadOnlyList<string> LanguageCodes { get; }

    /// <summary>The first code, by which the language is known everywhere else.</summary>
    string LanguageCode { get; }

    /// <summary>Whether the language is read from right to left.</summary>
    bool IsArabic { get; }

    /// <summary>Whether it stands in for texts that other languages lack.</summary>
    bool IsDefault { get; }

    /// <summary>Whether the computer has letters for it. Without them its texts would be empty.</summary>
    bool IsReadable => true;

    /// <summary>The language's texts as JSON.</summary>
    string File { get; }

    /// <summary>Lets go of what was read.</summary>
    void UnloadFiles();
}

/// <summary>The languages that the program brings; every search takes the first that matches.</summary>
public interface ILocalizationFiles
{
    bool UseHindu { get; }

    bool UseHijriCalendar { get; }

    List<ILocalizationFile> Files { get; }
}

/// <summary>Compares language codes with those of a language's file.</summary>
public static class LocalizationFileExtensions
{
    public const string Delimiter = ",";

    public static bool EqualsCode(this ILocalizationFile file, string code)
    {
        foreach (var known in file.LanguageCodes)
            if (known.Trim() == code) return true;
        return false;
    }

    /// <summary>Whether the language's first code begins so: "zh" finds "zhhant".</summary>
    public static bool EqualsStartOfCode(this ILocalizationFile file, string code) =>
        file.LanguageCode.Trim().ToLowerInvariant().StartsWith(code, StringComparison.Ordinal);
}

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

/// <summary>A language whose texts are read from their file when they are needed.</summary>
public sealed class LocalizationTextRichFile : ILocalizationFile
{
    private string[]? _codes;
    private string? _text;

    public required string LanguageCodeFull { get; init; }

    /// <summary>What those who speak the language call it.</summary>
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

/// <summary>One text of a language; two with the same key count as equal.</summary>
public sealed class LocalizationItem<T> : IEquatable<LocalizationItem<T>>
{
    public required string Key { get; init; }

    public required T Value { get; init; }

    public bool Equals(LocalizationItem<T>? other) => other != null && other.Key == Key;

    public override bool Equals(object? obj) => Equals(obj as LocalizationItem<T>);

    public override int GetHashCode() => Key.GetHashCode();
}
