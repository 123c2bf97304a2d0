namespace Twinsight.Framework.UI.Screens;

/// <summary>Draws a flying picture: its shadow, its frame, and a section of the image.</summary>
internal sealed class PrintPainter(Texture picture) : IDisposable
{
    /// <summary>The maximum extent of the shadow.</summary>
    public const float Overhang = 60;

    // The margin for the shadow of rotated pictures. It only includes the part of the shadow that is visible.
    private static readonly Vector2 Margin = new(46, 34);

    private readonly SKPaint _plain = new() { IsAntialias = true }, _shadow = MakeShadow();
    private readonly SKRoundRect _window = new();
    private Texture _picture = picture;

    /// <summary>The picture. Setting it disposes the previous one.</summary>
    public Texture Picture
    {
        set
        {
            _picture.Dispose();
            _picture = value;
        }
    }

    /// <summary>Whether the picture is only the square section for menus.</summary>
    public bool HasSquare => PrintPlace.IsSquare(_picture.Size);

    /// <summary>Copies a picture, because the screen it comes from may dispose it.</summary>
    public static Texture Copy(Picture picture)
    {
        var all = new SKRect(0, 0, picture.Size.X, picture.Size.Y);
        // Pictures of levels are never transparent, and opaque ones are drawn faster.
        var info = new SKImageInfo((int)all.Width, (int)all.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        using var paint = new SKPaint();
        return new Texture(PixelPool.Paint(info, canvas => picture.Draw(canvas, all, all, paint)));
    }

    /// <summary>Returns the section of the picture to draw, cropped to the proportions of the frame's inside.</summary>
    public SKRect GetVisiblePart(in PrintPlace place)
    {
        var (part, frame) = (place.Part, 2 * place.Frame);
        float ratio = (place.Size.X - frame) / (place.Size.Y - frame) * _picture.Height / _picture.Width;
        float width = Math.Min(part.Width, part.Height * ratio), height = width / ratio;
        return SKRect.Create(part.MidX - width / 2, part.MidY - height / 2, width, height);
    }

    /// <param name="unit">The number of screen pixels per canvas unit.</param>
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
        ImageRotator.Draw(canvas, straight, middle, matrix.SkewY / matrix.ScaleX);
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
        return PixelPool.Paint(new SKImageInfo(ImageRotator.RoundUpWidth(pixels.X), (int)MathF.Round(pixels.Y)), canvas =>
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
        _picture.Draw(canvas, PrintPlace.PartOf(new SKRect(0, 0, _picture.Width, _picture.Height), GetVisiblePart(place)), _window.Rect, _plain);
    }
}

/// <summary>The position and look of a flying picture at one point of its flight.</summary>
/// <param name="Middle">The centre on the screen, in pixels.</param>
/// <param name="Size">The size in canvas units.</param>
/// <param name="Part">The visible section of the picture, from (0, 0) to (1, 1).</param>
internal readonly record struct PrintPlace(Vector2 Middle, Vector2 Size, float Frame, float Radius, SKColor Color, SKRect Part)
{
    public static readonly SKRect Whole = new(0, 0, 1, 1);

    /// <summary>The width of the frame around a level's pictures.</summary>
    public static float LevelFrame => Measures.Of(7, phone: 5);

    /// <summary>Returns the place in the middle of the screen, with the look of a level's pictures.</summary>
    public static PrintPlace InMiddle(Vector2 size) =>
        new(App.Current.Screen.Size / 2, size, LevelFrame, Measures.Of(22, phone: 16), Tones.Of(Tone.Print), Whole);

    public static bool IsSquare(Vector2 size) => size.X < size.Y * 1.2f;

    /// <summary>Returns a section of a rectangle. The section is given as a fraction, from (0, 0) to (1, 1).</summary>
    public static SKRect PartOf(in SKRect all, in SKRect part) =>
        SKRect.Create(all.Left + part.Left * all.Width, all.Top + part.Top * all.Height, part.Width * all.Width, part.Height * all.Height);

    /// <param name="way">The progress of the position and colour, from 0 to 1.</param>
    /// <param name="settled">The progress of the size, frame and corners, from 0 to 1.</param>
    /// <param name="wide">The progress of the visible section, from 0 to 1.</param>
    public static PrintPlace Lerp(in PrintPlace a, in PrintPlace b, float way, float settled, float wide) => new(
        Vector2.Lerp(a.Middle, b.Middle, way), Vector2.Lerp(a.Size, b.Size, settled), float.Lerp(a.Frame, b.Frame, settled),
        float.Lerp(a.Radius, b.Radius, settled), a.Color.Mix(b.Color, way), Lerp(a.Part, b.Part, wide));

    private static SKRect Lerp(in SKRect a, in SKRect b, float way) =>
        new(float.Lerp(a.Left, b.Left, way), float.Lerp(a.Top, b.Top, way), float.Lerp(a.Right, b.Right, way), float.Lerp(a.Bottom, b.Bottom, way));
}
