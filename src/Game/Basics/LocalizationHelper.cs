namespace Twinsight.Game;

/// <summary>Gives texts as a text field needs them, which in Arabic are the joined letters in their order on the screen.</summary>
public sealed class LocalizationHelper(ILocalizationController localization)
{
    public bool IsArabic => localization.IsArabic();

    /// <param name="fixAr">Whether a text in Arabic is prepared for a text field.</param>
    /// <param name="useHinduNumbers">Whether its numbers then have the digits of that script.</param>
    public string GetValueByKey(string key, bool fixAr, bool useHinduNumbers)
    {
        string text = localization.GetValueByKey(key);
        return fixAr ? FixArabic(text, useHinduNumbers) : text;
    }

    /// <summary>The same for a text that has no key; in other languages it stays.</summary>
    public string FixArabic(string text, bool useHinduNumbers) => IsArabic ? ArabicText.Shape(text, useHinduNumbers) : text;
}
