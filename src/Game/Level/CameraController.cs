namespace Twinsight.Game;

/// <summary>How far the cameras see, and how close a player may look.</summary>
public sealed record CameraControllerSettings
{
    /// <summary>Half the height of the whole picture in the world.</summary>
    public float MinZoom { get; init; } = 5;

    public float MaxZoomTablet { get; init; } = 2.5f;

    public float MaxZoomPhone { get; init; } = 5 / 3f;

    public Vector2 CameraStartPosition { get; init; } = new(-20, 0);

    /// <summary>The smallest size that a camera may have.</summary>
    public float GetMinZoom() => Measures.Of(MaxZoomTablet, phone: MaxZoomPhone);

    public float GetMaxZoom() => MinZoom;
}

/// <summary>The two cameras that look at a level. They always look at the same place.</summary>
/// <remarks>View positions go from (0, 0) to (1, 1), from the lower left of what a camera sees.</remarks>
public sealed class CameraController(CameraControllerSettings settings)
{
    /// <summary>0 for picture A's camera.</summary>
    public Camera GetCameraByIndex(int index) => throw new NotImplementedException();

    public void SetActiveCameras(bool state) => throw new NotImplementedException();

    /// <summary>What a tap reaches: differences of picture A, then those of picture B.</summary>
    public List<Node> OnClick(Vector2 viewPos) => throw new NotImplementedException();

    public Vector2 ViewPointToWorld(Vector2 viewPos) => throw new NotImplementedException();

    public Vector2 WorldToViewPosition(Vector2 position, GameCamera camera) => throw new NotImplementedException();

    /// <summary>Shows the whole picture again.</summary>
    public void ZoomOut(Action? onComplete, float time) => throw new NotImplementedException();

    /// <summary>Glides to a place, as far as the picture's edges allow.</summary>
    public void MoveToPosition(Vector2 pos, float time) => throw new NotImplementedException();
}

public enum GameCamera { CameraA, CameraB }
