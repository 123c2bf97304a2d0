namespace Twinsight.Engine;

/// <summary>Covers its rectangle with a colour or a picture, except for round holes.</summary>
public sealed class Spotlight : Graphic
{
    private const float BandHeight = 8;

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly PicturePaint _picturePaint = new();
    private readonly SKRoundRect _circle = new();
    private IReadOnlyList<Vector2> _holes = [];
    private float _holeSize = 0.25f;
    private Picture? _picture;
    private SKColor? _lowerColor;

    /// <summary>The picture to cover the rectangle with, stretched and tinted with the colour; null for the plain colour.</summary>
    public Picture? Picture
    {
        get => _picture;
        set => Set(ref _picture, value);
    }

    /// <summary>The colour at the lower edge, for a gradient from the main colour; null for a single colour.</summary>
    public SKColor? LowerColor
    {
        get => _lowerColor;
        set => Set(ref _lowerColor, value);
    }

    /// <summary>The centres of the holes, 0 to 1 across the rectangle from its lower left corner.</summary>
    public IReadOnlyList<Vector2> Holes
    {
        get => _holes;
        set => Set(ref _holes, value);
    }

    /// <summary>The width of a line on the edges of the holes; 0 for none.</summary>
    /// <remarks>The line hides edges that aren't antialiased. Without a graphics card, soft edges would take as long as the rest of the frame.</remarks>
    public float Rim { get; init; }

    /// <summary>The diameter of the holes, as a part of the rectangle's width.</summary>
    public float HoleSize
    {
        get => _holeSize;
        set => Set(ref _holeSize, value);
    }

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        bool isSoft = Rim == 0 || canvas.Context != null;
        float width = _holeSize * size.X - (isSoft ? 0 : Rim);
        canvas.Save();
        for (int i = 0; i < _holes.Count && width > 0; i++)
        {
            _circle.SetOval(SKRect.Create(_holes[i].X * size.X - width / 2, (1 - _holes[i].Y) * size.Y - width / 2, width, width));
            canvas.ClipRoundRect(_circle, SKClipOperation.Difference, isSoft);
        }
        if (_picture != null)
        {
            _picturePaint.Draw(
                canvas, _picture, new SKRect(0, 0, _picture.Size.X, _picture.Size.Y), new SKRect(0, 0, size.X, size.Y), GetShownColor(), alpha, null);
        }
        else if (_lowerColor is { } foot)
        {
            // Without a graphics card, plain bands are painted thirty times as fast as a gradient.
            _paint.IsAntialias = false;
            for (float y = 0; y < size.Y; y += BandHeight)
            {
                _paint.Color = Fade(Color.Mix(foot, y / size.Y).Multiply(Shade), alpha);
                canvas.DrawRect(0, y, size.X, Math.Min(BandHeight, size.Y - y), _paint);
            }
            _paint.IsAntialias = true;
        }
        else
        {
            _paint.Color = GetShownColor(alpha);
            canvas.DrawRect(0, 0, size.X, size.Y, _paint);
        }
        canvas.Restore();
    }

    protected override void OnDestroy()
    {
        _paint.Dispose();
        _picturePaint.Dispose();
        _circle.Dispose();
    }
}
