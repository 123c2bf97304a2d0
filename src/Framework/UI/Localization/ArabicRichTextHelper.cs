namespace Twinsight.Framework.UI.Localization;

/// <summary>Turns alignments around for languages that are read from right to left.</summary>
public static class ArabicRichTextHelper
{
    /// <summary>Left becomes right and right left; everything else stays.</summary>
    public static TextAlign InvertHorizontalTextAlignment(TextAlign alignment) => alignment.Across switch
    {
        TextAcross.Left => alignment with { Across = TextAcross.Right },
        TextAcross.Right => alignment with { Across = TextAcross.Left },
        _ => alignment,
    };
}
