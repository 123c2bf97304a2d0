namespace Twinsight.Game;

/// <summary>Where a level's layers lie in the world: what has the lower number is drawn over the others.</summary>
public sealed record GeneratorSettings
{
    /// <summary>The canvas on which a layout places its pieces.</summary>
    public Vector2 Size { get; init; } = new(1600, 900);

    public float ZBackground { get; init; }

    public float ZMiddle { get; init; } = -0.1f;

    public float ZTop { get; init; } = -0.2f;

    /// <summary>Of marks and hints.</summary>
    public float ZOther { get; init; } = -0.5f;
}
