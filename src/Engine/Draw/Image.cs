namespace Twinsight.Engine;

/// <summary>Shows a picture in its rectangle; without a picture it shows nothing.</summary>
public sealed class Image : Graphic, ISized
{
    private readonly PicturePaint _paint = new();
    private SKPaint? _gradientPaint;
    private Gradient? _gradient;
    private Vector2 _gradientSize;
    private Picture? _picture;
    private Material? _material;
    private ImageShape _shape;
    private Edge _fillFrom = Edge.Left;
    private float _fill = 1, _fillStart, _borderScale = 1;
    private bool _clockwise = true;
    private PictureFit _fit;
    private SKPath? _slice;
    private (Vector2 Size, float Fill, float Start, bool Clockwise) _sliced;
    private PixelCache? _pixels;
    private SKPicture? _record;
    private (Vector2 Size, int Material, object? Pixels) _recorded;

    public Image() { }

    public Image(Picture? picture) => _picture = picture;

    public Picture? Picture
    {
        get => _picture;
        set
        {
            if (_picture == value) return;
            Set(ref _picture, value);
            if (Node != null) App.Current.Layout.Request(Node);
        }
    }

    /// <summary>Effects that change how the picture is painted; null for none.</summary>
    public Material? Material
    {
        get => _material;
        set => Set(ref _material, value);
    }

    /// <summary>A gradient over the rectangle that is multiplied with the picture; null for none.</summary>
    public Gradient? Gradient
    {
        get => _gradient;
        set
        {
            if (_gradient != value) _gradientSize = default;
            Set(ref _gradient, value);
        }
    }

    public ImageShape Shape
    {
        get => _shape;
        set => Set(ref _shape, value);
    }

    /// <summary>The visible part of a bar or ring, 0 to 1.</summary>
    public float Fill
    {
        get => _fill;
        set => Set(ref _fill, Math.Clamp(value, 0, 1));
    }

    /// <summary>The edge at which a bar starts.</summary>
    public Edge FillFrom
    {
        get => _fillFrom;
        set => Set(ref _fillFrom, value);
    }

    /// <summary>The angle at which a ring starts, in degrees clockwise from the top.</summary>
    public float FillStart
    {
        get => _fillStart;
        set => Set(ref _fillStart, value);
    }

    /// <summary>Whether a ring fills clockwise.</summary>
    public bool Clockwise
    {
        get => _clockwise;
        set => Set(ref _clockwise, value);
    }

    /// <summary>How the picture is fitted into a rectangle of other proportions.</summary>
    public PictureFit Fit
    {
        get => _fit;
        set => Set(ref _fit, value);
    }

    /// <summary>Units of the interface for each unit of the picture's border. Use values below 1 for pictures made for high resolutions.</summary>
    public float BorderScale
    {
        get => _borderScale;
        set => Set(ref _borderScale, value);
    }

    /// <summary>Sets the node's size to the picture's own size.</summary>
    public void ResizeToPicture()
    {
        if (_picture != null) Node.Size = _picture.Size;
    }

    /// <summary>Returns the picture's own size; for the shape <see cref="ImageShape.NineSlice"/> only the size of its borders.</summary>
    public Vector2 PreferredSize(float width)
    {
        if (_picture == null) return Vector2.Zero;
        var border = _picture.Border;
        return _shape == ImageShape.NineSlice ? new Vector2(border.X + border.Z, border.Y + border.W) * _borderScale : _picture.Size;
    }

    protected internal override float Overhang => _material is { MotionBlur: > 0 } ? float.PositiveInfinity : 0;

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_picture == null || size.X <= 0 || size.Y <= 0) return;
        // Without a graphics card, scaling or recolouring a picture is far slower than copying its finished pixels.
        bool isShown = canvas.Context == null && CanKeep(_picture)
            && (_pixels ??= new PixelCache()).Draw(canvas, size, 0, RecordOnce(_picture, size), isOpaque: false, alpha);
        if (!isShown) DrawColored(canvas, _picture, size, alpha);
    }

    protected internal override Action? Prepare(in SKMatrix place, Vector2 size)
    {
        if (_picture == null || size is not { X: > 0, Y: > 0 } || !CanKeep(_picture)) return null;
        if (_picture is Texture { IsPacked: true } packed) return packed.Unpack;
        return (_pixels ??= new PixelCache()).Prepare(place, size, 0, RecordOnce(_picture, size), isOpaque: false);
    }

    protected override void Changed()
    {
        ClearCache();
        base.Changed();
    }

    // Free the pixels, because many inactive screens may exist behind the visible one.
    protected override void OnDisable()
    {
        ClearCache();
        _pixels = null;
    }

    private bool CanKeep(Picture picture) => !Sampling.HasGraphicsCard && Overhang <= 0 && picture is (Texture { IsReleased: false } or VectorPicture);

    private SKPicture RecordOnce(Picture picture, Vector2 size)
    {
        var now = (size, _material?.Version ?? 0, (picture as Texture)?.Image);
        if (_record != null && now == _recorded) return _record;
        ClearCache();
        _recorded = now;
        using var recorder = new SKPictureRecorder();
        DrawColored(recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)), picture, size, 1);
        return _record = recorder.EndRecording();
    }

    private void ClearCache()
    {
        _pixels?.Dispose();
        _record?.Dispose();
        _record = null;
        _recorded = default;
    }

    protected override void OnDestroy()
    {
        ClearCache();
        _paint.Dispose();
        _gradientPaint?.Dispose();
        _slice?.Dispose();
    }

    private void DrawColored(SKCanvas canvas, Picture picture, Vector2 size, float alpha)
    {
        if (_gradient == null)
        {
            Draw(canvas, picture, size, alpha);
            return;
        }
        int bare = canvas.SaveLayer(new SKRect(-1, -1, size.X + 1, size.Y + 1), null);
        Draw(canvas, picture, size, alpha);
        canvas.DrawPaint(Multiply(_gradient, size));
        canvas.RestoreToCount(bare);
    }

    private void Draw(SKCanvas canvas, Picture picture, Vector2 size, float alpha)
    {
        var whole = _fit == PictureFit.Cover ? Fitted(picture.Size, size) : new SKRect(0, 0, picture.Size.X, picture.Size.Y);
        var to = _fit == PictureFit.Inside ? Fitted(size, picture.Size) : new SKRect(0, 0, size.X, size.Y);
        var tint = GetShownColor();
        switch (_shape)
        {
            case ImageShape.NineSlice when picture.Border != Vector4.Zero:
                _paint.DrawNineSlice(canvas, picture, to, _borderScale, tint, alpha, _material);
                break;
            case ImageShape.Bar when _fill < 1:
                if (_fill > 0) _paint.Draw(canvas, picture, Cut(whole), Cut(to), tint, alpha, _material);
                break;
            case ImageShape.Ring when _fill < 1:
                if (_fill <= 0) break;
                canvas.Save();
                canvas.ClipPath(Slice(size), antialias: true);
                _paint.Draw(canvas, picture, whole, to, tint, alpha, _material);
                canvas.Restore();
                break;
            default:
                _paint.Draw(canvas, picture, whole, to, tint, alpha, _material);
                break;
        }
    }

    /// <summary>Returns the largest centred rectangle within a size that has the given proportions.</summary>
    private static SKRect Fitted(Vector2 size, Vector2 proportions)
    {
        var fitted = proportions * Math.Min(size.X / proportions.X, size.Y / proportions.Y);
        var corner = (size - fitted) / 2;
        return SKRect.Create(corner.X, corner.Y, fitted.X, fitted.Y);
    }

    private SKPaint Multiply(Gradient gradient, Vector2 size)
    {
        _gradientPaint ??= new SKPaint { BlendMode = SKBlendMode.Modulate };
        if (size == _gradientSize) return _gradientPaint;
        _gradientSize = size;
        using var shader = gradient.CreateShader(new SKRect(0, 0, size.X, size.Y), SKColors.White, 1);
        _gradientPaint.Shader = shader;
        return _gradientPaint;
    }

    private SKRect Cut(SKRect rect)
    {
        float width = rect.Width * _fill, height = rect.Height * _fill;
        return _fillFrom switch
        {
            Edge.Left => rect with { Right = rect.Left + width },
            Edge.Right => rect with { Left = rect.Right - width },
            Edge.Top => rect with { Bottom = rect.Top + height },
            _ => rect with { Top = rect.Bottom - height },
        };
    }

    private SKPath Slice(Vector2 size)
    {
        var wanted = (size, _fill, _fillStart, _clockwise);
        if (_slice != null && wanted == _sliced) return _slice;
        _sliced = wanted;
        _slice?.Dispose();
        var middle = size / 2;
        float reach = size.Length();
        using var path = new SKPathBuilder();
        path.MoveTo(middle.X, middle.Y);
        path.ArcTo(SKRect.Create(middle.X - reach, middle.Y - reach, reach * 2, reach * 2), _fillStart - 90, _fill * (_clockwise ? 360 : -360), false);
        path.Close();
        return _slice = path.Detach();
    }
}
