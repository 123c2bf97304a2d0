namespace Twinsight.Engine;

/// <summary>A rounded rectangle with what makes it look like a thing: shadows, a lip that it stands on, lines inside its edge.</summary>
public sealed class Plate : Drawing
{
    /// <summary>A radius that makes the ends round, whatever the size.</summary>
    public const float Pill = float.PositiveInfinity;

    private float _radius, _light = 1;
    private Gradient? _fill;
    private Line _lip, _topLine, _edge;
    private IReadOnlyList<Shadow> _shadows = [];

    public float Radius
    {
        get => _radius;
        set => Set(ref _radius, value);
    }

    /// <summary>What it is filled with; null for the plain colour. With a gradient the colour is its tint.</summary>
    public Gradient? Fill
    {
        get => _fill;
        set => Set(ref _fill, value);
    }

    /// <summary>The same shape once more, underneath and so much lower.</summary>
    public Line Lip
    {
        get => _lip;
        set => Set(ref _lip, value);
    }

    /// <summary>Light that falls on the upper edge, inside the shape.</summary>
    public Line TopLine
    {
        get => _topLine;
        set => Set(ref _topLine, value);
    }

    /// <summary>A line all around, inside the shape.</summary>
    public Line Edge
    {
        get => _edge;
        set => Set(ref _edge, value);
    }

    /// <summary>From the lowest to the uppermost.</summary>
    public IReadOnlyList<Shadow> Shadows
    {
        get => _shadows;
        set => Set(ref _shadows, value);
    }

    /// <summary>1.06 makes everything but the shadows 6 % brighter.</summary>
    public float Light
    {
        get => _light;
        set => Set(ref _light, value);
    }

    protected internal override float Overhang
    {
        get
        {
            float most = _lip.Width;
            // By index: this is asked in every frame, and walking a list of unknown kind would allocate.
            for (int i = 0; i < _shadows.Count; i++)
                most = Math.Max(most, Math.Max(Math.Abs(_shadows[i].X), Math.Abs(_shadows[i].Y)) + _shadows[i].Blur * 1.5f + _shadows[i].Spread);
            return most + 1;
        }
    }

    // A plain rectangle is filled as quickly as pixels are copied.
    protected override bool KeepsPixels => _radius > 0 || _shadows.Count > 0;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        var body = new SKRect(0, 0, size.X, size.Y);
        float radius = Math.Min(_radius, Math.Min(size.X, size.Y) / 2);
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var shadow in _shadows)
        {
            using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.Blur / 2);
            paint.MaskFilter = soft;
            paint.Color = shadow.Color;
            float round = radius + shadow.Spread;
            canvas.DrawRoundRect(SKRect.Inflate(Moved(body, shadow.X, shadow.Y), shadow.Spread, shadow.Spread), round, round, paint);
        }
        paint.MaskFilter = null;
        if (_lip.Width > 0)
        {
            paint.Color = _lip.Color.Times(Shade).Lit(_light);
            canvas.DrawRoundRect(Moved(body, 0, _lip.Width), radius, radius, paint);
        }
        using (var gradient = _fill?.Over(body, Shown().WithAlpha(255), _light))
        {
            paint.Shader = gradient;
            paint.Color = Shown().Lit(_light);
            canvas.DrawRoundRect(body, radius, radius, paint);
            paint.Shader = null;
        }
        if (_topLine.Width > 0)
        {
            // What the same shape, so much lower, leaves of this one. A path of that form would take twice as long to draw.
            using var lower = new SKRoundRect(Moved(body, 0, _topLine.Width), radius);
            canvas.Save();
            canvas.ClipRect(new SKRect(0, 0, size.X, radius + _topLine.Width));
            canvas.ClipRoundRect(lower, SKClipOperation.Difference, antialias: true);
            paint.Color = _topLine.Color;
            canvas.DrawRoundRect(body, radius, radius, paint);
            canvas.Restore();
        }
        if (_edge.Width > 0)
        {
            float half = _edge.Width / 2;
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = _edge.Width;
            paint.Color = _edge.Color.Times(Shade).Lit(_light);
            canvas.DrawRoundRect(SKRect.Inflate(body, -half, -half), Math.Max(0, radius - half), Math.Max(0, radius - half), paint);
        }
    }

    private static SKRect Moved(SKRect rect, float x, float y)
    {
        rect.Offset(x, y);
        return rect;
    }
}
