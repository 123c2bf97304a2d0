namespace Twinsight.Engine;

/// <summary>Shows a text in its rectangle; tags in it change colour and size, and mark links.</summary>
/// <remarks>
/// Characters stand in the order given, also those of scripts that are read from right to left: shape such a text first
/// (<see cref="ArabicText"/>). Known tags: &lt;color=#C23A1D&gt;, &lt;size=24&gt;, &lt;size=80%&gt;, &lt;link=terms&gt;, each closed by &lt;/…&gt;.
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
    private float _written = 1;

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

    /// <summary>The name of a font family; one that is missing is replaced by the standard font.</summary>
    public string Family
    {
        get => _family;
        set => SetLook(ref _family, value);
    }

    /// <summary>400 is normal, 600 semi-bold, 700 bold, 800 extra bold.</summary>
    public int Weight
    {
        get => _weight;
        set => SetLook(ref _weight, value);
    }

    /// <summary>In units of the interface; with <see cref="MinFontSize"/> the largest size that the text may have.</summary>
    public float FontSize
    {
        get => _fontSize;
        set => SetLook(ref _fontSize, value);
    }

    /// <summary>How small the text may become to fit into its field; 0 when it keeps its size.</summary>
    public float MinFontSize
    {
        get => _minFontSize;
        set => SetLook(ref _minFontSize, value);
    }

    /// <summary>Added between letters, in parts of the font size.</summary>
    public float LetterSpacing
    {
        get => _letterSpacing;
        set => SetLook(ref _letterSpacing, value);
    }

    /// <summary>From line to line, in parts of the font size; 0 for what the font asks for.</summary>
    public float LineHeight
    {
        get => _lineHeight;
        set => SetLook(ref _lineHeight, value);
    }

    /// <summary>Whether lines break at the edge of the field.</summary>
    public bool Wraps
    {
        get => _wraps;
        set => SetLook(ref _wraps, value);
    }

    /// <summary>Breaks lines earlier where that makes them about equally long, so that no single word is left for the last one.</summary>
    public bool HasEvenLines
    {
        get => _hasEvenLines;
        set => SetLook(ref _hasEvenLines, value);
    }

    /// <summary>Breaks lines from their right end on, as a shaped text of a script that is read from there needs it.</summary>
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

    /// <summary>Paints the letters as on a book's title, in place of the text's weight and colour; null for plain ones.</summary>
    public Lettering? Lettering
    {
        get => _lettering;
        set => SetLook(ref _lettering, value);
    }

    /// <summary>With a <see cref="Lettering"/>: how many of the letters have come, 0 to 1. They pop up one after another.</summary>
    public float Written
    {
        get => _written;
        set => Set(ref _written, value);
    }

    /// <summary>In whole units, so that rounding never breaks a line that just fits. A text that may shrink does so rather than break a word.</summary>
    public Vector2 PreferredSize(float width)
    {
        var size = Measure(_wraps ? width : float.PositiveInfinity);
        if (_wraps && _minFontSize > 0 && _measured is { BreaksWords: true }) size = Shrink(new Vector2(width, float.PositiveInfinity)).Layout.Size;
        if (_lettering != null) size = (InTwoLines(width) ?? size) + new Vector2(0, Lettering.Room * FullSize);
        return new Vector2(MathF.Ceiling(size.X), MathF.Ceiling(size.Y));
    }

    /// <summary>Letters reach out of a field that is too small for them, and a little out of any.</summary>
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

    /// <summary>Begins to paint letters that will come into sight in a moment: else the frame in which they do waits for them.</summary>
    public void PaintAhead()
    {
        if (_lettering == null || _content.Length == 0 || Node is not { ActiveInTree: true }) return;
        Arrange(Node.Size);
        Letters(_lettering).Begin(Renderer.Place(Node, Renderer.Upright(App.Current.Screen.Size)));
    }

    protected internal override Action? Prepare(in SKMatrix place, Vector2 size)
    {
        if (_lettering == null || _content.Length == 0) return null;
        Arrange(size);
        return Letters(_lettering).Prepare(place);
    }

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_content.Length == 0) return;
        Arrange(size);
        _paint.Color = Shown(alpha);
        if (_overflow == TextOverflow.Cut)
        {
            canvas.Save();
            canvas.ClipRect(new SKRect(0, 0, size.X, size.Y), antialias: true);
        }
        if (_lettering == null) Glyphs(canvas.TotalMatrix).Draw(canvas, 0, _top, _paint);
        else Letters(_lettering).Draw(canvas, Moves(canvas.TotalMatrix), _written, _paint);
        if (_overflow == TextOverflow.Cut) canvas.Restore();
    }

    // Many screens may wait behind the one that is seen.
    protected override void OnDisable()
    {
        _letters?.Dispose();
        _letters = null;
    }

    protected override void OnDestroy()
    {
        ForgetGlyphs();
        _paint.Dispose();
    }

    private void SetLook<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Forget();
        Changed();
        if (Node != null) App.Current.Layout.Request(Node);
    }
}
