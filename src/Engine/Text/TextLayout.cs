using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>A text broken into lines for a given width, with methods to measure it.</summary>
internal sealed class TextLayout
{
    private readonly Markup _text;
    private readonly TextStyle _style;
    private readonly TextBlock _block;

    /// <summary>Lays out a text.</summary>
    /// <param name="width">The width at which lines wrap; infinite to break only at line feeds.</param>
    /// <param name="mostLines">The maximum number of lines, after which the text ends with an ellipsis; 0 for no limit.</param>
    public TextLayout(Markup text, TextStyle style, float width = float.PositiveInfinity, int mostLines = 0)
    {
        _text = text;
        _style = style;
        _block = new TextBlock
        {
            FontMapper = Fonts.Mapper,
            BaseDirection = TextDirection.LTR,
            Alignment = TextAlignment.Left,
            // The letter spacing after the last letter of a line doesn't count.
            MaxWidth = float.IsFinite(width) ? Math.Max(1, width + style.LetterSpacing * style.Size) : null,
            MaxLines = mostLines > 0 ? mostLines : null,
        };
        foreach (var span in text.Spans) Add(span);
        _block.Layout();
        foreach (var line in _block.Lines) Add(line);
    }

    public List<LineBox> Lines { get; } = [];

    public Vector2 Size { get; private set; }

    /// <summary>Whether a word was too long for a line and had to be split.</summary>
    public bool BreaksWords
    {
        get => field || FindBrokenWord();
        init;
    }

    /// <summary>Returns the width of each character of the original text; 0 for those in tags.</summary>
    public float[] CharacterWidths()
    {
        var widths = new float[_text.Source.Length];
        foreach (var line in _block.Lines)
        {
            foreach (var run in line.Runs)
            {
                if (run.RunKind == FontRunKind.Ellipsis) continue;
                for (int i = 0; i < run.Length; i++)
                {
                    int source = _text.SourceIndex(_block.CodePointToCharacterIndex(run.Start + i));
                    float end = i + 1 < run.Length ? run.RelativeCodePointXCoords[i + 1] : run.Width;
                    if (source < widths.Length && _text.Source[source] >= ' ') widths[source] += end - run.RelativeCodePointXCoords[i];
                }
            }
        }
        return widths;
    }

    /// <summary>Positions the lines between the edges of a node.</summary>
    public void Align(HorizontalAlign across, float width)
    {
        foreach (var line in Lines)
        {
            float spare = width - line.Place.Width;
            bool stretches = spare > 0 && (across == HorizontalAlign.Flush || (across == HorizontalAlign.Justified && !line.EndsParagraph));
            int gaps = stretches ? CountGaps(line) : 0;
            line.Stretch = gaps > 0 ? spare / gaps : 0;
            line.Left = across switch
            {
                HorizontalAlign.Centre => spare / 2,
                HorizontalAlign.Right => spare,
                HorizontalAlign.Geometry when MeasureInk(line) is { IsEmpty: false } ink => width / 2 - ink.MidX,
                _ => 0,
            };
        }
    }

    /// <summary>Returns the bounds of the visible shapes of all lines, relative to the upper left corner of the text block.</summary>
    public SKRect MeasureInk()
    {
        var all = SKRect.Empty;
        foreach (var line in Lines)
        {
            var ink = MeasureInk(line);
            if (ink.IsEmpty) continue;
            ink.Offset(line.Left, line.Baseline);
            all = all.IsEmpty ? ink : SKRect.Union(all, ink);
        }
        return all;
    }

    /// <summary>Returns the height of the capital letters in the first line.</summary>
    public float CapHeight()
    {
        using var font = new SKFont(Fonts.Find(_style.Family, _style.Weight), _style.Size);
        return font.Metrics.CapHeight;
    }

    /// <summary>Returns the name of the link at a point of the text block, or null.</summary>
    public string? LinkAt(float x, float y)
    {
        foreach (var line in Lines)
        {
            if (y < line.Top || y >= line.Top + line.Place.Height) continue;
            foreach (var run in line.Runs)
            {
                float left = line.Left + run.XCoord, stretch = line.Stretch;
                if (stretch > 0) left += stretch * CountGaps(line, run.Start);
                float width = run.Width + (stretch > 0 ? stretch * (CountGaps(line, run.End) - CountGaps(line, run.Start)) : 0);
                if (x >= left && x < left + width) return ((SpanStyle)run.Style).Span.Link;
            }
        }
        return null;
    }

    /// <summary>Counts the gaps between words on a line, or only those before a character.</summary>
    public int CountGaps(LineBox line, int before = int.MaxValue)
    {
        int gaps = 0;
        foreach (var run in line.Runs)
            for (int i = run.Start; i < run.End && i < before; i++)
                if (_block.CodePoints[i] == ' ') gaps++;
        return gaps;
    }

    /// <summary>Returns the positions of a run's glyphs in the aligned text block.</summary>
    public SKPoint[] PlacesOf(LineBox line, FontRun run)
    {
        var places = new SKPoint[run.Glyphs.Length];
        for (int i = 0; i < places.Length; i++)
        {
            var place = run.GlyphPositions[i];
            float gaps = line.Stretch > 0 ? line.Stretch * CountGaps(line, run.Clusters[i]) : 0;
            places[i] = new SKPoint(place.X + line.Left + gaps, place.Y - line.FontBaseline + line.Baseline);
        }
        return places;
    }

    private bool FindBrokenWord()
    {
        for (int i = 1; i < _block.Lines.Count; i++)
        {
            int start = _block.Lines[i].Start;
            int before = _block.CodePoints[start - 1], after = _block.CodePoints[start];
            if ((JoinsWord(before) && JoinsWord(after)) || Markup.IsJoiner(before) || Markup.IsJoiner(after)) return true;
        }
        return false;
    }

    /// <summary>Whether a line may break before or after the character.</summary>
    public static bool MayBreakAt(char character) => char.IsWhiteSpace(character) || BreaksAnywhere(character);

    // Whether the character belongs to Chinese, Japanese or a similar script, where lines may break between any two characters.
    private static bool BreaksAnywhere(int character) => character is >= 0x2E80 and < 0xFB00 or >= 0xFF00;

    private static bool JoinsWord(int character) => character <= char.MaxValue && !BreaksAnywhere(character) && char.IsLetterOrDigit((char)character);

    private static SKRect MeasureInk(LineBox line)
    {
        var all = SKRect.Empty;
        foreach (var run in line.Runs)
        {
            using var font = new SKFont(run.Typeface, run.Style.FontSize);
            font.GetGlyphWidths(run.Glyphs.AsSpan(), out var boxes);
            for (int i = 0; i < boxes.Length; i++)
            {
                if (boxes[i].IsEmpty) continue;
                boxes[i].Offset(run.GlyphPositions[i].X, run.GlyphPositions[i].Y - line.FontBaseline);
                all = all.IsEmpty ? boxes[i] : SKRect.Union(all, boxes[i]);
            }
        }
        return all;
    }

    private void Add(MarkupSpan span)
    {
        int start = span.Start, end = span.Start + span.Length;
        bool isApart = false;
        for (int i = start + 1; i <= end; i++)
        {
            // All common ligatures start with an f.
            if (i < end && (_style.HasLigatures || _text.VisibleText[i - 1] != 'f')) continue;
            _block.AddText(_text.VisibleText.AsSpan(start, i - start), new SpanStyle(span, _style, isApart));
            (start, isApart) = (i, !isApart);
        }
    }

    private void Add(Topten.RichTextKit.TextLine line)
    {
        var runs = new List<FontRun>();
        float width = 0, largest = 0;
        foreach (var run in line.Runs)
        {
            largest = Math.Max(largest, run.Style.FontSize);
            if (run.RunKind == FontRunKind.TrailingWhitespace) continue;
            runs.Add(run);
            width = run.XCoord + run.Width - run.Style.LetterSpacing;
        }
        float letters = line.MaxDescent - line.MaxAscent;
        float height = _style.LineHeight > 0 ? largest * _style.LineHeight : letters;
        int first = Lines.Count == 0 ? 0 : GetNextLineStart(Lines[^1].Place);
        int end = EndOf(line), last = line.End > line.Start ? _block.CodePoints[line.End - 1] : 0;
        bool ends = last == '\n' || line.NextLine == null;
        var place = new TextLine(first, Math.Max(0, end - first), Math.Max(0, width), height);
        Lines.Add(new LineBox(place, runs, Size.Y, Size.Y + (height - letters) / 2 - line.MaxAscent, line.YCoord + line.BaseLine, ends));
        Size = new Vector2(Math.Max(Size.X, place.Width), Size.Y + height);
    }

    private int GetNextLineStart(TextLine line)
    {
        int end = line.First + line.Count;
        if (end < _text.Source.Length && _text.Source[end] == '\r') end++;
        return end < _text.Source.Length && _text.Source[end] == '\n' ? end + 1 : end;
    }

    /// <summary>Returns the end of a line in the original text. Closing tags belong to the line before them, opening tags to the next one.</summary>
    private int EndOf(Topten.RichTextKit.TextLine line)
    {
        var source = _text.Source;
        if (line.NextLine == null) return source.Length;
        int lastShown = _block.CodePointToCharacterIndex(line.End) - 1;
        int end = Math.Min(_text.SourceIndex(lastShown), source.Length);
        if (_text.VisibleText[lastShown] == '\n') return end > 0 && source[end - 1] == '\r' ? end - 1 : end;
        end++;
        while (end < source.Length && source.AsSpan(end).StartsWith("</") && source.IndexOf('>', end) is var close and > 0) end = close + 1;
        return Math.Min(end, source.Length);
    }
}
