namespace Twinsight.Engine;

/// <summary>Shows a node's children only inside the node's rectangle, optionally with round corners.</summary>
public class Mask : Component
{
    private readonly SKRoundRect _shape = new();
    private float _radius;

    public float Radius
    {
        get => _radius;
        set => Set(ref _radius, value);
    }

    /// <summary>Clips a canvas. (0, 0) is the node's upper left corner and y points down.</summary>
    protected internal virtual void Clip(SKCanvas canvas, Vector2 size)
    {
        var rect = new SKRect(0, 0, size.X, size.Y);
        if (_radius <= 0)
        {
            canvas.ClipRect(rect, antialias: true);
            return;
        }
        float radius = Math.Min(_radius, Math.Min(size.X, size.Y) / 2);
        _shape.SetRect(rect, radius, radius);
        canvas.ClipRoundRect(_shape, antialias: true);
    }

    /// <summary>The visible area in the node's own coordinates, without regard to round corners.</summary>
    public virtual Box Window => Node.Rect;

    /// <summary>Whether a point in the node's own coordinates is inside the mask.</summary>
    public virtual bool Contains(Vector2 point) => Window.Contains(point);

    /// <summary>Sets a field and requests a new picture if the value changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Node != null) App.Current.Redraw();
    }

    protected override void OnDestroy() => _shape.Dispose();
}
