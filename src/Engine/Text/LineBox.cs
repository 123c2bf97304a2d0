using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>A laid out line: where it stands in the text's block, and the runs of glyphs on it.</summary>
/// <param name="Runs">Without the white space at the line's end.</param>
/// <param name="EndsParagraph">Whether nothing, or a line feed, follows.</param>
internal sealed record LineBox(TextLine Place, List<FontRun> Runs, float Top, float Baseline, float FontBaseline, bool EndsParagraph)
{
    /// <summary>Where the line begins in its field; set when it is aligned.</summary>
    public float Left { get; set; }

    /// <summary>What is added to each gap between words to fill the line.</summary>
    public float Stretch { get; set; }
}
