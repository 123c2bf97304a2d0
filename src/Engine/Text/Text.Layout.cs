namespace Twinsight.Engine;

/// <remarks>This part lays out the text and measures it. Layouts are kept until something changes.</remarks>
public sealed partial class Text
{
    private const float MaxEnlargement = 1.25f, MinHeadlineScale = 0.75f;

    private Markup? _markup;
    private TextLayout? _layout, _measured;
    private TextGlyphs? _still, _moving;
    private LetteredGlyphs? _letters;
    private Vector2 _size;
    private float _top, _measuredWidth, _minWidth = -1, _least;
    private int _fonts;
    private SKMatrix _place;
    private long _frame = -1;
    private bool _moves;

    /// <summary>The current font size, after the text was fitted into its node.</summary>
    public float ShownFontSize { get; private set; }

    /// <summary>The width of the text when only its line feeds break lines.</summary>
    public float PreferredWidth => Measure().X;

    /// <summary>The height of the text at its node's width.</summary>
    public float PreferredHeight => Measure(_wraps ? Node.Size.X : float.PositiveInfinity).Y;

    /// <summary>The width of the longest word, or of the whole text if it doesn't wrap, at the smallest allowed font size.</summary>
    public float MinWidth
    {
        get
        {
            CheckFonts();
            if (_minWidth >= 0) return _minWidth;
            var widths = CharacterWidths();
            float word = 0, longest = 0;
            for (int i = 0; i < widths.Length; i++)
            {
                if (_wraps && TextLayout.MayBreakAt(_content[i])) word = 0;
                word += widths[i];
                longest = Math.Max(longest, word);
            }
            return _minWidth = MathF.Ceiling(_minFontSize > 0 && _minFontSize < FullSize ? longest * _minFontSize / FullSize : longest);
        }
    }

    /// <summary>Returns the size of the text when its lines wrap at a width.</summary>
    public Vector2 Measure(float width = float.PositiveInfinity)
    {
        CheckFonts();
        if (_content.Length == 0) return Vector2.Zero;
        if (_measured == null || width != _measuredWidth) _measured = CreateLayout(Parsed, FullSize, width);
        _measuredWidth = width;
        return _measured.Size;
    }

    /// <summary>Returns the width of each character; 0 for those in tags.</summary>
    public float[] CharacterWidths()
    {
        Measure();
        return _measured?.CharacterWidths() ?? [];
    }

    /// <summary>
    /// Returns the point at a height above the middle of a letter, relative to the left end of the line. For texts with a
    /// <see cref="Lettering"/>.
    /// </summary>
    /// <remarks>Returns a point at the left end when the letter doesn't exist, for example because the font lacks it.</remarks>
    public Vector2 GetPointAbove(int letter, float height)
    {
        Measure();
        if (_lettering == null || _measured == null) return new Vector2(0, height);
        using var letters = CreateLetters(_measured, _lettering, -_measured.Lines[0].Baseline, FullSize);
        var place = letters.GetPointAbove(letter, height);
        return new Vector2(place.X, -place.Y);
    }

    /// <summary>Returns the lines that another text would have in this node, at the current font size.</summary>
    public List<TextLine> LinesOf(string text)
    {
        Arrange(Node.Size);
        var lines = new List<TextLine>();
        if (text.Length == 0) return lines;
        foreach (var line in BreakLines(new Markup(text), ShownFontSize, WrapWidth(Node.Size)).Lines) lines.Add(line.Place);
        return lines;
    }

    /// <summary>Returns the name of the link at a point in the node's own coordinates (pivot at (0, 0), y upwards), or null.</summary>
    public string? LinkAt(Vector2 point)
    {
        if (_content.Length == 0) return null;
        var rect = Node.Rect;
        Arrange(rect.Size);
        return _layout?.LinkAt(point.X - rect.Left, rect.Top - point.Y - _top);
    }

    /// <summary>The requested font size, or a slightly larger one on small screens where it would be unreadable.</summary>
    private float FullSize => Math.Max(_fontSize, Math.Min(_least, _fontSize * MaxEnlargement));

    private Markup Parsed => _markup ??= new Markup(_content);

    private TextStyle Style(float size) => _lettering == null
        ? new(_family, _weight, size, _letterSpacing, _lineHeight)
        : new(_family, Lettering.For(_content).Weight, size, _readsFromRight ? 0 : _letterSpacing + Lettering.Spacing, _lineHeight, HasLigatures: false);

    private float WrapWidth(Vector2 size) => _wraps ? size.X : float.PositiveInfinity;

    private void Arrange(Vector2 size)
    {
        CheckFonts();
        if (_layout != null && size == _size) return;
        bool fits = _layout != null && (size.X == _size.X || !_wraps) && _minFontSize <= 0 && _overflow != TextOverflow.Dots;
        _size = size;
        if (!fits || _layout == null) _layout = LayOut(size);
        _layout.Align(_align.Horizontal, size.X);
        _top = Top(_layout, size.Y);
        ClearGlyphs();
    }

    private TextLayout LayOut(Vector2 size)
    {
        float width = WrapWidth(size);
        ShownFontSize = FullSize;
        var layout = BreakLines(Parsed, FullSize, width);
        if (_minFontSize > 0 && !Fits(layout, size)) (layout, ShownFontSize) = Shrink(size);
        if (_overflow != TextOverflow.Dots || _readsFromRight) return layout;
        int lines = 0;
        while (lines < layout.Lines.Count && layout.Lines[lines].Top + layout.Lines[lines].Place.Height <= size.Y + 0.01f) lines++;
        if (lines == layout.Lines.Count && layout.Size.X <= size.X + 0.01f) return layout;
        return new TextLayout(Parsed, Style(ShownFontSize), size.X, Math.Max(1, lines));
    }

    private TextLayout BreakLines(Markup text, float fontSize, float width)
    {
        var layout = CreateLayout(text, fontSize, width);
        if (!_hasEvenLines || layout.Lines.Count < 2 || !float.IsFinite(width)) return layout;
        float low = width / 2, high = width;
        while (high - low > 2)
        {
            float middle = (low + high) / 2;
            var tried = CreateLayout(text, fontSize, middle);
            if (tried.Lines.Count > layout.Lines.Count || tried.BreaksWords) low = middle;
            else (layout, high) = (tried, middle);
        }
        return layout;
    }

    /// <summary>Finds the largest font size, in steps of half a unit, at which everything fits.</summary>
    private (TextLayout Layout, float FontSize) Shrink(Vector2 size)
    {
        float width = WrapWidth(size), smallest = Math.Min(_minFontSize, FullSize);
        int low = 0, high = (int)((FullSize - smallest) * 2);
        var best = (BreakLines(Parsed, smallest, width), smallest);
        while (low < high)
        {
            int middle = (low + high + 1) / 2;
            float tried = smallest + middle / 2f;
            var layout = BreakLines(Parsed, tried, width);
            if (Fits(layout, size)) (low, best) = (middle, (layout, tried));
            else high = middle - 1;
        }
        return best;
    }

    /// <summary>Returns the size of a headline that fits into two lines after shrinking slightly; null when it needs no shrinking or too much of it.</summary>
    private Vector2? InTwoLines(float width)
    {
        if (!_wraps || _minFontSize <= 0 || _measured is not { Lines: [{ Place: var line }, _, _, ..] }) return null;
        var (layout, fontSize) = Shrink(new Vector2(width, line.Height * 2));
        return fontSize >= FullSize * MinHeadlineScale ? layout.Size : null;
    }

    private TextLayout CreateLayout(Markup text, float fontSize, float width)
    {
        if (!_readsFromRight || !float.IsFinite(width)) return new TextLayout(text, Style(fontSize), width);
        var widths = new TextLayout(text, Style(fontSize)).CharacterWidths();
        var lines = ArabicText.Wrap(text.Source, widths, width, out bool breaksWords);
        return new TextLayout(new Markup(lines), Style(fontSize)) { BreaksWords = breaksWords };
    }

    private static bool Fits(TextLayout layout, Vector2 size) =>
        layout.Size.X <= size.X + 0.01f && layout.Size.Y <= size.Y + 0.01f && !layout.BreaksWords;

    private float Top(TextLayout layout, float height)
    {
        if (layout.Lines.Count == 0) return 0;
        return _align.Vertical switch
        {
            VerticalAlign.Top => 0,
            VerticalAlign.Middle => (height - layout.Size.Y) / 2,
            VerticalAlign.Bottom => height - layout.Size.Y,
            VerticalAlign.Baseline => height / 2 - layout.Lines[0].Baseline,
            VerticalAlign.Midline => height / 2 - layout.MeasureInk().MidY,
            _ => (height - layout.Lines[0].Baseline - layout.Lines[^1].Baseline + layout.CapHeight()) / 2,
        };
    }

    /// <summary>Returns the glyphs for a text that is standing still or moving.</summary>
    private TextGlyphs GetGlyphs(SKMatrix place) => IsMoving(place)
        ? _moving ??= new TextGlyphs(CurrentLayout, still: false)
        : _still ??= new TextGlyphs(CurrentLayout, still: true);

    private LetteredGlyphs GetLetters(Lettering look) => _letters ??= CreateLetters(CurrentLayout, look, _top, ShownFontSize);

    private LetteredGlyphs CreateLetters(TextLayout layout, Lettering look, float top, float size) =>
        new(layout, top, look, Lettering.For(_content).Line, size, _readsFromRight);

    private TextLayout CurrentLayout => _layout ?? throw new InvalidOperationException($"The text '{Node.Path}' was drawn before it was laid out.");

    private bool IsMoving(SKMatrix place)
    {
        long frame = App.Current.Clock.Frame;
        // Compare only the first drawing of each frame, because several cameras may show the text at different places.
        if (frame != _frame)
        {
            _moves = _frame >= 0 && place != _place;
            (_frame, _place) = (frame, place);
            // When the text stops, it has to be drawn again with sharp letters.
            if (_moves) App.Current.RedrawWhenSettled();
        }
        return _moves;
    }

    private void CheckFonts()
    {
        float least = App.Current.Screen.MinFontSize;
        if (_fonts == Fonts.Version && _least == least) return;
        (_fonts, _least) = (Fonts.Version, least);
        ClearLayout();
    }

    private void ClearLayout()
    {
        _markup = null;
        _layout = _measured = null;
        _minWidth = -1;
        ClearGlyphs();
    }

    private void ClearGlyphs()
    {
        _still?.Dispose();
        _moving?.Dispose();
        _letters?.Dispose();
        (_still, _moving, _letters) = (null, null, null);
    }
}
