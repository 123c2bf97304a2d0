namespace Twinsight.Framework.UI.Elements;

/// <summary>A ring-shaped progress bar with the value in the middle.</summary>
public sealed class RoundedProgressBar : Component
{
    private const float WidthPerDot = 11.33333f, FontSizePerWidth = 0.3f;

    private readonly Node _back, _progress, _static, _dynamic;
    private readonly Image _progressImage;
    private readonly Text? _value;

    private RoundedProgressBar(Node back, Image progress, Node fixedDot, Node movingDot, Text? value) =>
        (_back, _progress, _progressImage, _static, _dynamic, _value) = (back, progress.Node, progress, fixedDot, movingDot, value);

    /// <param name="hasValue">Whether to show the value in the middle.</param>
    public static RoundedProgressBar Put(Node parent, float size, ThemeColor? track = null, ThemeColor? fill = null, bool hasValue = true)
    {
        var color = fill ?? Tone.Honey;
        var node = new Node("Ring", parent);
        node.Add(new LayoutItem { MinWidth = size });
        var ring = new RingPicture(1 / WidthPerDot);
        var back = new Node("Back", node).Add(new Image(ring)).In(track ?? Tone.Track);
        var progress = new Node("Progress", node).Add(new Image(ring) { Shape = ImageShape.Ring }).In(color);
        var bar = node.Add(new RoundedProgressBar(back.Node, progress, PutDot(node, color), PutDot(node, color),
            hasValue ? Labels.Line(node, TypeStyle.H3, Words.Plain("")) : null));
        bar.UpdateSize();
        bar.SetProgress(0);
        return bar;
    }

    /// <summary>Sets the progress from 0 to 1, and shows it as a percentage.</summary>
    public void SetProgress(float progress) => SetProgress(progress, isOnlyProgress: false, isCustomTextValue: false, "");

    /// <param name="isOnlyProgress">Whether to keep the current text.</param>
    /// <param name="isCustomTextValue">Whether to show <paramref name="value"/> instead of the percentage.</param>
    public void SetProgress(float progress, bool isOnlyProgress, bool isCustomTextValue, string value)
    {
        _dynamic.Rotation = -360 * progress;
        _progressImage.Fill = progress;
        // Without any progress, the round ends must not be visible either.
        _static.Active = _dynamic.Active = progress > 0;
        if (!isOnlyProgress) SetTextValue(isCustomTextValue ? value : $"{(int)(progress * 100)}%");
    }

    public void SetProgressValue(float progress) => SetProgress(progress, isOnlyProgress: true, isCustomTextValue: false, "");

    public void SetTextValue(string text)
    {
        if (_value != null) _value.Content = text;
    }

    /// <summary>Adjusts all parts to the width of the ring's layout item.</summary>
    public void UpdateSize()
    {
        if (Node.Get<LayoutItem>() is not { } item) return;
        float width = item.MinWidth;
        item.MinHeight = width;
        Node.Size = _back.Size = _progress.Size = new Vector2(width);
        foreach (var dot in (ReadOnlySpan<Node>)[_static, _dynamic])
        {
            dot.Size = new Vector2(width);
            dot.Children[0].Size = new Vector2(width / WidthPerDot);
        }
        if (_value != null) _value.FontSize = width * FontSizePerWidth;
    }

    /// <summary>Creates a round end of the ring. Rotating the returned node moves it along the ring.</summary>
    private static Node PutDot(Node ring, ThemeColor color)
    {
        var turning = new Node("End", ring);
        var dot = Cards.Put(turning, color).Node;
        (dot.Anchor, dot.Pivot) = (new Vector2(0.5f, 1), new Vector2(0.5f, 1));
        return turning;
    }

    /// <summary>A picture of a full ring.</summary>
    private sealed class RingPicture(float thickness) : VectorPicture(new Vector2(100))
    {
        protected override void Play(SKCanvas canvas, SKPaint paint)
        {
            var (isStroke, width, isSmooth) = (paint.IsStroke, paint.StrokeWidth, paint.IsAntialias);
            (paint.IsStroke, paint.StrokeWidth, paint.IsAntialias) = (true, thickness * 100, true);
            canvas.DrawCircle(50, 50, 50 - thickness * 50, paint);
            (paint.IsStroke, paint.StrokeWidth, paint.IsAntialias) = (isStroke, width, isSmooth);
        }
    }
}
