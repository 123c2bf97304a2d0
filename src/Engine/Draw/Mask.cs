namespace Twinsight.Engine;

/// <summary>Lets only the part of a node's children show that is inside its rectangle, with round corners if wanted.</summary>
public class Mask : Component
{
    private readonly SKRoundRect _shape = new();
    private float _radius;

    public float Radius
    {
        get => _radius;
        set => Set(ref _radius, value);
    }

    /// <summary>Clips a canvas whose (0, 0) is the node's upper left corner and whose y goes down.</summary>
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

    /// <summary>What it lets show, in the node's own coordinates; its corners may be missing.</summary>
    public virtual Box Window => Node.Rect;

    /// <summary>Whether a point in the node's own coordinates is inside.</summary>
    public virtual bool Contains(Vector2 point) => Window.Contains(point);

    /// <summary>Sets a field and asks for a new picture if it changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Node != null) App.Current.Redraw();
    }

    protected override void OnDestroy() => _shape.Dispose();
}
