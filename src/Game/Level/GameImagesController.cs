namespace Twinsight.Game;

/// <summary>The two prints in which a level's pictures are seen, dragged, enlarged and tapped.</summary>
public sealed class GameImagesController : Component
{
    /// <summary>The prints of pictures A and B. Whoever puts them on a screen gives their nodes places and sizes, with 16 to 10 inside the frame.</summary>
    public IReadOnlyList<Print> Prints => throw new NotImplementedException();

    public bool IsInit => throw new NotImplementedException();

    public static GameImagesController Put(Node parent) => throw new NotImplementedException();

    /// <param name="onImageClick">Hears of taps: where in the picture, and where on the screen.</param>
    /// <param name="onImageZoom">Hears how much the picture is enlarged, 1 being the whole one.</param>
    public void AddListener(Action<Vector2, Vector2> onImageClick, Action<float> onImageZoom, Action onImageZoomEnd, CameraController cameraController) =>
        throw new NotImplementedException();

    /// <summary>The pictures stay to be seen, but answer no pointer.</summary>
    public void RemoveListeners() => throw new NotImplementedException();

    public void SetActiveImages(bool state) => throw new NotImplementedException();

    /// <summary>Says on both prints how much they are enlarged; 1 takes the labels away.</summary>
    public void SetZoomPercents(float value) => throw new NotImplementedException();

    /// <summary>Where a place of the picture is on the screen, once for each print, from (0, 0) to (1, 1).</summary>
    public Vector2[] ObjectPositionToScreenViewPositions(Vector2 position) => throw new NotImplementedException();
}
