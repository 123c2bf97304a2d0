namespace Twinsight.Framework.UI.Localization;

/// <summary>Lets wrapped texts in Arabic be read from their first line down.</summary>
public static class RichTextExt
{
    /// <summary>
    /// To be called after a shaped text was set, when its field has its final width; gives back whether the text has
    /// several lines and was changed.
    /// </summary>
    public static bool FixArabicLines(this Text field, bool isFixArabic)
    {
        if (!isFixArabic || !field.Wraps || field.LinesOf(field.Content).Count < 2) return false;
        // Half a unit less, so that the field itself never breaks a line that just fits.
        float width = (field.Node.Width - 0.5f) * field.FontSize / field.ShownFontSize;
        field.Content = ArabicText.Wrap(field.Content, field.CharacterWidths(), width);
        return true;
    }
}
