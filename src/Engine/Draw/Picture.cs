namespace Twinsight.Engine;

/// <summary>The base class of things that can be drawn at any size, such as textures, vector pictures and camera pictures.</summary>
public abstract class Picture
{
    /// <summary>The picture's own size in units of the interface.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>The point of the picture that is placed on a sprite's node, 0 to 1 from the lower left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>The number of the picture's units for each unit of the world.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>The borders that aren't stretched when the picture is drawn in nine parts: left, top, right, bottom.</summary>
    public Vector4 Border { get; init; }

    /// <summary>Draws the part <paramref name="from"/> (in the picture's units, y downwards) into the rectangle <paramref name="to"/>.</summary>
    public abstract void Draw(SKCanvas canvas, SKRect from, SKRect to, SKPaint paint);
}
