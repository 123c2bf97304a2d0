namespace Twinsight.Engine;

/// <summary>The empty space along the four edges of a rectangle.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }

    public Padding(float across, float up) : this(across, up, across, up) { }

    /// <summary>Returns the sum of both edges in one direction: 0 is horizontal, 1 is vertical.</summary>
    internal float GetTotal(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    /// <summary>Returns the left edge (0) or the top edge (1).</summary>
    internal float GetStart(int axis) => axis == 0 ? Left : Top;
}
