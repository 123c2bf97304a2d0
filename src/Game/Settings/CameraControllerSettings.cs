namespace Twinsight.Game;

/// <summary>How much of a level the cameras see, and how close a player may look.</summary>
public sealed record CameraControllerSettings
{
    /// <summary>Half the height of the whole picture.</summary>
    public float MinZoom { get; init; } = 5;

    public float MaxZoomTablet { get; init; } = 2.5f;

    public float MaxZoomPhone { get; init; } = 5 / 3f;

    /// <summary>The middle of the picture.</summary>
    public Vector2 CameraStartPosition { get; init; } = new(-20, 0);

    /// <summary>The picture's width by its height, and that of the panels that show it.</summary>
    public float Aspect { get; init; } = 1.6f;

    /// <summary>The smallest size that a camera may have.</summary>
    public float GetMinZoom() => Measures.Of(MaxZoomTablet, phone: MaxZoomPhone);

    /// <summary>The largest.</summary>
    public float GetMaxZoom() => MinZoom;
}
