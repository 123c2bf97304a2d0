namespace Twinsight.Framework.UI.Localization;

/// <summary>Further questions about the codes of languages.</summary>
public static class LanguageCodes
{
    extension(LocalizationFileExtensions)
    {
        /// <summary>Whether a list of codes, such as "pt-BR, pt", has the code, which is given in small letters.</summary>
        public static bool EqualsCode(string codes, string code) =>
            codes.ToLowerInvariant().Split(LocalizationFileExtensions.Delimiter, StringSplitOptions.TrimEntries).Contains(code);
    }

    /// <summary>All codes of the current language.</summary>
    public static List<string> GetActualCodes(this LocalizationController languages) => languages.Provider.GetActualCodes();
}
