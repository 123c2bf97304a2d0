namespace Twinsight.Engine;

/// <summary>Shows in its rectangle what a camera sees, drawn straight onto the screen: sharp at any size.</summary>
/// <remarks>
/// Whether the camera's node is on counts for nothing: this node is the switch. A pointer meets the view, and
/// <see cref="Camera.ScreenToWorld"/> tells what lies there.
/// </remarks>
public sealed class CameraView : Graphic
{
    private readonly SKPaint _faded = new();
    private Camera? _camera;
    private bool _isDrawing;

    public Camera? Camera
    {
        get => _camera;
        set
        {
            value?.ShownBy = this;
            Set(ref _camera, value);
        }
    }

    /// <summary>Whether something of what is behind it shines through all of it.</summary>
    internal bool IsFaded => Shown().Alpha < 255;

    protected internal override float Overhang => 0;

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        // A camera that sees its own view would see itself in it without end.
        if (!_camera.IsAlive() || _isDrawing) return;
        _isDrawing = true;
        var all = new SKRect(0, 0, size.X, size.Y);
        var place = canvas.TotalMatrix;
        _faded.Color = Shown(alpha);
        int bare = _faded.Color.Alpha == 255 ? canvas.Save() : canvas.SaveLayer(all, _faded);
        // What a mask has cut already isn't cut again: two soft edges would thin each other out.
        if (!SKRectI.Ceiling(place.MapRect(all), outwards: true).Contains(canvas.DeviceClipBounds)) canvas.ClipRect(all, antialias: true);
        if (_camera.Background.Alpha > 0) canvas.DrawColor(_camera.Background);
        canvas.SetMatrix(Begin(place));
        App.Current.Renderer.Draw(canvas, _camera, size);
        canvas.RestoreToCount(bare);
        _isDrawing = false;
    }

    /// <summary>Has a view begin at a whole pixel: else one of two that show the same would be softer than the other.</summary>
    internal static SKMatrix Begin(SKMatrix place)
    {
        if (place is { SkewX: 0, SkewY: 0 }) (place.TransX, place.TransY) = (MathF.Round(place.TransX), MathF.Round(place.TransY));
        return place;
    }

    protected override void OnDestroy() => _faded.Dispose();
}
