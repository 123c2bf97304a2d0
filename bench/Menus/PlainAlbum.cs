/*
 * Draws 25 framed pictures with bare Skia calls, which MenuBench measures against the real menu.
 * The constructor creates the pictures and most of the drawing tools, and the first Draw adds the
 * gradient. Later calls reuse them all, so what is measured is drawing and not setup. Dispose
 * frees the pictures too, so no Draw may follow it.
 */
namespace Twinsight.Bench.Menus;

/// <summary>A scrolling page of framed pictures drawn directly with Skia, as a reference for the speed and memory of the menus.</summary>
internal sealed class PlainAlbum : IDisposable
{
    private const int Columns = 5, Rows = 5;
    private const float Cell = 184, Step = 200, RowStep = 206, Frame = 5;

    private readonly SKPaint _paint = new() { IsAntialias = true }, _ground = new();
    private readonly SKMaskFilter _soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 10);
    private readonly SKRoundRect _inside = new();
    /// <summary>
    /// From index 14 on the product reaches the alpha byte (24 * 1234567 is 29629608), but
    /// PaintPicture makes that byte opaque.
    /// </summary>
    private readonly SKImage[] _pictures = [.. Enumerable.Range(0, Columns * Rows).Select(i => MenuBench.PaintPicture((uint)i * 1234567))];

    /// <param name="scrolled">The scroll position, in the menu's layout units.</param>
    public void Draw(SKCanvas canvas, float scale, float scrolled)
    {
        canvas.ResetMatrix();
        canvas.Scale(scale);
        _ground.Shader ??= SKShader.CreateLinearGradient(default, new(0, 768), [SKColors.White, SKColors.PeachPuff], null, SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, 1024, 768, _ground);
        for (int i = 0; i < _pictures.Length; i++)
        {
            // The scroll position wraps after one row, so five rows are enough to fill the page:
            // scrolled by 300, picture 7 is at left 420 and top 206 - 94 = 112.
            float left = 20 + i % Columns * Step, top = i / Columns * RowStep - scrolled % RowStep;
            (_paint.Color, _paint.MaskFilter) = (SKColors.Black.WithAlpha(50), _soft);
            canvas.DrawRoundRect(left - Frame, top - Frame + 8, Cell + 2 * Frame, Cell + 2 * Frame, 24, 24, _paint);
            (_paint.Color, _paint.MaskFilter) = (SKColors.White, null);
            canvas.DrawRoundRect(left - Frame, top - Frame, Cell + 2 * Frame, Cell + 2 * Frame, 24, 24, _paint);
            canvas.Save();
            _inside.SetRect(SKRect.Create(left, top, Cell, Cell), 20, 20);
            canvas.ClipRoundRect(_inside, antialias: true);
            // The paint has to be opaque white again by now, because its alpha also applies to the
            // image.
            canvas.DrawImage(_pictures[i], SKRect.Create(left, top, Cell, Cell), new SKSamplingOptions(SKFilterMode.Linear), _paint);
            canvas.Restore();
        }
    }

    public void Dispose()
    {
        foreach (var picture in _pictures) picture.Dispose();
        foreach (var thing in (IDisposable[])[_paint, _ground, _soft, _inside]) thing.Dispose();
    }
}
