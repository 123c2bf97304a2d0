namespace Twinsight.Engine;

/// <summary>Shows a text in its node's rectangle. Tags in the text can change colour and size and mark links.</summary>
/// <remarks>
/// Characters are drawn in the given order, even for scripts that are read from right to left; prepare such texts with
/// <see cref="ArabicText"/>. Supported tags: &lt;color=#C23A1D&gt;, &lt;size=24&gt;, &lt;size=80%&gt;, &lt;link=terms&gt;, each closed by
/// &lt;/…&gt;.
/// </remarks>
public sealed partial class Text : Graphic, ISized
{
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private string _content = "", _family = Fonts.Standard;
    private float _fontSize = 16, _minFontSize, _letterSpacing, _lineHeight;
    private int _weight = 400;
    private bool _wraps = true, _hasEvenLines, _readsFromRight;
    private TextAlign _align;
    private TextOverflow _overflow;
    private Lettering? _lettering;
    private float _visiblePart = 1;

    public Text() { }

    public Text(string content, float fontSize, int weight, SKColor color)
    {
        (_content, _fontSize, _weight) = (content, fontSize, weight);
        Color = color;
    }

    public string Content
    {
        get => _content;
        set => SetLook(ref _content, value);
    }

    /// <summary>The name of the font family. A missing one is replaced by the default font.</summary>
    public string Family
    {
        get => _family;
        set => SetLook(ref _family, value);
    }

    /// <summary>The font weight: 400 is normal, 600 semi-bold, 700 bold, 800 extra bold.</summary>
    public int Weight
    {
        get => _weight;
        set => SetLook(ref _weight, value);
    }

    /// <summary>The font size in units of the interface; with <see cref="MinFontSize"/> the largest one.</summary>
    public float FontSize
    {
        get => _fontSize;
        set => SetLook(ref _fontSize, value);
    }

    /// <summary>The smallest font size when the text is shrunk to fit into its node; 0 to never shrink it.</summary>
    public float MinFontSize
    {
        get => _minFontSize;
        set => SetLook(ref _minFontSize, value);
    }

    /// <summary>The extra space between letters, as a part of the font size.</summary>
    public float LetterSpacing
    {
        get => _letterSpacing;
        set => SetLook(ref _letterSpacing, value);
    }

    /// <summary>The distance between lines, as a part of the font size; 0 for the font's own.</summary>
    public float LineHeight
    {
        get => _lineHeight;
        set => SetLook(ref _lineHeight, value);
    }

    /// <summary>Whether lines wrap at the node's width.</summary>
    public bool Wraps
    {
        get => _wraps;
        set => SetLook(ref _wraps, value);
    }

    /// <summary>Whether to wrap lines to about equal length, so that no single word is left on the last one.</summary>
    public bool HasEvenLines
    {
        get => _hasEvenLines;
        set => SetLook(ref _hasEvenLines, value);
    }

    /// <summary>Whether lines are broken from their right end. Needed for texts from <see cref="ArabicText"/>.</summary>
    public bool ReadsFromRight
    {
        get => _readsFromRight;
        set => SetLook(ref _readsFromRight, value);
    }

    public TextAlign Align
    {
        get => _align;
        set => SetLook(ref _align, value);
    }

    public TextOverflow Overflow
    {
        get => _overflow;
        set => SetLook(ref _overflow, value);
    }

    /// <summary>The style of the letters as in a book title, instead of the text's weight and colour; null for normal letters.</summary>
    public Lettering? Lettering
    {
        get => _lettering;
        set => SetLook(ref _lettering, value);
    }

    /// <summary>
    /// The part of the letters that has appeared, from 0 to 1, for texts with a <see cref="Lettering"/>. The letters appear one after another.
    /// </summary>
    public float VisiblePart
    {
        get => _visiblePart;
        set => Set(ref _visiblePart, value);
    }

    /// <summary>
    /// Returns the text's size in whole units, so that rounding never breaks a line that just fits. A text that may shrink does so before a
    /// word is split.
    /// </summary>
    public Vector2 PreferredSize(float width)
    {
        var size = Measure(_wraps ? width : float.PositiveInfinity);
        if (_wraps && _minFontSize > 0 && _measured is { BreaksWords: true }) size = Shrink(new Vector2(width, float.PositiveInfinity)).Layout.Size;
        if (_lettering != null) size = (InTwoLines(width) ?? size) + new Vector2(0, Lettering.Room * FullSize);
        return new Vector2(MathF.Ceiling(size.X), MathF.Ceiling(size.Y));
    }

    /// <summary>How far the text reaches beyond its node: the part that doesn't fit, and some space for letters that reach over the edge.</summary>
    protected internal override float Overhang
    {
        get
        {
            if (_content.Length == 0) return 0;
            Arrange(Node.Size);
            var outside = (_layout?.Size ?? Vector2.Zero) - Node.Size;
            return Math.Max(0, Math.Max(outside.X, outside.Y)) + ShownFontSize;
        }
    }

    /// <summary>Starts to paint the letters on another thread, for a text that will appear soon. Otherwise its first frame has to wait.</summary>
    public void PaintAhead()
    {
        if (_lettering == null || _content.Length == 0 || Node is not { ActiveInTree: true }) return;
        Arrange(Node.Size);
        GetLetters(_lettering).StartPainting(Renderer.GetNodeMatrix(Node, Renderer.FlipY(App.Current.Screen.Size)));
    }

    protected internal override Action? Prepare(in SKMatrix place, Vector2 size)
    {
        if (_lettering == null || _content.Length == 0) return null;
        Arrange(size);
        return GetLetters(_lettering).Prepare(place);
    }

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_content.Length == 0) return;
        Arrange(size);
        _paint.Color = GetShownColor(alpha);
        if (_overflow == TextOverflow.Cut)
        {
            canvas.Save();
            canvas.ClipRect(new SKRect(0, 0, size.X, size.Y), antialias: true);
        }
        if (_lettering == null) GetGlyphs(canvas.TotalMatrix).Draw(canvas, 0, _top, _paint);
        else GetLetters(_lettering).Draw(canvas, IsMoving(canvas.TotalMatrix), _visiblePart, _paint);
        if (_overflow == TextOverflow.Cut) canvas.Restore();
    }

    // Free the pixels, because many inactive screens may exist behind the visible one.
    protected override void OnDisable()
    {
        _letters?.Dispose();
        _letters = null;
    }

    protected override void OnDestroy()
    {
        ClearGlyphs();
        _paint.Dispose();
    }

    private void SetLook<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        ClearLayout();
        Changed();
        if (Node != null) App.Current.Layout.Request(Node);
    }
}
