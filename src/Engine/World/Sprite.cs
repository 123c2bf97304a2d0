namespace Twinsight.Engine;

/// <summary>Shows a picture as a thing of the world, or among the elements of an interface.</summary>
/// <remarks>
/// The picture decides how large its node is and where its pivot lies. What is nearer (<see cref="Node.Z"/>) or has a
/// higher <see cref="Node.Order"/> is drawn later. Pointers pass through it unless it is told to catch them.
/// </remarks>
public sealed class Sprite : Graphic
{
    private readonly PicturePaint _paint = new();
    private Picture? _picture;
    private Material? _material;
    private Mask? _onlyInside;
    private bool _sliced;
    private ScaledPixels? _pixels;

    public Sprite() => CatchesInput = false;

    public Sprite(Picture? picture) : this() => _picture = picture;

    public Picture? Picture
    {
        get => _picture;
        set
        {
            if (_picture == value) return;
            _picture = value;
            Fit();
            Changed();
        }
    }

    /// <summary>Changes how the picture is painted; null for as it is.</summary>
    public Material? Material
    {
        get => _material;
        set => Set(ref _material, value);
    }

    /// <summary>Shows only what lies inside this mask, which may stand anywhere in the tree.</summary>
    public Mask? OnlyInside
    {
        get => _onlyInside;
        set => Set(ref _onlyInside, value);
    }

    /// <summary>On: the node's size is free, and the picture fills it in nine parts, of which the corners are never stretched.</summary>
    public bool Sliced
    {
        get => _sliced;
        set
        {
            if (_sliced == value) return;
            _sliced = value;
            Fit();
            Changed();
        }
    }

    protected internal override float Overhang => 0;

    protected internal override bool IsOpaque =>
        !_sliced && _material == null && Shown().Alpha == 255 && _picture is Texture { IsReleased: false, Image.AlphaType: SKAlphaType.Opaque };

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_picture == null) return;
        var to = new SKRect(0, 0, size.X, size.Y);
        if (_sliced) _paint.DrawNine(canvas, _picture, to, 1 / _picture.PixelsPerUnit, Shown(), alpha, _material);
        else if (!DrawScaled(canvas, to, alpha))
            _paint.Draw(canvas, _picture, new SKRect(0, 0, _picture.Size.X, _picture.Size.Y), to, Shown(), alpha, _material);
    }

    private bool DrawScaled(SKCanvas canvas, in SKRect to, float alpha) =>
        !Sampling.HasCard && alpha >= 1 && IsOpaque && Shown() == SKColors.White && _picture is Texture picture
        && (_pixels ??= new ScaledPixels()).Draw(canvas, picture.Image, to);

    protected override void OnCreate() => Fit();

    protected override void OnDisable()
    {
        _pixels?.Dispose();
        _pixels = null;
    }

    protected override void OnDestroy() => _paint.Dispose();

    private void Fit()
    {
        if (Node == null || _picture == null) return;
        Node.Pivot = _picture.Pivot;
        if (!_sliced) Node.Size = _picture.Size / _picture.PixelsPerUnit;
    }
}
