using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>The style of a stretch of text, which remembers the stretch.</summary>
internal sealed class SpanStyle : Style
{
    public SpanStyle(MarkupSpan span, TextStyle style)
    {
        Span = span;
        FontFamily = style.Family;
        FontWeight = style.Weight;
        FontSize = (span.Size > 0 ? span.Size : style.Size) * span.Factor;
        LetterSpacing = style.LetterSpacing * FontSize;
    }

    public MarkupSpan Span { get; }
}
