namespace Twinsight.Game;

/// <summary>Returns translated texts for text fields. Arabic text is returned with joined letters in display order.</summary>
public sealed class LocalizationHelper(ILocalizationController localization)
{
    public bool IsArabic => localization.IsArabic();

    /// <param name="fixAr">Whether to shape Arabic text for a text field.</param>
    /// <param name="useHinduNumbers">Whether to write numbers in shaped Arabic text with Eastern Arabic digits.</param>
    public string GetValueByKey(string key, bool fixAr, bool useHinduNumbers)
    {
        string text = localization.GetValueByKey(key);
        return fixAr ? FixArabic(text, useHinduNumbers) : text;
    }

    /// <summary>Shapes Arabic text for a text field; returns the text unchanged in other languages.</summary>
    public string FixArabic(string text, bool useHinduNumbers) => IsArabic ? ArabicText.Shape(text, useHinduNumbers) : text;
}
