namespace Twinsight.Framework.UI.Elements;

/// <summary>
/// A title in the middle of a bar. If it would touch the elements beside it, it is first shrunk a
/// little, then moved to the middle of the free space, and finally shrunk further and wrapped.
/// </summary>
public sealed class TitleLine : Component
{
    private const float Gap = 20, Height = 44, HeightOfOne = 28, Shrinks = 0.85f;

    private readonly Text _text;
    private readonly Text? _above;
    private readonly Node? _left, _right;
    private (string Content, string? Above, float Room, float From, float To) _lastLayout;

    private TitleLine(Text text, Text? above, Node? left, Node? right) => (_text, _above, _left, _right) = (text, above, left, right);

    /// <param name="middle">The distance from the upper edge of the bar to the middle of the title.</param>
    /// <param name="left">The element at the left end of the bar; null for none.</param>
    /// <param name="right">The element at the right end of the bar; null for none.</param>
    /// <param name="above">A smaller line that is centred above the title; null for none. With it, the title has only one line.</param>
    public static Text Put(Node bar, Words words, float middle, Node? left, Node? right, Text? above = null)
    {
        var style = Measures.Of(TypeStyle.H2, phone: TypeStyle.H2.WithSize(20));
        var text = above == null ? Labels.Lines(bar, style, words) : Labels.Line(bar, style, words);
        float height = above == null ? Height : HeightOfOne;
        text.AtMiddle(middle - height / 2, 1, height);
        var title = text.Node.Add(new TitleLine(text, above, left, right));
        // Adjust to a new size in the same frame, because a popup may then take a blurred picture of the screen.
        bar.Add(new SizeListener(title.Fit));
        return text;
    }

    protected override void OnResize() => Fit();

    protected override void OnLateUpdate() => Fit();

    private void Fit()
    {
        if (Node.Parent is not { } bar) return;
        float from = Gap + (_left == null ? 0 : Place(_left) + _left.Width);
        float to = bar.Width - Gap - (_right == null ? 0 : bar.Width - Place(_right));
        var now = (_text.Content, _above?.Content, bar.Width, from, to);
        if (now == _lastLayout) return;
        _lastLayout = now;
        float room = Math.Max(0, to - from);
        float wanted = Math.Max(WidthOf(_text), _above == null ? 0 : WidthOf(_above));
        float centred = 2 * Math.Min(bar.Width / 2 - from, to - bar.Width / 2);
        float width = Math.Min(wanted, centred < wanted && centred >= wanted * Shrinks ? centred : room);
        float place = (bar.Width - width) / 2, free = room - width;
        if (place < from || place > from + free) place = from + free / 2;
        Node.Inset(Edge.Left, place, width);
        _above?.Node.Inset(Edge.Left, place, width);

        static float WidthOf(Text text) => text.PreferredSize(float.PositiveInfinity).X;

        float Place(Node side) => side.LocalPosition.X + side.Rect.Left - bar.Rect.Left;
    }
}
