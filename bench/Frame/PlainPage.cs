/*
 * Draw repeats the layout of HeavyPage with fixed coordinates on a page of 1024 by 768 units, from
 * back to front: ground, two pictures, buttons, texts, confetti. Images, blurs and text blobs are
 * made once with the object and the gradients on first use, so later frames pay only for drawing.
 * The drawing methods share one paint and change its colour and blur, so each depends on the state
 * that the one before it leaves.
 */
using Twinsight.Workshop.Levels;

namespace Twinsight.Bench.Frame;

/// <summary>Draws the same page as <see cref="HeavyPage"/> directly with Skia, as a reference for the engine's speed.</summary>
internal sealed class PlainPage(PaintedLevel level, float scale) : IDisposable
{
    private readonly SKPaint _paint = new() { IsAntialias = true }, _ground = new(), _face = new() { IsAntialias = true };
    /// <summary>
    /// Skia expects a standard deviation, which is taken as half the shadow's blur: 20 gives 10
    /// here, and 30 gives 15 below.
    /// </summary>
    private readonly SKMaskFilter _low = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, HeavyPage.Low.Blur / 2);
    private readonly SKMaskFilter _high = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, HeavyPage.High.Blur / 2);
    /// <summary>
    /// The button's outline moved down by 2 units, which DrawButton cuts out to leave only the
    /// highlight. The other shape is set anew for each picture.
    /// </summary>
    private readonly SKRoundRect _inside = new(), _below = new(SKRect.Create(0, 2, 184, 52), 26);
    private readonly SKImage _background = SKImage.FromBitmap(level.Background);
    private readonly List<(SKImage Image, SKRectI Box, char Side)> _pieces =
        [.. level.Sprites.Select(s => (SKImage.FromBitmap(s.Bitmap), s.Box, s.Difference.Side))];
    private readonly SKTextBlob[] _labels = Write(HeavyPage.Buttons, i => $"Play {i}", "ExtraBold", 20);
    private readonly SKTextBlob[] _texts = Write(HeavyPage.Texts, i => $"Level {i + 1} of 200", "Bold", 18);
    /// <summary>
    /// Draw indexes this array by the number of flying pieces, so that number must not exceed 400.
    /// </summary>
    private readonly (Vector2 Place, Vector2 Speed, float Turn)[] _confetti = new (Vector2, Vector2, float)[400];
    private readonly Random _random = new(1);

    public void Draw(SKCanvas canvas, float time, int flying)
    {
        canvas.ResetMatrix();
        canvas.Scale(scale);
        _ground.Shader ??= SKShader.CreateLinearGradient(default, new(0, 768), [HeavyPage.Top, HeavyPage.Bottom], null, SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, 1024, 768, _ground);
        DrawPicture(canvas, 32, 'A', time);
        DrawPicture(canvas, 522, 'B', time);
        // Five buttons to a row: number 7 stands in column 2 of row 1, at 32 + 2 * 194 = 420 and
        // 420 + 64 = 484.
        for (int i = 0; i < _labels.Length; i++) DrawButton(canvas, 32 + i % 5 * 194, 420 + i / 5 * 64, _labels[i]);
        _paint.Color = HeavyPage.Ink;
        // Text is placed by its baseline, 19 units below the top of the text's box at 690 in
        // HeavyPage. The blur is already off, since DrawButton clears it.
        for (int i = 0; i < _texts.Length; i++) canvas.DrawText(_texts[i], 32 + i % 5 * 194, 709 + i / 5 * 30, _paint);
        // Passing the array element by reference lets each piece keep its new place and turn for
        // the next frame.
        for (int i = 0; i < flying; i++) DrawConfetti(canvas, ref _confetti[i], i);
    }

    public void Dispose()
    {
        _background.Dispose();
        foreach (var (image, _, _) in _pieces) image.Dispose();
        foreach (var text in (SKTextBlob[])[.. _labels, .. _texts]) text.Dispose();
        foreach (var thing in (IDisposable[])[_paint, _ground, _face, _low, _high, _inside, _below]) thing.Dispose();
    }

    private void DrawPicture(SKCanvas canvas, float left, char side, float time)
    {
        (_paint.Color, _paint.MaskFilter) = (HeavyPage.High.Color, _high);
        canvas.DrawRoundRect(left, 60 + HeavyPage.High.Y, 470, 299, 22, 22, _paint);
        (_paint.Color, _paint.MaskFilter) = (SKColors.White, null);
        canvas.DrawRoundRect(left, 60, 470, 299, 22, 22, _paint);
        canvas.Save();
        _inside.SetRect(SKRect.Create(left + 7, 67, 456, 285), 15, 15);
        canvas.ClipRoundRect(_inside, antialias: true);
        var (place, size) = HeavyPage.GetCameraView(time);
        canvas.Translate(left + 7 + 228, 67 + 142.5f);
        // The inside of the frame is 285 units high and shows 2 * 3.5 units of the world, or 700
        // picture pixels, so the scale is about 0.407.
        canvas.Scale(285 / size / 200);
        canvas.Translate(-800 - place.X * 100, -450 + place.Y * 100);
        DrawImage(canvas, _background, Painter.FullArea);
        foreach (var (image, box, of) in _pieces)
            if (of == side) DrawImage(canvas, image, box);
        canvas.Restore();
    }

    /// <summary>
    /// The paint's alpha and blur would affect the image too, so the paint must be opaque and
    /// without a blur here. DrawPicture sets it to white with no mask filter beforehand.
    /// </summary>
    private void DrawImage(SKCanvas canvas, SKImage image, SKRectI place) =>
        canvas.DrawImage(image, place.Left, place.Top, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest), _paint);

    private void DrawButton(SKCanvas canvas, float left, float top, SKTextBlob label)
    {
        canvas.Save();
        canvas.Translate(left, top);
        (_paint.Color, _paint.MaskFilter) = (HeavyPage.Low.Color, _low);
        canvas.DrawRoundRect(0, HeavyPage.Low.Y, 184, 52, 26, 26, _paint);
        (_paint.Color, _paint.MaskFilter) = (HeavyPage.Lip, null);
        // The face drawn next covers all of this shape but the lowest 4 units, which remain
        // visible as the lip.
        canvas.DrawRoundRect(0, 4, 184, 52, 26, 26, _paint);
        _face.Shader ??= SKShader.CreateLinearGradient(default, new(0, 52), [HeavyPage.Light, HeavyPage.Face], null, SKShaderTileMode.Clamp);
        canvas.DrawRoundRect(0, 0, 184, 52, 26, 26, _face);
        _paint.Color = SKColors.White;
        // Subtracting the middle of the text's bounds centres it on the button: bounds from 0 to
        // 60 put the text at 92 - 30 = 62.
        canvas.DrawText(label, 92 - label.Bounds.MidX, 33, _paint);
        // The highlight along the upper edge.
        canvas.ClipRect(new SKRect(0, 0, 184, 28));
        // What remains of the clip is a thin crescent, up to 2 units high, between the button's
        // upper edge and the same shape 2 units lower.
        canvas.ClipRoundRect(_below, SKClipOperation.Difference, antialias: true);
        _paint.Color = HeavyPage.Rim;
        canvas.DrawRoundRect(0, 0, 184, 52, 26, 26, _paint);
        canvas.Restore();
    }

    private void DrawConfetti(SKCanvas canvas, ref (Vector2 Place, Vector2 Speed, float Turn) piece, int number)
    {
        // A new piece has y = 0 and so gets its first place here; one that has fallen below 700
        // starts again. The starting height of 1 keeps it from being reset in each frame.
        if (piece.Place.Y is <= 0 or > 700)
            piece = (new(_random.NextSingle() * 1024, 1), new(_random.NextSingle() * 60 - 30, 100 + _random.NextSingle() * 120), 0);
        // Each call counts as a sixtieth of a second, whatever time has really passed. A speed of
        // 120 moves the piece down by 2 units.
        piece.Place += piece.Speed / 60;
        piece.Turn += 0.05f;
        canvas.Save();
        canvas.Translate(piece.Place.X, piece.Place.Y);
        canvas.RotateRadians(piece.Turn);
        // The height shrinks to nothing and grows again mirrored as the piece turns, which looks
        // like tumbling.
        canvas.Scale(1, MathF.Cos(piece.Turn * 2));
        _paint.Color = HeavyPage.ConfettiColors[number % HeavyPage.ConfettiColors.Length];
        // There are three colours as well, so the circles all get the first one.
        if (number % 3 == 0) canvas.DrawCircle(0, 0, 5, _paint);
        else canvas.DrawRoundRect(-8, -4, 16, 8, 1.3f, 1.3f, _paint);
        canvas.Restore();
    }

    private static SKTextBlob[] Write(int count, Func<int, string> text, string face, float size)
    {
        using var typeface = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", $"OpenSans-{face}.ttf"));
        using var font = new SKFont(typeface, size) { Subpixel = true, Hinting = SKFontHinting.Slight };
        // The blobs hold their glyphs and font data, so they can be drawn after the font and
        // typeface are disposed. Create returns null for a text without glyphs, which ends in the
        // exception.
        return [.. Enumerable.Range(0, count)
            .Select(i => SKTextBlob.Create(text(i), font) ?? throw new InvalidOperationException($"'{text(i)}' can't be written."))];
    }
}
