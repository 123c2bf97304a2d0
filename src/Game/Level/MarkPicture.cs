namespace Twinsight.Game;

/// <summary>The drawings of the marks on a level's pictures, in pixels of a picture 1600 wide.</summary>
internal sealed class MarkPicture : VectorPicture
{
    private const float Icon = 24; // the size of the grid on which icons are drawn
    private static readonly SKColor OutlineColor = Tones.DarkInk.WithAlpha(71);

    private readonly SKPicture _drawn;

    private MarkPicture(float width, Action<SKCanvas, SKPaint> draw) : base(new Vector2(width))
    {
        using var recorder = new SKPictureRecorder();
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeJoin = SKStrokeJoin.Round };
        var canvas = recorder.BeginRecording(new SKRect(0, 0, width, width));
        canvas.Translate(width / 2, width / 2);
        draw(canvas, paint);
        _drawn = recorder.EndRecording();
    }

    /// <summary>Returns a ring in three colours, which is visible on any picture.</summary>
    public static MarkPicture Found(float pixelsPerUnit) => Ring(70, pixelsPerUnit, (24, OutlineColor), (18, SKColors.White), (9, Tones.Coral));

    /// <summary>Returns the white ring that flashes after a win.</summary>
    public static MarkPicture Won(float pixelsPerUnit) => Ring(70, pixelsPerUnit, (18, SKColors.White));

    /// <summary>Returns one of the white rings of a hint.</summary>
    public static MarkPicture Hint(float radius) => Ring(radius, 100, (16, OutlineColor), (10, SKColors.White));

    public static MarkPicture Miss() => new(100, (canvas, paint) =>
    {
        const float size = 80, outline = 10;
        var cross = Icons.Get("close");
        paint.StrokeWidth = 2 * outline * Icon / size;
        Draw();
        // Icons are white, so a filter gives them their colour.
        using var rose = SKColorFilter.CreateBlendMode(Tones.Rose, SKBlendMode.Modulate);
        (paint.IsStroke, paint.ColorFilter) = (false, rose);
        Draw();
        void Draw() => cross?.Draw(canvas, new SKRect(0, 0, Icon, Icon), new SKRect(-size / 2, -size / 2, size / 2, size / 2), paint);
    });

    /// <summary>Returns the disc that flashes around a miss.</summary>
    public static MarkPicture Halo() => new(90, (canvas, paint) =>
    {
        (paint.IsStroke, paint.Color) = (false, Tones.Rose);
        canvas.DrawCircle(0, 0, 44, paint);
    });

    protected override void Play(SKCanvas canvas, SKPaint paint)
    {
        // Drawing with a paint costs an extra layer, so a paint that would change nothing is left out.
        bool isPlain = paint.Color.Alpha == 255 && paint.ColorFilter == null;
        canvas.DrawPicture(_drawn, isPlain ? null : paint);
    }

    private static MarkPicture Ring(float radius, float pixelsPerUnit, params (float Width, SKColor Color)[] lines) =>
        new(2 * radius + lines[0].Width + 2, (canvas, paint) =>
        {
            foreach (var (width, color) in lines)
            {
                (paint.StrokeWidth, paint.Color) = (width, color);
                canvas.DrawCircle(0, 0, radius, paint);
            }
        }) { PixelsPerUnit = pixelsPerUnit };
}
