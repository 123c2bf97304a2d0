using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>The style of a range of text, for the layout library. It also holds the range.</summary>
internal sealed class SpanStyle : Style
{
    /// <param name="isApart">
    /// True for every second part of a text without ligatures. It changes the spacing minimally, because parts with equal spacing would be
    /// joined.
    /// </param>
    public SpanStyle(MarkupSpan span, TextStyle style, bool isApart = false)
    {
        Span = span;
        FontFamily = style.Family;
        FontWeight = style.Weight;
        FontSize = (span.Size > 0 ? span.Size : style.Size) * span.Factor;
        LetterSpacing = style.LetterSpacing * FontSize + (isApart ? 0.01f : 0);
    }

    public MarkupSpan Span { get; }
}
