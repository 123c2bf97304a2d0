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

    /// <summary>The language's texts as JSON.</summary>
    string File { get; }

    /// <summary>Lets go of what was read.</summary>
    void UnloadFiles();
}
