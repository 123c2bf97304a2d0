namespace Twinsight.Engine;

/// <summary>Shows a picture in the world, or within an interface.</summary>
/// <remarks>
/// The picture sets the size and the pivot of its node. Sprites that are nearer (<see cref="Node.Z"/>) or have a higher
/// <see cref="Node.Order"/> are drawn later. By default pointers pass through a sprite.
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
            FitNodeToPicture();
            Changed();
        }
    }

    /// <summary>Effects that change how the picture is painted; null for none.</summary>
    public Material? Material
    {
        get => _material;
        set => Set(ref _material, value);
    }

    /// <summary>A mask anywhere in the tree that limits the visible part of the sprite; null for none.</summary>
    public Mask? OnlyInside
    {
        get => _onlyInside;
        set => Set(ref _onlyInside, value);
    }

    /// <summary>Whether the picture is drawn in nine parts, so that the node can have any size without stretching the corners.</summary>
    public bool Sliced
    {
        get => _sliced;
        set
        {
            if (_sliced == value) return;
            _sliced = value;
            FitNodeToPicture();
            Changed();
        }
    }

    protected internal override float Overhang => 0;

    protected internal override bool IsOpaque =>
        !_sliced && _material == null && GetShownColor().Alpha == 255 && _picture is Texture { IsReleased: false, Image.AlphaType: SKAlphaType.Opaque };

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_picture == null) return;
        var to = new SKRect(0, 0, size.X, size.Y);
        if (_sliced) _paint.DrawNineSlice(canvas, _picture, to, 1 / _picture.PixelsPerUnit, GetShownColor(), alpha, _material);
        else if (!DrawScaled(canvas, to, alpha))
            _paint.Draw(canvas, _picture, new SKRect(0, 0, _picture.Size.X, _picture.Size.Y), to, GetShownColor(), alpha, _material);
    }

    private bool DrawScaled(SKCanvas canvas, in SKRect to, float alpha) =>
        !Sampling.HasGraphicsCard && alpha >= 1 && IsOpaque && GetShownColor() == SKColors.White && _picture is Texture picture
        && (_pixels ??= new ScaledPixels()).Draw(canvas, picture.Image, to);

    protected override void OnCreate() => FitNodeToPicture();

    protected override void OnDisable()
    {
        _pixels?.Dispose();
        _pixels = null;
    }

    protected override void OnDestroy() => _paint.Dispose();

    private void FitNodeToPicture()
    {
        if (Node == null || _picture == null) return;
        Node.Pivot = _picture.Pivot;
        if (!_sliced) Node.Size = _picture.Size / _picture.PixelsPerUnit;
    }
}
