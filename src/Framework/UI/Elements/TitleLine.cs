namespace Twinsight.Framework.UI.Elements;

/// <summary>A title in the middle of a bar. It moves aside as far as what stands beside it needs; only then it shrinks, and breaks into two lines.</summary>
public sealed class TitleLine : Component
{
    private const float Gap = 12, Height = 44;

    private readonly Text _text;
    private readonly Node? _left, _right;
    private (string Content, float Room, float From, float To) _known;

    private TitleLine(Text text, Node? left, Node? right) => (_text, _left, _right) = (text, left, right);

    /// <param name="middle">From the bar's upper edge to the middle of the line.</param>
    /// <param name="left">What stands at the bar's left, if anything does.</param>
    /// <param name="right">What stands at its right.</param>
    public static Text Put(Node bar, Words words, float middle, Node? left, Node? right)
    {
        var text = Labels.Lines(bar, Measures.Of(TypeStyle.H2, phone: TypeStyle.H2.At(20)), words);
        text.AtMiddle(middle - Height / 2, 1, Height);
        text.Node.Add(new TitleLine(text, left, right));
        return text;
    }

    protected override void OnResize() => Fit();

    protected override void OnLateUpdate() => Fit();

    private void Fit()
    {
        if (Node.Parent is not { } bar) return;
        float from = Gap + (_left == null ? 0 : Place(_left) + _left.Width);
        float to = bar.Width - Gap - (_right == null ? 0 : bar.Width - Place(_right));
        var now = (_text.Content, bar.Width, from, to);
        if (now == _known) return;
        _known = now;
        float room = Math.Max(0, to - from);
        float width = Math.Min(room, _text.PreferredSize(float.PositiveInfinity).X);
        Node.Inset(Edge.Left, Math.Clamp((bar.Width - width) / 2, from, from + room - width), width);

        float Place(Node side) => side.LocalPosition.X + side.Rect.Left - bar.Rect.Left;
    }
}
