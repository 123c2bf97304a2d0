using System.Numerics;
using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>Lets only the part of a node's children show that is inside its rectangle, with round corners if wanted.</summary>
public class Mask : Component
{
    private readonly SKRoundRect _round = new();
    private float _radius;

    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            if (Node != null) App.Current.Redraw();
        }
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
        _round.SetRect(rect, _radius, _radius);
        canvas.ClipRoundRect(_round, antialias: true);
    }

    /// <summary>Whether a point in the node's own coordinates is inside.</summary>
    public virtual bool Contains(Vector2 point) => Node.Rect.Contains(point);
}
