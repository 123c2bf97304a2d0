using Twinsight.Engine;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Lets wrapped texts in Arabic be read from their first line down.</summary>
public static class RichTextExt
{
    /// <summary>
    /// To be called after a shaped text was set and when the field has its final width; gives back whether the lines had
    /// to change places.
    /// </summary>
    public static bool FixArabicLines(this Text field, bool isFixArabic)
    {
        if (!isFixArabic) return false;
        var lines = field.LinesOf(field.Content);
        if (lines.Count < 2) return false;
        field.Content = ArabicText.ReorderLines(field.Content, lines);
        return true;
    }
}
