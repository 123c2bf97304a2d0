namespace Twinsight.Framework.UI.Localization;

/// <summary>Turns the nine places of plain texts around for languages that are read from right to left.</summary>
public static class ArabicTextHelper
{
    /// <summary>Left becomes right and right left in the upper, middle and lower row; everything else stays.</summary>
    public static TextAlign InvertHorizontalTextAnchor(TextAlign anchor) =>
        anchor.Down is TextDown.Top or TextDown.Middle or TextDown.Bottom ? ArabicRichTextHelper.InvertHorizontalTextAlignment(anchor) : anchor;
}
