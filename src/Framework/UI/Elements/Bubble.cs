namespace Twinsight.Framework.UI.Elements;

/// <summary>A dark bubble with a few words about the thing that its arrow points to.</summary>
public sealed class Bubble : ThemedDrawing
{
    /// <summary>Of the arrow, which stands out above or below the words.</summary>
    public const float ArrowHeight = 9;

    private const float ArrowWidth = 18, Radius = 17;

    private readonly Tone _tone;
    private float _arrow = 0.5f;
    private bool _isBelow;

    private Bubble(Tone tone) => _tone = tone;

    /// <summary>Where along its edge the arrow is, 0 to 1.</summary>
    public float Arrow
    {
        get => _arrow;
        set => Set(ref _arrow, value);
    }

    /// <summary>Whether it hangs below the thing, with the arrow on its upper edge.</summary>
    public bool IsBelow
    {
        get => _isBelow;
        set => Set(ref _isBelow, value);
    }

    protected override float Overhang => ArrowHeight + 1;

    /// <param name="width">In which its words break into lines; 0 for one line.</param>
    /// <param name="style">Of the words; small ones unless it is said.</param>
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
        // Beside the round corners, or in the middle of a bubble that has no more than those.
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
