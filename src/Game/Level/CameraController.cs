namespace Twinsight.Game;

/// <summary>The two cameras that look at a level. They always look at the same place.</summary>
/// <remarks>View positions go from (0, 0) to (1, 1), from the lower left of what a camera sees.</remarks>
public sealed class CameraController
{
    private const float TapRadius = 0.375f;

    private readonly CameraControllerSettings _settings;
    private readonly Camera _cameraA, _cameraB;

    // The point of the world that the pointer holds: it stays under it, whatever the cameras do.
    private Vector2 _held;
    private float _size, _startDistance, _startSize;
    private Tween? _move;
    private Action? _onMoved;

    public CameraController(CameraControllerSettings settings)
    {
        (_settings, _size) = (settings, settings.GetMaxZoom());
        _cameraA = Create(nameof(GameCamera.CameraA), Layers.SortLayerA);
        _cameraB = Create(nameof(GameCamera.CameraB), Layers.SortLayerB);
        Look(settings.CameraStartPosition, _size);
    }

    /// <summary>Whether all of the pictures is seen.</summary>
    public bool IsWhole => _size >= _settings.GetMaxZoom();

    /// <summary>0 for picture A's camera.</summary>
    public Camera GetCameraByIndex(int index) => index == 0 ? _cameraA : _cameraB;

    public void SetActiveCameras(bool state) => _cameraA.Node.Active = _cameraB.Node.Active = state;

    /// <summary>What a tap reaches: differences of picture A, then those of picture B.</summary>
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
        _ => throw new ArgumentOutOfRangeException(nameof(camera), camera, "A level has no such camera."),
    };

    /// <summary>Takes hold of the pictures at a place.</summary>
    public void StartMoveCamera(Vector2 viewPos)
    {
        EndMove();
        _held = ViewPointToWorld(viewPos);
    }

    /// <summary>Brings what is held to a place, as far as the pictures' edges allow.</summary>
    public void MoveCamera(Vector2 viewPos) => MoveCamera(viewPos, _size);

    /// <param name="startDistance">Between two fingers, in pixels.</param>
    public void StartZoom(float startDistance, Vector2 viewPos)
    {
        StartMoveCamera(viewPos);
        (_startDistance, _startSize) = (Math.Max(1, startDistance), _size);
    }

    /// <summary>Stretches the pictures as the fingers do, and what is held between them follows.</summary>
    /// <returns>How much the pictures are enlarged; 1 for not at all.</returns>
    public float Zoom(float distance, Vector2 viewPos)
    {
        MoveCamera(viewPos, _startSize * _startDistance / Math.Max(1, distance));
        return _settings.MinZoom / _size;
    }

    /// <summary>Enlarges the pictures around a place.</summary>
    /// <inheritdoc cref="Zoom"/>
    public float ZoomAt(Vector2 viewPos, float factor)
    {
        StartMoveCamera(viewPos);
        MoveCamera(viewPos, _size / factor);
        return _settings.MinZoom / _size;
    }

    /// <summary>Shows the whole pictures again.</summary>
    /// <param name="onComplete">Called when they stand still.</param>
    public void ZoomOut(Action? onComplete, float time)
    {
        MoveTo(_settings.CameraStartPosition, _settings.GetMaxZoom(), time);
        _onMoved = onComplete;
    }

    /// <summary>Glides to a place, as far as the pictures' edges allow.</summary>
    public void MoveToPosition(Vector2 pos, float time) => MoveTo(pos, _size, time);

    /// <summary>The panels have another size; what is seen in them stays the same.</summary>
    public void Fit() => Look(_cameraA.Node.Position, _size);

    private static Camera Create(string name, string onlyHere) => new Node(name) { Active = false }
        .Add(new Camera { Sees = RenderLayers.Mask(Layers.GetLayer(Layers.BG), Layers.SortLayerMarks, onlyHere) });

    private void MoveCamera(Vector2 viewPos, float size)
    {
        Look(_cameraA.Node.Position, Math.Clamp(size, _settings.GetMinZoom(), _settings.GetMaxZoom()));
        Look(_cameraA.Node.Position + _held - ViewPointToWorld(viewPos), _size);
    }

    private void MoveTo(Vector2 place, float size, float time)
    {
        EndMove();
        var (startPlace, startSize) = (_cameraA.Node.Position, _size);
        place = GetValidCameraPosition(place, size);
        _move = Tween.Value(0, 1, time, part => Look(Vector2.Lerp(startPlace, place, part), float.Lerp(startSize, size, part)), _cameraA).OnEnd(EndMove);
    }

    // A player who is quicker takes over where the pictures are. Whoever waits for them hears of it then too.
    private void EndMove()
    {
        _move?.Stop();
        var onMoved = _onMoved;
        (_move, _onMoved) = (null, null);
        onMoved?.Invoke();
    }

    private void Look(Vector2 place, float size)
    {
        _size = size;
        // A panel that is a little too wide would show what lies beside the picture.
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
