using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>The text of a single-line text field, with its caret and selection. A text longer than the field scrolls to keep the caret in view.</summary>
/// <remarks>
/// Unlike in <see cref="Text"/>, the text is in reading order for all scripts, and tags have no effect. The line starts at the side from which
/// its first word is read; an empty line starts at the left, or at the right on a mirrored page.
/// </remarks>
public sealed class EditableText : Graphic
{
    private const float CaretWidth = 2;

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly TextPaintOptions _options = new() { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.Slight, SubpixelPositioning = true };
    private string _content = "", _composed = "";
    private int _caret, _anchor, _fonts = -1;
    private bool _showsCaret;
    private SKColor _caretColor = SKColors.Black, _selectionColor = SKColors.LightGray, _drawn;
    private TextBlock? _block;
    private float _left, _capHeight;

    /// <summary>The text. When it changes, the caret keeps its index if the new text is long enough.</summary>
    public string Content
    {
        get => _content;
        set
        {
            SetText(ref _content, value);
            Select(Math.Min(_anchor, value.Length), Math.Min(_caret, value.Length));
        }
    }

    /// <summary>The preview of an input method, shown at the caret.</summary>
    public string Composed
    {
        get => _composed;
        set => SetText(ref _composed, value);
    }

    /// <summary>The index of the letter after the caret.</summary>
    public int Caret => _caret;

    /// <summary>The index where the selection starts; it ends at the caret.</summary>
    public int Anchor => _anchor;

    public bool ShowsCaret
    {
        get => _showsCaret;
        set => Set(ref _showsCaret, value);
    }

    public float FontSize { get; init; } = 16;

    public int Weight { get; init; } = 400;

    public SKColor CaretColor
    {
        get => _caretColor;
        set => Set(ref _caretColor, value);
    }

    public SKColor SelectionColor
    {
        get => _selectionColor;
        set => Set(ref _selectionColor, value);
    }

    /// <summary>Whether the line starts at the right.</summary>
    public bool ReadsFromRight
    {
        get
        {
            foreach (char c in _content.Length > 0 ? _content : _composed)
            {
                if (!char.IsLetter(c)) continue;
                return ArabicText.IsOfRightToLeftScript(c);
            }
            return Node.Parent is { ToWorld.M11: < 0 };
        }
    }

    protected internal override float Overhang => CaretWidth;

    /// <summary>Sets the caret, and selects the text between it and the anchor.</summary>
    public void Select(int anchor, int caret)
    {
        Set(ref _anchor, anchor);
        Set(ref _caret, caret);
    }

    /// <summary>Returns the index between two letters that is nearest to a point in the node's own coordinates.</summary>
    public int IndexAt(Vector2 point)
    {
        var rect = Node.Rect;
        var block = Arrange(rect.Size);
        if (_content.Length == 0) return 0;
        float x = point.X - rect.Left - _left;
        int nearest = 0;
        float least = float.MaxValue;
        foreach (int index in block.CaretIndicies)
        {
            float away = MathF.Abs(block.GetCaretInfo(new CaretPosition(index)).CaretXCoord - x);
            if (away >= least) continue;
            (nearest, least) = (index, away);
        }
        return Math.Min(block.CodePointToCharacterIndex(nearest), _content.Length);
    }

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        var block = Arrange(size);
        canvas.Save();
        canvas.ClipRect(new SKRect(-CaretWidth, 0, size.X + CaretWidth, size.Y));
        if (alpha < 1)
        {
            _paint.Color = Fade(SKColors.White, alpha);
            canvas.SaveLayer(_paint);
        }
        if (_content.Length + _composed.Length > 0)
        {
            _options.Selection = _anchor == _caret || _composed.Length > 0
                ? null
                : new TextRange(block.CharacterToCodePointIndex(Math.Min(_anchor, _caret)), block.CharacterToCodePointIndex(Math.Max(_anchor, _caret)));
            _options.SelectionColor = _selectionColor;
            block.Paint(canvas, new SKPoint(_left, (size.Y + _capHeight) / 2 - block.Lines[0].BaseLine), _options);
        }
        if (_showsCaret)
        {
            _paint.Color = _caretColor;
            float x = _left + CaretX(block), half = FontSize * 0.65f;
            canvas.DrawRoundRect(x - CaretWidth / 2, size.Y / 2 - half, CaretWidth, half * 2, 1, 1, _paint);
        }
        if (alpha < 1) canvas.Restore();
        canvas.Restore();
    }

    protected override void OnDestroy() => _paint.Dispose();

    private void SetText(ref string field, string value)
    {
        if (field == value) return;
        _block = null;
        Set(ref field, value);
    }

    private float CaretX(TextBlock block) => _content.Length + _composed.Length == 0
        ? 0
        : block.GetCaretInfo(new CaretPosition(block.CharacterToCodePointIndex(_caret + _composed.Length))).CaretXCoord;

    /// <summary>Updates the layout if the text has changed, and scrolls until the caret is in view.</summary>
    private TextBlock Arrange(Vector2 size)
    {
        var color = GetShownColor();
        if (_block == null || color != _drawn || _fonts != Fonts.Version) _block = LayOut(color);
        bool fromRight = _block.BaseDirection == TextDirection.RTL;
        float caret = CaretX(_block);
        // The measured width doesn't include white space at the end, but the caret may be after it.
        float start = Math.Min(0, caret), end = Math.Max(_block.MeasuredWidth, caret);
        if (end - start <= size.X) _left = fromRight ? size.X - end : -start;
        else _left = Math.Clamp(Math.Clamp(_left, -caret, size.X - caret), size.X - end, -start);
        return _block;
    }

    private TextBlock LayOut(SKColor color)
    {
        (_drawn, _fonts) = (color, Fonts.Version);
        var block = new TextBlock
        {
            FontMapper = Fonts.Mapper,
            BaseDirection = ReadsFromRight ? TextDirection.RTL : TextDirection.LTR,
            Alignment = TextAlignment.Left,
        };
        var plain = new Style { FontFamily = Fonts.Standard, FontSize = FontSize, FontWeight = Weight, TextColor = color };
        block.AddText(_content.AsSpan(0, _caret), plain);
        if (_composed.Length > 0) block.AddText(_composed, plain.Modify(underline: UnderlineStyle.Solid));
        block.AddText(_content.AsSpan(_caret), plain);
        block.Layout();
        using var font = new SKFont(Fonts.Find(Fonts.Standard, Weight), FontSize);
        _capHeight = font.Metrics.CapHeight;
        return block;
    }
}
