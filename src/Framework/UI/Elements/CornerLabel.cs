namespace Twinsight.Framework.UI.Elements;

/// <summary>An enlarged lower left corner of a picture's frame, with a number or an icon.</summary>
internal sealed class CornerLabel : ThemedDrawing
{
    private const float Height = 34, InnerRadius = 15, MinWidth = 44, Sides = 20, DigitWidth = 10.5f;

    // The overlap with the frame, so that the picture is not visible between the two.
    public const float Overlap = 2;

    private readonly Text _words;
    private readonly Image _icon;
    private readonly float _radius;
    private (string? Sign, string Words, ThemeColor Ink) _shown;
    private Tween? _lock;

    private CornerLabel(Node node, float radius)
    {
        _radius = radius;
        CatchesInput = false;
        _words = Labels.Line(Middle(node, "Number"), TypeStyle.H3.WithSize(17), Words.Plain(""));
        _icon = Pictures.Icon(Middle(node, "Sign"), "lock", 27);
    }

    protected override bool ShouldCachePixels => true;

    /// <param name="frame">The picture's frame. The label is placed in its lower left corner.</param>
    /// <param name="radius">The corner radius of the picture.</param>
    public static CornerLabel Put(Node frame, float radius)
    {
        var node = new Node("Label", frame) { Anchor = Vector2.Zero, Pivot = Vector2.Zero, Size = new Vector2(MinWidth, Height) + new Vector2(Overlap) };
        return node.Add(new CornerLabel(node, radius));
    }

    /// <param name="icon">The icon to show instead of a number; null for none.</param>
    /// <param name="face">The background colour, which is the colour of the frame.</param>
    public void Show(int? number, string? icon, ThemeColor face, ThemeColor ink, float size)
    {
        _lock?.Stop();
        string words = number is { } value ? Numbers.Text(value) : "";
        _shown = (icon, words, ink);
        Node.Width = Math.Max(MinWidth, Sides + words.Length * DigitWidth) + Overlap;
        _words.FontSize = size;
        this.In(face);
        Fill();
    }

    /// <summary>Shows a lock for a short time.</summary>
    public void ShowLock(float seconds)
    {
        _lock?.Stop();
        Fill("lock", "");
        _lock = Tween.Call(seconds, Fill, this);
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = GetShownColor() };
        using var shape = new SKRoundRect();
        float outer = _radius + Overlap;
        shape.SetRectRadii(new SKRect(0, 0, size.X, size.Y), [default, new(InnerRadius, InnerRadius), default, new(outer, outer)]);
        canvas.DrawRoundRect(shape, paint);
    }

    private static Node Middle(Node label, string name) => new Node(name, label).Stretch(Overlap, 0, 0, Overlap);

    private void Fill() => Fill(_shown.Sign, _shown.Words);

    private void Fill(string? icon, string words)
    {
        _words.Node.Active = icon == null;
        _icon.Node.Active = icon != null;
        if (icon != null) _icon.ShowIcon(icon);
        else _words.SetText(Words.Plain(words));
        _words.In(_shown.Ink);
        _icon.In(_shown.Ink);
    }
}
