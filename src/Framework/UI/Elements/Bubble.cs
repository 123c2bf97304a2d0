namespace Twinsight.Framework.UI.Elements;

/// <summary>A dark speech bubble with a short text and an arrow that points to an element.</summary>
public sealed class Bubble : ThemedDrawing
{
    /// <summary>The height of the arrow above or below the bubble.</summary>
    public const float ArrowHeight = 9;

    private const float ArrowWidth = 18, Radius = 17;

    private readonly Tone _tone;
    private float _arrow = 0.5f;
    private bool _isBelow;

    private Bubble(Tone tone) => _tone = tone;

    /// <summary>The position of the arrow along the bubble's edge, from 0 to 1.</summary>
    public float Arrow
    {
        get => _arrow;
        set => Set(ref _arrow, value);
    }

    /// <summary>Whether the bubble is below its target, with the arrow at the top.</summary>
    public bool IsBelow
    {
        get => _isBelow;
        set => Set(ref _isBelow, value);
    }

    protected override float Overhang => ArrowHeight + 1;

    /// <param name="width">The width at which the text wraps; 0 for a single line.</param>
    /// <param name="style">The text style; null for small text.</param>
    public static Bubble Put(Node parent, Words words, float width = 0, TypeStyle? style = null, Tone tone = Tone.Bubble)
    {
        var node = new Node("Bubble", parent);
        node.Add(new Row { Padding = new Padding(14, 8), Align = new Vector2(0.5f) });
        node.FitContent();
        var text = Labels.Put(node, (style ?? TypeStyle.Small).In(Tone.White), words).Centred();
        if (width > 0) text.Node.Add(new LayoutItem { PreferredWidth = width - 28 });
        return node.Add(new Bubble(tone));
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Tones.Of(_tone) };
        float radius = Math.Min(Radius, size.Y / 2);
        canvas.DrawRoundRect(0, 0, size.X, size.Y, radius, radius, paint);
        // Keep the arrow off the round corners; if the bubble is too narrow for that, centre it.
        float corner = Math.Min(Radius + ArrowWidth / 2, size.X / 2), middle = Math.Clamp(size.X * _arrow, corner, size.X - corner);
        using var path = new SKPathBuilder();
        float foot = _isBelow ? 1 : size.Y - 1;
        path.MoveTo(middle - ArrowWidth / 2, foot);
        path.LineTo(middle, _isBelow ? -ArrowHeight : size.Y + ArrowHeight);
        path.LineTo(middle + ArrowWidth / 2, foot);
        path.Close();
        using var arrow = path.Detach();
        canvas.DrawPath(arrow, paint);
    }
}
