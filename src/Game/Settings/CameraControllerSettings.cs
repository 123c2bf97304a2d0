namespace Twinsight.Game;

/// <summary>The camera position and zoom limits in a level.</summary>
public sealed record CameraControllerSettings
{
    /// <summary>The camera size that shows the whole picture, which is half the picture's height.</summary>
    public float MinZoom { get; init; } = 5;

    public float MaxZoomTablet { get; init; } = 2.5f;

    public float MaxZoomPhone { get; init; } = 5 / 3f;

    /// <summary>The centre of the picture.</summary>
    public Vector2 CameraStartPosition { get; init; } = new(-20, 0);

    /// <summary>The aspect ratio (width / height) of the picture and of the panels that show it.</summary>
    public float Aspect { get; init; } = 1.6f;

    /// <summary>Returns the smallest camera size, at the closest zoom.</summary>
    public float GetMinZoom() => Measures.Of(MaxZoomTablet, phone: MaxZoomPhone);

    /// <summary>Returns the largest camera size, which shows the whole picture.</summary>
    public float GetMaxZoom() => MinZoom;
}
