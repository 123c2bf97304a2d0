namespace Twinsight.Framework.UI.Localization;

/// <summary>Additional queries for language codes.</summary>
public static class LanguageCodes
{
    extension(LocalizationFileExtensions)
    {
        /// <summary>Whether a list of codes, such as "pt-BR, pt", contains a code. The code must be in lower case.</summary>
        public static bool EqualsCode(string codes, string code) =>
            codes.ToLowerInvariant().Split(LocalizationFileExtensions.Delimiter, StringSplitOptions.TrimEntries).Contains(code);
    }

    /// <summary>Returns all codes of the current language.</summary>
    public static List<string> GetActualCodes(this LocalizationController languages) => languages.Provider.GetActualCodes();
}
