namespace Twinsight.Framework.UI.Elements;

/// <summary>The game's logo, animated: it can wink, and its two discs can move apart and open like windows, each with a picture behind it.</summary>
/// <remarks>The logo is drawn in the middle of its node. The node must be larger, because the discs move within it.</remarks>
public sealed class AnimatedLogo : Graphic
{
    private const double LidSeconds = 0.08, HeldSeconds = 0.06;

    // The original icon is drawn on a grid of 24 x 24 units.
    private const float Grid = 24, Radius = 6.9f, Aside = 4.3f, EyeAside = 0.6f, EyeRadius = 4.1f, PupilRadius = 2.35f;
    private const float WindowRadius = 178, ColorRing = 7, WhiteRing = 9;

    private static readonly SKColor Coral = new(0xFF, 0x6B, 0x4A), Teal = new(0x1D, 0xB3, 0xA2), Honey = new(0xFF, 0xC0, 0x43), Pupil = new(0x3B, 0x2A, 0x4A);

    /// <summary>The default direction of the eyes: slightly to the side.</summary>
    public static readonly Vector2 DefaultGaze = new(0.8f, 0);

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly SKRoundRect _shape = new(), _hole = new();
    private Vector2 _gaze = DefaultGaze;
    private float _size = 420, _above, _wink, _separation, _open, _squareness;

    public AnimatedLogo() => CatchesInput = false;

    /// <summary>The width of the logo.</summary>
    public float Size
    {
        get => _size;
        set => Set(ref _size, value);
    }

    /// <summary>The distance of the logo above the middle of its node.</summary>
    public float Above
    {
        get => _above;
        set => Set(ref _above, value);
    }

    /// <summary>The state of the winking eye: 0 for open, 1 for shut, 2 for shut and smiling.</summary>
    public float Wink
    {
        get => _wink;
        set => Set(ref _wink, value);
    }

    /// <summary>The offset of the pupils from the middle of the eyes, with y pointing down. The maximum length is 1.6.</summary>
    public Vector2 Gaze
    {
        get => _gaze;
        set => Set(ref _gaze, value);
    }

    /// <summary>The position of the discs: 0 for their positions in the logo, 1 for the centres of their <see cref="Places"/>.</summary>
    public float Separation
    {
        get => _separation;
        set => Set(ref _separation, value);
    }

    /// <summary>How far the discs are open, from 0 to 1. The pictures are visible through the opening.</summary>
    public float Opened
    {
        get => _open;
        set => Set(ref _open, value);
    }

    /// <summary>The shape of the openings: 0 for round, 1 for the rectangles in <see cref="Places"/>.</summary>
    public float Squareness
    {
        get => _squareness;
        set => Set(ref _squareness, value);
    }

    /// <summary>The pictures behind the two discs; null for none.</summary>
    public Texture?[] Pictures { get; } = new Texture?[2];

    /// <summary>The target areas of the two discs, measured from the node's upper left corner with y pointing down.</summary>
    public SKRect[] Places { get; } = new SKRect[2];

    /// <summary>Closes the eye, waits a moment, and then makes it smile.</summary>
    public Sequence WinkOnce() => new Sequence(this)
        .Append(Tween.Value(0, 1, LidSeconds, way => Wink = way, this))
        .Interval(HeldSeconds)
        .Append(Tween.Value(1, 2, LidSeconds, way => Wink = way, this));

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        for (int i = 0; i < 2; i++)
        {
            ComputeDisc(i, size);
            DrawShadow(canvas);
        }
        for (int i = 0; i < 2; i++)
        {
            ComputeDisc(i, size);
            _paint.Color = i == 0 ? Coral : Teal;
            canvas.DrawRoundRect(_shape, _paint);
        }
        if (_separation < 1) DrawCommon(canvas, size);
        for (int i = 0; i < 2; i++) DrawEye(canvas, size, i);
        for (int i = 0; i < 2 && _open > 0; i++) DrawWindow(canvas, size, i);
    }

    protected override void OnDestroy()
    {
        foreach (var picture in Pictures) picture?.Dispose();
        _paint.Dispose();
        _shape.Dispose();
        _hole.Dispose();
    }

    /// <summary>Draws the opening of a disc, with the picture behind it and the fading pupil over it.</summary>
    private void DrawWindow(SKCanvas canvas, Vector2 size, int index)
    {
        ComputeDisc(index, size);
        if (Pictures[index] is { } picture)
        {
            var place = Places[index];
            float frame = Measures.Of(7, phone: 5), scale = (place.Width - 2 * frame) / picture.Width;
            // Filling a shape with the picture takes a third of the time of clipping the picture to the shape.
            using var shader = picture.Image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear),
                SKMatrix.CreateScaleTranslation(scale, scale, place.Left + frame, place.Top + frame));
            (_paint.Shader, _paint.Color) = (shader, SKColors.White);
            canvas.DrawRoundRect(_hole, _paint);
            _paint.Shader = null;
        }
        if (_open >= 1) return;
        _paint.Color = Pupil.WithAlpha((byte)(255 * (1 - _open)));
        canvas.DrawRoundRect(_hole, _paint);
    }

    /// <summary>Computes the outline of a disc and its opening. Returns the centre and radius of the disc.</summary>
    private (Vector2 Middle, float Radius) ComputeDisc(int index, Vector2 size)
    {
        float unit = _size / Grid, side = index * 2 - 1;
        var place = Places[index];
        var middle = Vector2.Lerp(new Vector2(size.X / 2 + side * Aside * unit, size.Y / 2 - _above), new Vector2(place.MidX, place.MidY), _separation);
        // On phones, the two places are one above the other.
        float between = Vector2.Distance(new(Places[0].MidX, Places[0].MidY), new(Places[1].MidX, Places[1].MidY));
        float most = Math.Min(WindowRadius, between / 2 - 6);
        float radius = float.Lerp(Radius * unit, most, _separation);
        var half = Vector2.Lerp(new Vector2(radius), new Vector2(place.Width, place.Height) / 2, _squareness);
        float corner = float.Lerp(radius, Measures.Of(22, phone: 16), _squareness);
        _shape.SetRect(Around(middle, half), corner, corner);
        float rim = float.Lerp(ColorRing + WhiteRing, Measures.Of(7, phone: 5), _squareness), part = float.Lerp(PupilRadius / Radius, 1, _open);
        var inside = (half - new Vector2(rim)) * part * (1 - GetShutAmount(index));
        float inner = Math.Min(Math.Min(inside.X, inside.Y), float.Lerp(inside.X, Measures.Of(15, phone: 11), _squareness));
        // The pupil is off-centre at first, and moves to the centre while the disc opens.
        var pupil = (new Vector2(side * EyeAside, 0) + _gaze) * radius / Radius * (1 - _open);
        _hole.SetRect(Around(middle + pupil, inside), inner, inner);
        return (middle, radius);
    }

    /// <summary>Returns how far an eye is shut. A shut eye opens together with the disc.</summary>
    private float GetShutAmount(int index) => index == 0 ? 0 : Math.Min(_wink, 1) * (1 - Math.Min(1, _open * 3));

    /// <summary>Draws the area where the discs overlap.</summary>
    private void DrawCommon(SKCanvas canvas, Vector2 size)
    {
        canvas.Save();
        ComputeDisc(0, size);
        canvas.ClipRoundRect(_shape, antialias: true);
        ComputeDisc(1, size);
        _paint.Color = Honey;
        canvas.DrawRoundRect(_shape, _paint);
        canvas.Restore();
    }

    private void DrawEye(SKCanvas canvas, Vector2 size, int index)
    {
        var (middle, radius) = ComputeDisc(index, size);
        float unit = radius / Radius, side = index * 2 - 1, shut = GetShutAmount(index);
        middle.X += side * EyeAside * unit * (1 - _open);
        _paint.Color = SKColors.White;
        if (_open > 0)
        {
            // The white of the eye becomes the frame of the opening.
            float rim = ColorRing * (1 - _squareness);
            var outline = _shape.Rect;
            float full = outline.Width / 2 - rim, high = outline.Height / 2 - rim, white = EyeRadius * unit;
            var half = Vector2.Lerp(new Vector2(white, white * (1 - shut)), new Vector2(full, high), _open);
            float corner = Math.Min(half.Y, float.Lerp(half.X, Measures.Of(22, phone: 16), _squareness));
            canvas.DrawRoundRect(Around(middle, half), corner, corner, _paint);
            return;
        }
        if (shut >= 1)
        {
            DrawLid(canvas, middle, unit, _wink - 1);
            return;
        }
        canvas.Save();
        canvas.Translate(middle.X, middle.Y + 0.6f * unit * shut);
        canvas.Scale(unit, unit * (1 - 0.85f * shut));
        canvas.DrawCircle(0, 0, EyeRadius, _paint);
        _paint.Color = Pupil;
        canvas.DrawCircle(_gaze.X, _gaze.Y, PupilRadius, _paint);
        _paint.Color = SKColors.White;
        canvas.DrawCircle(_gaze.X + 0.85f, _gaze.Y - 0.95f, 0.8f, _paint);
        canvas.Restore();
    }

    private void DrawLid(SKCanvas canvas, Vector2 middle, float unit, float smile)
    {
        canvas.Save();
        canvas.Translate(middle.X, middle.Y);
        canvas.Scale(unit);
        using var path = new SKPathBuilder();
        float end = float.Lerp(0.6f, 1.2f, smile), bow = float.Lerp(0.6f, -1.5f, smile);
        path.MoveTo(-3.2f, end);
        path.CubicTo(-2, bow, 2, bow, 3.2f, end);
        using var lid = path.Detach();
        (_paint.IsStroke, _paint.StrokeWidth, _paint.StrokeCap) = (true, 1.75f, SKStrokeCap.Round);
        canvas.DrawPath(lid, _paint);
        _paint.IsStroke = false;
        canvas.Restore();
    }

    /// <summary>Draws a soft shadow from plain shapes. A real blur takes ten times as long if the shape changes in every frame.</summary>
    private void DrawShadow(SKCanvas canvas)
    {
        // Each layer is so faint that no steps are visible.
        _paint.Color = Tones.ShadowMiddle.WithAlpha(4);
        var rect = _shape.Rect;
        float corner = _shape.Radii[0].X;
        for (float wider = -12; wider <= 20; wider += 1.8f)
        {
            float round = Math.Max(0, corner + wider);
            canvas.DrawRoundRect(new SKRect(rect.Left - wider, rect.Top - wider + 14, rect.Right + wider, rect.Bottom + wider + 14), round, round, _paint);
        }
    }

    private static SKRect Around(Vector2 middle, Vector2 half) => new(middle.X - half.X, middle.Y - half.Y, middle.X + half.X, middle.Y + half.Y);
}
