namespace Twinsight.Framework.UI.Localization;

/// <summary>Mirrors text alignment for right-to-left languages.</summary>
public static class ArabicTextHelper
{
    /// <summary>Swaps left and right for texts aligned to the top, middle or bottom; other alignments stay the same.</summary>
    public static TextAlign InvertHorizontalTextAnchor(TextAlign anchor) =>
        anchor.Vertical is VerticalAlign.Top or VerticalAlign.Middle or VerticalAlign.Bottom
            ? ArabicRichTextHelper.InvertHorizontalTextAlignment(anchor) : anchor;
}

/// <summary>Applies the current language's font to a text whose content other code sets.</summary>
public sealed class LocalizedRichFont : LocalizedRichComponent
{
    protected override Text? FindField() => Node.Get<Text>() ?? (Node.ActiveInTree ? null : Node.GetBelow<Text>(inactive: true));

    protected override void OnLanguageChange() => Mirror();
}
