namespace Twinsight.Game;

/// <summary>The two cameras that show a level's pictures. Both always show the same part.</summary>
/// <remarks>View positions run from (0, 0) at the lower left of a camera's view to (1, 1) at the upper right.</remarks>
public sealed class CameraController
{
    private const float TapRadius = 0.375f;

    private readonly CameraControllerSettings _settings;
    private readonly Camera _cameraA, _cameraB;

    // The world point under the pointer when a drag began. It stays under the pointer while the cameras move.
    private Vector2 _draggedPoint;
    private float _size, _startDistance, _startSize;
    private Tween? _move;
    private Action? _onMoved;

    public CameraController(CameraControllerSettings settings)
    {
        (_settings, _size) = (settings, settings.GetMaxZoom());
        _cameraA = Create(nameof(GameCamera.CameraA), Layers.SortLayerA);
        _cameraB = Create(nameof(GameCamera.CameraB), Layers.SortLayerB);
        ApplyView(settings.CameraStartPosition, _size);
    }

    /// <summary>Whether the pictures are fully zoomed out.</summary>
    public bool IsZoomedOut => _size >= _settings.GetMaxZoom();

    /// <summary>Returns the camera of picture A for index 0, else the camera of picture B.</summary>
    public Camera GetCameraByIndex(int index) => index == 0 ? _cameraA : _cameraB;

    public void SetActiveCameras(bool state) => _cameraA.Node.Active = _cameraB.Node.Active = state;

    /// <summary>Returns the differences near a view position: those of picture A, then those of picture B.</summary>
    public List<Node> OnClick(Vector2 viewPos)
    {
        var place = ViewPointToWorld(viewPos);
        return [.. HitBox.Find(place, TapRadius, Layers.SortLayerA), .. HitBox.Find(place, TapRadius, Layers.SortLayerB)];
    }

    public Vector2 ViewPointToWorld(Vector2 viewPos) => _cameraA.ViewToWorld(viewPos);

    public Vector2 WorldToViewPosition(Vector2 position, GameCamera camera) => camera switch
    {
        GameCamera.CameraA => _cameraA.WorldToView(position),
        GameCamera.CameraB => _cameraB.WorldToView(position),
        _ => throw new ArgumentOutOfRangeException(nameof(camera), camera, "A level doesn't have this camera."),
    };

    /// <summary>Starts a drag at a view position.</summary>
    public void StartMoveCamera(Vector2 viewPos)
    {
        EndMove();
        _draggedPoint = ViewPointToWorld(viewPos);
    }

    /// <summary>Moves the dragged point to a view position, within the pictures' edges.</summary>
    public void MoveCamera(Vector2 viewPos) => MoveCamera(viewPos, _size);

    /// <param name="startDistance">The distance between the two fingers, in pixels.</param>
    public void StartZoom(float startDistance, Vector2 viewPos)
    {
        StartMoveCamera(viewPos);
        (_startDistance, _startSize) = (Math.Max(1, startDistance), _size);
    }

    /// <summary>Zooms by the change in distance between two fingers, around the point between them.</summary>
    /// <returns>The zoom factor; 1 when the whole pictures are shown.</returns>
    public float Zoom(float distance, Vector2 viewPos)
    {
        MoveCamera(viewPos, _startSize * _startDistance / Math.Max(1, distance));
        return _settings.MinZoom / _size;
    }

    /// <summary>Zooms around a view position.</summary>
    /// <inheritdoc cref="Zoom"/>
    public float ZoomAt(Vector2 viewPos, float factor)
    {
        StartMoveCamera(viewPos);
        MoveCamera(viewPos, _size / factor);
        return _settings.MinZoom / _size;
    }

    /// <summary>Zooms out until the whole pictures are shown.</summary>
    /// <param name="onComplete">Called at the end of the animation, also when another movement interrupts it.</param>
    public void ZoomOut(Action? onComplete, float time)
    {
        MoveTo(_settings.CameraStartPosition, _settings.GetMaxZoom(), time);
        _onMoved = onComplete;
    }

    /// <summary>Moves the cameras smoothly to a world position, within the pictures' edges.</summary>
    public void MoveToPosition(Vector2 pos, float time) => MoveTo(pos, _size, time);

    /// <summary>Adapts the cameras to a new size of the panels; they keep showing the same part of the pictures.</summary>
    public void FitToPanels() => ApplyView(_cameraA.Node.Position, _size);

    private static Camera Create(string name, string onlyHere) => new Node(name) { Active = false }
        .Add(new Camera { VisibleLayers = RenderLayers.Mask(Layers.GetLayer(Layers.BG), Layers.SortLayerMarks, onlyHere) });

    private void MoveCamera(Vector2 viewPos, float size)
    {
        ApplyView(_cameraA.Node.Position, Math.Clamp(size, _settings.GetMinZoom(), _settings.GetMaxZoom()));
        ApplyView(_cameraA.Node.Position + _draggedPoint - ViewPointToWorld(viewPos), _size);
    }

    private void MoveTo(Vector2 place, float size, float time)
    {
        EndMove();
        var (startPlace, startSize) = (_cameraA.Node.Position, _size);
        place = GetValidCameraPosition(place, size);
        _move = Tween.Value(0, 1, time, part => ApplyView(Vector2.Lerp(startPlace, place, part), float.Lerp(startSize, size, part)), _cameraA).OnEnd(EndMove);
    }

    // A new gesture interrupts the running animation, whose callback still has to be called.
    private void EndMove()
    {
        _move?.Stop();
        var onMoved = _onMoved;
        (_move, _onMoved) = (null, null);
        onMoved?.Invoke();
    }

    private void ApplyView(Vector2 place, float size)
    {
        _size = size;
        // Without this limit, a panel that is slightly too wide would show the area beside the picture.
        _cameraA.Size = _cameraB.Size = size * Math.Min(1, _settings.Aspect / _cameraA.Aspect);
        _cameraA.Node.Position = _cameraB.Node.Position = GetValidCameraPosition(place, size);
    }

    private Vector2 GetValidCameraPosition(Vector2 place, float size)
    {
        var free = new Vector2(_settings.Aspect, 1) * Math.Max(0, _settings.MinZoom - size);
        return Vector2.Clamp(place, _settings.CameraStartPosition - free, _settings.CameraStartPosition + free);
    }
}

public enum GameCamera { CameraA, CameraB }
