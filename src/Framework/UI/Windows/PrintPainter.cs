namespace Twinsight.Framework.UI.Screens;

/// <summary>Draws a print that is on its way: its shadow, its frame, and a part of its picture.</summary>
internal sealed class PrintPainter(Texture picture) : IDisposable
{
    /// <summary>How far the shadow reaches.</summary>
    public const float Overhang = 60;

    // What is turned has no more of the shadow than can be seen beside and above the print.
    private static readonly Vector2 Margin = new(46, 34);

    private readonly SKPaint _plain = new() { IsAntialias = true }, _shadow = MakeShadow();
    private readonly SKRoundRect _window = new();
    private Texture _picture = picture;

    /// <summary>Another one takes the place of the first, which is released.</summary>
    public Texture Picture
    {
        set
        {
            _picture.Dispose();
            _picture = value;
        }
    }

    /// <summary>Whether there is only the square that stands for a level in menus.</summary>
    public bool HasSquare => PrintPlace.IsSquare(_picture.Size);

    /// <summary>The screen that a picture is from may let go of it.</summary>
    public static Texture Copy(Picture picture)
    {
        var all = new SKRect(0, 0, picture.Size.X, picture.Size.Y);
        // No level's picture has holes, and what has none is drawn sooner.
        var info = new SKImageInfo((int)all.Width, (int)all.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        using var paint = new SKPaint();
        return new Texture(PixelStore.Paint(info, canvas => picture.Draw(canvas, all, all, paint)));
    }

    /// <summary>As much of a place's part of the picture as has the proportions of its frame.</summary>
    public SKRect Inside(in PrintPlace place)
    {
        var (part, frame) = (place.Part, 2 * place.Frame);
        float ratio = (place.Size.X - frame) / (place.Size.Y - frame) * _picture.Height / _picture.Width;
        float width = Math.Min(part.Width, part.Height * ratio), height = width / ratio;
        return SKRect.Create(part.MidX - width / 2, part.MidY - height / 2, width, height);
    }

    /// <param name="unit">Pixels of the screen for each unit.</param>
    public void Draw(SKCanvas canvas, in PrintPlace place, float unit)
    {
        var matrix = canvas.TotalMatrix;
        if (canvas.Context != null || matrix.SkewX == 0)
        {
            DrawStraight(canvas, place);
            return;
        }
        using var straight = PaintStraight(place, unit);
        var middle = matrix.MapPoint(new SKPoint(straight.Width / 2f / unit - Margin.X, straight.Height / 2f / unit - Margin.Y));
        canvas.ResetMatrix();
        TurnedPixels.Draw(canvas, straight, middle, matrix.SkewY / matrix.ScaleX);
    }

    public void Dispose()
    {
        _picture.Dispose();
        _plain.Dispose();
        _shadow.Dispose();
        _window.Dispose();
    }

    private static SKPaint MakeShadow()
    {
        var shadow = Elevation.Middle[0];
        return new SKPaint { IsAntialias = true, Color = shadow.Color, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.Blur / 2) };
    }

    private SKImage PaintStraight(PrintPlace place, float unit)
    {
        var pixels = (place.Size + Margin + new Vector2(Margin.X, Overhang)) * unit;
        return PixelStore.Paint(new SKImageInfo(TurnedPixels.Fit(pixels.X), (int)MathF.Round(pixels.Y)), canvas =>
        {
            canvas.Scale(unit);
            canvas.Translate(Margin.X, Margin.Y);
            DrawStraight(canvas, place);
        });
    }

    private void DrawStraight(SKCanvas canvas, in PrintPlace place)
    {
        var (size, radius, frame) = (place.Size, place.Radius, place.Frame);
        canvas.DrawRoundRect(0, Elevation.Middle[0].Y, size.X, size.Y, radius, radius, _shadow);
        _plain.Color = place.Color;
        canvas.DrawRoundRect(0, 0, size.X, size.Y, radius, radius, _plain);
        float inside = Math.Max(0, radius - frame);
        _window.SetRect(new SKRect(frame, frame, size.X - frame, size.Y - frame), inside, inside);
        canvas.ClipRoundRect(_window, antialias: true);
        _plain.Color = SKColors.White;
        _picture.Draw(canvas, PrintPlace.PartOf(new SKRect(0, 0, _picture.Width, _picture.Height), Inside(place)), _window.Rect, _plain);
    }
}

/// <summary>Where a print is, and how it looks there.</summary>
/// <param name="Middle">On the screen, in pixels.</param>
/// <param name="Size">In units.</param>
/// <param name="Part">What is seen of the picture, from (0, 0) to (1, 1).</param>
internal readonly record struct PrintPlace(Vector2 Middle, Vector2 Size, float Frame, float Radius, SKColor Color, SKRect Part)
{
    public static readonly SKRect Whole = new(0, 0, 1, 1);

    /// <summary>Of a level's prints.</summary>
    public static float LevelFrame => Measures.Of(7, phone: 5);

    /// <summary>The middle of the screen, where a print lies as it does in a level.</summary>
    public static PrintPlace InMiddle(Vector2 size) =>
        new(App.Current.Screen.Size / 2, size, LevelFrame, Measures.Of(22, phone: 16), Tones.Of(Tone.Print), Whole);

    public static bool IsSquare(Vector2 size) => size.X < size.Y * 1.2f;

    /// <summary>A part of a rectangle, given from (0, 0) to (1, 1), in the measure of that rectangle.</summary>
    public static SKRect PartOf(in SKRect all, in SKRect part) =>
        SKRect.Create(all.Left + part.Left * all.Width, all.Top + part.Top * all.Height, part.Width * all.Width, part.Height * all.Height);

    /// <param name="way">Of the middle and the colour.</param>
    /// <param name="settled">Of the measures.</param>
    /// <param name="wide">Of what is seen.</param>
    public static PrintPlace Between(in PrintPlace a, in PrintPlace b, float way, float settled, float wide) => new(
        Vector2.Lerp(a.Middle, b.Middle, way), Vector2.Lerp(a.Size, b.Size, settled), float.Lerp(a.Frame, b.Frame, settled),
        float.Lerp(a.Radius, b.Radius, settled), a.Color.Towards(b.Color, way), Between(a.Part, b.Part, wide));

    private static SKRect Between(in SKRect a, in SKRect b, float way) =>
        new(float.Lerp(a.Left, b.Left, way), float.Lerp(a.Top, b.Top, way), float.Lerp(a.Right, b.Right, way), float.Lerp(a.Bottom, b.Bottom, way));
}
