namespace Twinsight.Engine;

/// <summary>Shows a node's children only inside a circle, or only outside it.</summary>
public sealed class CircleMask : Mask
{
    private readonly SKRoundRect _circle = new();
    private Vector2 _middle;
    private float _reach;
    private bool _isHole;

    /// <summary>The circle's middle in the node's own coordinates, y upwards.</summary>
    public Vector2 Middle
    {
        get => _middle;
        set => Set(ref _middle, value);
    }

    /// <summary>The circle's radius in the node's units.</summary>
    public float CircleRadius
    {
        get => _reach;
        set => Set(ref _reach, value);
    }

    /// <summary>Whether the children show outside the circle instead of inside.</summary>
    public bool IsHole
    {
        get => _isHole;
        set => Set(ref _isHole, value);
    }

    protected internal override void Clip(SKCanvas canvas, Vector2 size)
    {
        var corner = Node.Rect;
        _circle.SetOval(SKRect.Create(_middle.X - corner.Left - _reach, corner.Top - _middle.Y - _reach, _reach * 2, _reach * 2));
        canvas.ClipRoundRect(_circle, _isHole ? SKClipOperation.Difference : SKClipOperation.Intersect, antialias: true);
    }

    public override bool Contains(Vector2 point) => Vector2.Distance(point, _middle) <= _reach != _isHole;

    protected override void OnDestroy()
    {
        _circle.Dispose();
        base.OnDestroy();
    }
}
