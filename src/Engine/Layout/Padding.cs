namespace Twinsight.Engine;

/// <summary>The space left free along the four edges of a rectangle.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }

    public Padding(float across, float up) : this(across, up, across, up) { }

    /// <summary>Both edges of one direction together: 0 is across, 1 is up.</summary>
    internal float Along(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    /// <summary>The edge where a direction begins: left, or top.</summary>
    internal float Before(int axis) => axis == 0 ? Left : Top;
}
