namespace Twinsight.Engine;

/// <summary>The glyphs of an aligned text, ready to be drawn; grouped by colour.</summary>
internal sealed class TextGlyphs : IDisposable
{
    private readonly List<(SKColor? Color, SKTextBlob Glyphs)> _pieces = [];

    /// <summary>Collects the glyphs of a layout.</summary>
    /// <param name="still">Whether the text stands still. Letters then stand on whole rows of pixels, which is sharper but would make a moving text jerk.</param>
    public TextGlyphs(TextLayout layout, bool still)
    {
        var builders = new List<(SKColor? Color, SKTextBlobBuilder Builder)>();
        foreach (var line in layout.Lines)
        {
            foreach (var run in line.Runs)
            {
                if (run.Glyphs.Length == 0) continue;
                using var font = new SKFont(run.Typeface, run.Style.FontSize)
                {
                    Subpixel = true,
                    Edging = SKFontEdging.Antialias,
                    Hinting = still ? SKFontHinting.Slight : SKFontHinting.None,
                    BaselineSnap = still,
                };
                BuilderFor(((SpanStyle)run.Style).Span.Color, builders).AddPositionedRun(run.Glyphs.AsSpan(), font, layout.PlacesOf(line, run));
            }
        }
        foreach (var (color, builder) in builders)
        {
            if (builder.Build() is { } glyphs) _pieces.Add((color, glyphs));
            builder.Dispose();
        }
    }

    /// <summary>Draws all glyphs. Those without a colour of their own use the paint's colour.</summary>
    public void Draw(SKCanvas canvas, float x, float y, SKPaint paint)
    {
        var own = paint.Color;
        foreach (var (color, glyphs) in _pieces)
        {
            if (color is { } other) paint.Color = other.WithAlpha((byte)(other.Alpha * own.Alpha / 255));
            canvas.DrawText(glyphs, x, y, paint);
            if (color != null) paint.Color = own;
        }
    }

    public void Dispose()
    {
        foreach (var (_, glyphs) in _pieces) glyphs.Dispose();
    }

    private static SKTextBlobBuilder BuilderFor(SKColor? color, List<(SKColor? Color, SKTextBlobBuilder Builder)> builders)
    {
        foreach (var (known, builder) in builders)
            if (known == color) return builder;
        builders.Add((color, new SKTextBlobBuilder()));
        return builders[^1].Builder;
    }
}
