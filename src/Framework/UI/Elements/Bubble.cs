namespace Twinsight.Framework.UI.Elements;

/// <summary>A dark bubble with a few words about the thing that its arrow points to.</summary>
public sealed class Bubble : ThemedDrawing
{
    private const float ArrowWidth = 18, ArrowHeight = 9, Radius = 16;

    private float _arrow = 0.5f;

    private Bubble() { }

    /// <summary>Where along the lower edge the arrow is, 0 to 1.</summary>
    public float Arrow
    {
        get => _arrow;
        set => Set(ref _arrow, value);
    }

    protected override float Overhang => ArrowHeight + 1;

    /// <param name="width">In which its words break into lines; 0 for one line.</param>
    public static Bubble Put(Node parent, Words words, float width = 0)
    {
        var node = new Node("Bubble", parent);
        node.Add(new Row { Padding = new Padding(14, 8), Align = new Vector2(0.5f) });
        node.FitContent();
        var text = Labels.Put(node, TypeStyle.Small.In(Tone.White), words).Centred();
        if (width > 0) text.Node.Add(new LayoutItem { PreferredWidth = width - 28 });
        return node.Add(new Bubble());
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Tones.Bubble };
        canvas.DrawRoundRect(0, 0, size.X, size.Y, Radius, Radius, paint);
        float middle = Math.Clamp(size.X * _arrow, Radius + ArrowWidth / 2, Math.Max(Radius + ArrowWidth / 2, size.X - Radius - ArrowWidth / 2));
        using var path = new SKPathBuilder();
        path.MoveTo(middle - ArrowWidth / 2, size.Y - 1);
        path.LineTo(middle, size.Y + ArrowHeight);
        path.LineTo(middle + ArrowWidth / 2, size.Y - 1);
        path.Close();
        using var arrow = path.Detach();
        canvas.DrawPath(arrow, paint);
    }
}
