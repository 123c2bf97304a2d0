using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Localization;

/// <summary>A language whose texts are read from their file when they are needed.</summary>
public sealed class LocalizationTextRichFile : ILocalizationFile
{
    private string[]? _codes;
    private string? _text;

    public required string LanguageCodeFull { get; init; }

    public bool IsArabic { get; init; }

    public bool IsDefault { get; init; }

    [JsonIgnore]
    public IReadOnlyList<string> LanguageCodes => _codes ??= LanguageCodeFull.Split(LocalizationFileExtensions.Delimiter);

    [JsonIgnore]
    public string LanguageCode => LanguageCodes[0];

    [JsonIgnore]
    public string File => _text ??= System.IO.File.ReadAllText(Path.Combine(Folder, LanguageCode + ".json"));

    internal string Folder { get; set; } = "";

    public void UnloadFiles() => _text = null;
}
