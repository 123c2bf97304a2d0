namespace Twinsight.Framework.UI.Localization;

/// <summary>Turns the nine places of plain texts around for languages that are read from right to left.</summary>
public static class ArabicTextHelper
{
    /// <summary>Left becomes right and right left in the upper, middle and lower row; everything else stays.</summary>
    public static TextAlign InvertHorizontalTextAnchor(TextAlign anchor) =>
        anchor.Down is TextDown.Top or TextDown.Middle or TextDown.Bottom ? ArabicRichTextHelper.InvertHorizontalTextAlignment(anchor) : anchor;
}

/// <summary>Gives a text, which other code sets, the current language's font.</summary>
public sealed class LocalizedRichFont : LocalizedRichComponent
{
    protected override Text? FindField() => Node.Get<Text>() ?? (Node.ActiveInTree ? null : Node.GetBelow<Text>(inactive: true));

    protected override void OnLanguageChange() => Mirror();
}
