namespace Twinsight.Framework.UI.Localization;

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

    /// <summary>Whether a list of codes, such as "pt-BR, pt", has the code, which is given in small letters.</summary>
    public static bool EqualsCode(string codes, string code) =>
        codes.ToLowerInvariant().Split(Delimiter, StringSplitOptions.TrimEntries).Contains(code);

    /// <summary>Whether the language's first code begins so: "zh" finds "zhhant".</summary>
    public static bool EqualsStartOfCode(this ILocalizationFile file, string code) =>
        file.LanguageCode.Trim().ToLowerInvariant().StartsWith(code, StringComparison.Ordinal);
}
