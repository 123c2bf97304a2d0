namespace Twinsight.Framework.UI.Elements;

/// <summary>The game's name, with two eyes for the dots of its i: one open, one winking.</summary>
public sealed class Wordmark : Drawing
{
    private const string Letters = "Tw\u0131ns\u0131ght"; // without dots
    private const float EyeSize = 0.34f, EyeHeight = 0.66f;

    private static readonly SKColor Coral = new(0xFF, 0x6B, 0x4A), Teal = new(0x1D, 0xB3, 0xA2), Pupil = new(0x3B, 0x2A, 0x4A);

    private readonly bool _winks;

    private Wordmark(bool winks) => _winks = winks;

    /// <summary>Puts the name in letters of a size; the node is as large as the word.</summary>
    public static Text Put(Node parent, float size)
    {
        var text = Labels.Line(parent, TypeStyle.Display.At(size), Words.Plain(Letters));
        (text.LetterSpacing, text.MinFontSize) = (-0.02f, 0);
        var widths = text.CharacterWidths();
        float left = 0;
        for (int i = 0; i < Letters.Length; i++)
        {
            if (Letters[i] == '\u0131')
            {
                var eye = new Node("Eye", text.Node) { Anchor = new Vector2(0, 0.5f), Size = new Vector2(EyeSize * size) };
                // The capitals have their middle in the node's middle, and they are 0.714 high.
                eye.Offset = new Vector2(left + (widths[i] - 0.02f * size) / 2, (EyeHeight - 0.714f / 2) * size);
                eye.Add(new Wordmark(winks: i > 3));
            }
            left += widths[i];
        }
        return text;
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        canvas.Translate(size.X / 2, size.Y / 2);
        canvas.Scale(size.X / 2);
        using var paint = new SKPaint { IsAntialias = true, Color = _winks ? Teal : Coral };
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
