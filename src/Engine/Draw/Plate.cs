namespace Twinsight.Engine;

/// <summary>A rounded rectangle with shadows, a lower edge (lip) and lines along its border.</summary>
public sealed class Plate : Drawing
{
    /// <summary>A radius that makes the ends fully round at any size.</summary>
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

    /// <summary>The gradient that fills the plate, tinted with its colour; null for the plain colour.</summary>
    public Gradient? Fill
    {
        get => _fill;
        set => Set(ref _fill, value);
    }

    /// <summary>The plate's visible lower edge: the same shape in another colour, moved down by the line's width.</summary>
    public Line Lip
    {
        get => _lip;
        set => Set(ref _lip, value);
    }

    /// <summary>A highlight along the upper edge, inside the shape.</summary>
    public Line TopLine
    {
        get => _topLine;
        set => Set(ref _topLine, value);
    }

    /// <summary>A line along the whole border, inside the shape.</summary>
    public Line Edge
    {
        get => _edge;
        set => Set(ref _edge, value);
    }

    /// <summary>The shadows, lowest first.</summary>
    public IReadOnlyList<Shadow> Shadows
    {
        get => _shadows;
        set => Set(ref _shadows, value);
    }

    /// <summary>The brightness of the plate with its lip and its edge; 1.06 is 6 % brighter.</summary>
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
            // A loop by index, because this runs in every frame and foreach over an interface allocates memory.
            for (int i = 0; i < _shadows.Count; i++)
                most = Math.Max(most, Math.Max(Math.Abs(_shadows[i].X), Math.Abs(_shadows[i].Y)) + _shadows[i].Blur * 1.5f + _shadows[i].Spread);
            return most + 1;
        }
    }

    // A plain rectangle is painted as fast as kept pixels are copied.
    protected override bool ShouldCachePixels => _radius > 0 || _shadows.Count > 0;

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
            paint.Color = _lip.Color.Multiply(Shade).ScaleBrightness(_light);
            canvas.DrawRoundRect(Moved(body, 0, _lip.Width), radius, radius, paint);
        }
        using (var gradient = _fill?.CreateShader(body, GetShownColor().WithAlpha(255), _light))
        {
            paint.Shader = gradient;
            paint.Color = GetShownColor().ScaleBrightness(_light);
            canvas.DrawRoundRect(body, radius, radius, paint);
            paint.Shader = null;
        }
        if (_topLine.Width > 0)
        {
            // Draw the part of the shape that isn't covered by the same shape moved down. A path of that form would take twice as long.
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
            paint.Color = _edge.Color.Multiply(Shade).ScaleBrightness(_light);
            canvas.DrawRoundRect(SKRect.Inflate(body, -half, -half), Math.Max(0, radius - half), Math.Max(0, radius - half), paint);
        }
    }

    private static SKRect Moved(SKRect rect, float x, float y)
    {
        rect.Offset(x, y);
        return rect;
    }
}
