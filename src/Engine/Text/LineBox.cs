using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>A line of a laid out text: its position in the text block and its runs of glyphs.</summary>
/// <param name="Runs">The runs, without white space at the end of the line.</param>
/// <param name="EndsParagraph">Whether the line ends with a line feed or is the last one.</param>
internal sealed record LineBox(TextLine Place, List<FontRun> Runs, float Top, float Baseline, float FontBaseline, bool EndsParagraph)
{
    /// <summary>The left edge of the line in its node, set when the text is aligned.</summary>
    public float Left { get; set; }

    /// <summary>The width added to each gap between words to justify the line.</summary>
    public float Stretch { get; set; }
}
