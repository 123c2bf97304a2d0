/*
 * Stores just a corner and a size and computes the edges from them on each read, so they can't
 * disagree.
 */
namespace Twinsight.Engine;

/// <summary>A rectangle with y upwards; <see cref="Min"/> is its lower left corner.</summary>
public readonly record struct Box(Vector2 Min, Vector2 Size)
{
    public Box(float left, float bottom, float width, float height) : this(new Vector2(left, bottom), new Vector2(width, height)) { }

    public Vector2 Max => Min + Size;
    public Vector2 Middle => Min + Size / 2;
    public float Left => Min.X;
    public float Bottom => Min.Y;
    public float Right => Min.X + Size.X;
    public float Top => Min.Y + Size.Y;
    public float Width => Size.X;
    public float Height => Size.Y;

    /// <summary>
    /// Points on the edges count as inside, so touching boxes share their border; a negative width
    /// or height contains nothing.
    /// </summary>
    public bool Contains(Vector2 p) => p.X >= Left && p.X <= Right && p.Y >= Bottom && p.Y <= Top;
}
