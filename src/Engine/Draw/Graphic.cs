using System.Numerics;
using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>A component that draws something in its node's rectangle; a node has at most one.</summary>
public abstract class Graphic : Component
{
    private SKColor _color = SKColors.White;
    private SKColorF _tint = new(1, 1, 1);

    /// <summary>The colour, or the tint of something that has colours of its own.</summary>
    public SKColor Color
    {
        get => _color;
        set => Set(ref _color, value);
    }

    /// <summary>Multiplied with every colour while a control is hovered, pressed or disabled; above 1 it brightens.</summary>
    public SKColorF Tint
    {
        get => _tint;
        set => Set(ref _tint, value);
    }

    /// <summary>Whether pointers hit it instead of what lies behind.</summary>
    public bool CatchesInput { get; set; } = true;

    /// <summary>Draws into a canvas whose (0, 0) is the node's upper left corner and whose y goes down.</summary>
    /// <param name="alpha">What the groups above leave of this graphic, 0 to 1.</param>
    protected internal abstract void Draw(SKCanvas canvas, Vector2 size, float alpha);

    /// <summary>Whether a point in the node's own coordinates (pivot at (0, 0), y upwards) hits the graphic.</summary>
    public virtual bool Hits(Vector2 point) => Node.Rect.Contains(point);

    /// <summary>Sets a field and asks for a new picture if it changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    protected void Changed()
    {
        if (Node != null) App.Current.Redraw();
    }

    /// <summary>The colour to draw with: every colour of a graphic goes through here.</summary>
    protected SKColor Fade(SKColor color, float alpha)
    {
        return new SKColor(Scale(color.Red, _tint.Red), Scale(color.Green, _tint.Green), Scale(color.Blue, _tint.Blue), Scale(color.Alpha, _tint.Alpha * alpha));

        static byte Scale(byte value, float by) => (byte)Math.Min(255, value * by + 0.5f);
    }
}
