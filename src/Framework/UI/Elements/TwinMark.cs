namespace Twinsight.Framework.UI.Elements;

/// <summary>The game's mark, alive: one of its eyes can wink, and its two discs can part and become windows with a picture behind each.</summary>
/// <remarks>It stands in the middle of its node, which is larger: the discs go where they want.</remarks>
public sealed class TwinMark : Graphic
{
    private const double LidSeconds = 0.08, HeldSeconds = 0.06;

    // The icon is drawn on a grid of 24.
    private const float Grid = 24, Radius = 6.9f, Aside = 4.3f, EyeAside = 0.6f, EyeRadius = 4.1f, PupilRadius = 2.35f;
    private const float WindowRadius = 178, ColorRing = 7, WhiteRing = 9;

    private static readonly SKColor Coral = new(0xFF, 0x6B, 0x4A), Teal = new(0x1D, 0xB3, 0xA2), Honey = new(0xFF, 0xC0, 0x43), Pupil = new(0x3B, 0x2A, 0x4A);

    /// <summary>Where the eyes look as a rule: a little aside.</summary>
    public static readonly Vector2 Aslant = new(0.8f, 0);

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly SKRoundRect _shape = new(), _hole = new();
    private Vector2 _gaze = Aslant;
    private float _size = 420, _above, _wink, _apart, _open, _square;

    public TwinMark() => CatchesInput = false;

    /// <summary>How wide the mark is.</summary>
    public float Size
    {
        get => _size;
        set => Set(ref _size, value);
    }

    /// <summary>How far it stands above the middle of its node.</summary>
    public float Above
    {
        get => _above;
        set => Set(ref _above, value);
    }

    /// <summary>0 with both eyes open, 1 with one shut, 2 when that smiles.</summary>
    public float Wink
    {
        get => _wink;
        set => Set(ref _wink, value);
    }

    /// <summary>From the middle of each eye to its pupil, y going down; 1.6 is as far as it can go.</summary>
    public Vector2 Gaze
    {
        get => _gaze;
        set => Set(ref _gaze, value);
    }

    /// <summary>0 for the mark as it is, 1 when each disc is in the middle of its place.</summary>
    public float Apart
    {
        get => _apart;
        set => Set(ref _apart, value);
    }

    /// <summary>How far the discs are open, from 0 to 1: what lies behind is seen through them.</summary>
    public float Opened
    {
        get => _open;
        set => Set(ref _open, value);
    }

    /// <summary>0 for round windows, 1 for windows that have the form of their places.</summary>
    public float Square
    {
        get => _square;
        set => Set(ref _square, value);
    }

    /// <summary>What is seen through the open discs, in the frames of their places; null for nothing.</summary>
    public Texture?[] Pictures { get; } = new Texture?[2];

    /// <summary>Where the discs go: from the node's upper left corner, y going down.</summary>
    public SKRect[] Places { get; } = new SKRect[2];

    /// <summary>Shuts the eye, holds it for a moment, and lets it smile.</summary>
    public Sequence WinkOnce() => new Sequence(this)
        .Append(Tween.Value(0, 1, LidSeconds, way => Wink = way, this))
        .Interval(HeldSeconds)
        .Append(Tween.Value(1, 2, LidSeconds, way => Wink = way, this));

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        for (int i = 0; i < 2; i++)
        {
            Form(i, size);
            DrawShadow(canvas);
        }
        for (int i = 0; i < 2; i++)
        {
            Form(i, size);
            _paint.Color = i == 0 ? Coral : Teal;
            canvas.DrawRoundRect(_shape, _paint);
        }
        if (_apart < 1) DrawCommon(canvas, size);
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

    /// <summary>The pupil gives way to the picture.</summary>
    private void DrawWindow(SKCanvas canvas, Vector2 size, int index)
    {
        Form(index, size);
        if (Pictures[index] is { } picture)
        {
            var place = Places[index];
            float frame = Measures.Of(7, phone: 5), scale = (place.Width - 2 * frame) / picture.Width;
            // Filled with the picture, a shape takes a third of the time in which the picture would be cut to it.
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

    /// <summary>Finds a disc's outline, and the hole in it.</summary>
    private (Vector2 Middle, float Radius) Form(int index, Vector2 size)
    {
        float unit = _size / Grid, side = index * 2 - 1;
        var place = Places[index];
        var middle = Vector2.Lerp(new Vector2(size.X / 2 + side * Aside * unit, size.Y / 2 - _above), new Vector2(place.MidX, place.MidY), _apart);
        // On phones the places lie one above the other.
        float between = Vector2.Distance(new(Places[0].MidX, Places[0].MidY), new(Places[1].MidX, Places[1].MidY));
        float most = Math.Min(WindowRadius, between / 2 - 6);
        float radius = float.Lerp(Radius * unit, most, _apart);
        var half = Vector2.Lerp(new Vector2(radius), new Vector2(place.Width, place.Height) / 2, _square);
        float corner = float.Lerp(radius, Measures.Of(22, phone: 16), _square);
        _shape.SetRect(Around(middle, half), corner, corner);
        float rim = float.Lerp(ColorRing + WhiteRing, Measures.Of(7, phone: 5), _square), part = float.Lerp(PupilRadius / Radius, 1, _open);
        var inside = (half - new Vector2(rim)) * part * (1 - Shut(index));
        float inner = Math.Min(Math.Min(inside.X, inside.Y), float.Lerp(inside.X, Measures.Of(15, phone: 11), _square));
        // The pupil looks somewhere, until it is the whole window.
        var pupil = (new Vector2(side * EyeAside, 0) + _gaze) * radius / Radius * (1 - _open);
        _hole.SetRect(Around(middle + pupil, inside), inner, inner);
        return (middle, radius);
    }

    /// <summary>How far an eye is shut; it opens as a window does.</summary>
    private float Shut(int index) => index == 0 ? 0 : Math.Min(_wink, 1) * (1 - Math.Min(1, _open * 3));

    /// <summary>Where the discs lie over each other.</summary>
    private void DrawCommon(SKCanvas canvas, Vector2 size)
    {
        canvas.Save();
        Form(0, size);
        canvas.ClipRoundRect(_shape, antialias: true);
        Form(1, size);
        _paint.Color = Honey;
        canvas.DrawRoundRect(_shape, _paint);
        canvas.Restore();
    }

    private void DrawEye(SKCanvas canvas, Vector2 size, int index)
    {
        var (middle, radius) = Form(index, size);
        float unit = radius / Radius, side = index * 2 - 1, shut = Shut(index);
        middle.X += side * EyeAside * unit * (1 - _open);
        _paint.Color = SKColors.White;
        if (_open > 0)
        {
            // The white of the eye becomes the frame.
            float rim = ColorRing * (1 - _square);
            var outline = _shape.Rect;
            float full = outline.Width / 2 - rim, high = outline.Height / 2 - rim, white = EyeRadius * unit;
            var half = Vector2.Lerp(new Vector2(white, white * (1 - shut)), new Vector2(full, high), _open);
            float corner = Math.Min(half.Y, float.Lerp(half.X, Measures.Of(22, phone: 16), _square));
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

    /// <summary>Soft enough, and made of plain shapes: a blur of a shape that changes in every frame takes ten times as long.</summary>
    private void DrawShadow(SKCanvas canvas)
    {
        // In steps so small that nobody sees them.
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
