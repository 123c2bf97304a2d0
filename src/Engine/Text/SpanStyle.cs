using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>The style of a stretch of text, which remembers the stretch.</summary>
internal sealed class SpanStyle : Style
{
    /// <param name="isApart">On for every other part of a text whose parts must not grow together: what has the same spacing is shaped as one.</param>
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
