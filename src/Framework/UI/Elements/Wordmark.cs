namespace Twinsight.Framework.UI.Elements;

/// <summary>The name of the game in decorated letters. The dots on its two letters i are eyes: one open, one winking.</summary>
public sealed class Wordmark : ThemedDrawing
{
    private const string Letters = "Tw\u0131ns\u0131ght"; // dotless i; the eyes replace the dots
    private const float EyeSize = 0.3f, EyeHeight = 0.73f, CapHeight = 0.714f;

    // The width of the outline around an eye, as a fraction of its radius. It matches the outline of the letters.
    private const float Rim = 0.4f;

    private static readonly SKColor Coral = new(0xFF, 0x6B, 0x4A), Teal = new(0x1D, 0xB3, 0xA2), Pupil = new(0x3B, 0x2A, 0x4A);

    private static readonly ButtonColors Ink = new(new SKColor(0x5C, 0x46, 0x72), Pupil, new SKColor(0x22, 0x15, 0x2E), Tone.White);

    private readonly bool _winks;

    private Wordmark(bool winks) => _winks = winks;

    /// <summary>Creates the name in the given font size. The node is as large as the text.</summary>
    public static Text Put(Node parent, float size)
    {
        var text = Labels.Line(parent, TypeStyle.Display.WithSize(size), Words.Plain(Letters));
        text.AsHeadline(Ink);
        (text.LetterSpacing, text.MinFontSize) = (0.02f, 0);
        foreach (int letter in (ReadOnlySpan<int>)[Letters.IndexOf('\u0131'), Letters.LastIndexOf('\u0131')])
        {
            var eye = new Node("Eye", text.Node) { Anchor = new Vector2(0, 0.5f), Size = new Vector2(EyeSize * (1 + Rim) * size) };
            // Letters are centred vertically by the height of capitals.
            eye.Offset = text.GetPointAbove(letter, EyeHeight * size) - new Vector2(0, CapHeight / 2 * size);
            eye.Add(new Wordmark(winks: letter > 3));
        }
        return text;
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        canvas.Translate(size.X / 2, size.Y / 2);
        canvas.Scale(size.X / 2 / (1 + Rim));
        using var paint = new SKPaint { IsAntialias = true, Color = Tones.Of(Tone.Print) };
        canvas.DrawCircle(0, 0, 1 + Rim, paint);
        paint.Color = _winks ? Teal : Coral;
        canvas.DrawCircle(0, 0, 1, paint);
        paint.Color = SKColors.White;
        if (_winks)
        {
            (paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (true, 0.23f, SKStrokeCap.Round);
            using var path = new SKPathBuilder();
            path.MoveTo(-0.46f, 0.22f);
            path.CubicTo(-0.36f, -0.3f, 0.36f, -0.3f, 0.46f, 0.22f);
            using var lid = path.Detach();
            canvas.DrawPath(lid, paint);
            return;
        }
        canvas.DrawCircle(0, 0, 0.6f, paint);
        paint.Color = Pupil;
        canvas.DrawCircle(0.13f, 0, 0.36f, paint);
        paint.Color = SKColors.White;
        canvas.DrawCircle(0.26f, -0.14f, 0.12f, paint);
    }
}
