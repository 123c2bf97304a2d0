using System.Numerics;
using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>Looks at a part of the world and draws it on the screen, or into a texture of its own.</summary>
public sealed class Camera : Component
{
    private float _size = 5;
    private SKColor _background = SKColors.Transparent;
    private uint _sees = Layers.All;

    /// <summary>Half the height of what the camera sees, in units of the world.</summary>
    public float Size
    {
        get => _size;
        set { _size = value; App.Current.Redraw(); }
    }

    public SKColor Background
    {
        get => _background;
        set { _background = value; App.Current.Redraw(); }
    }

    /// <summary>The layers that it draws.</summary>
    public uint Sees
    {
        get => _sees;
        set { _sees = value; App.Current.Redraw(); }
    }

    /// <summary>Cameras with higher numbers draw later, over the others.</summary>
    public int Turn { get; set; }

    /// <summary>Turns the world's coordinates into pixels of a picture of the size given, y upwards.</summary>
    public Matrix3x2 View(Vector2 pixels)
    {
        float scale = pixels.Y / (_size * 2);
        return Matrix3x2.CreateTranslation(-Node.Position) * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(pixels / 2);
    }
}
