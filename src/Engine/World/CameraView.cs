namespace Twinsight.Engine;

/// <summary>Shows what a camera sees in its node's rectangle, drawn directly on the screen and so sharp at any size.</summary>
/// <remarks>
/// The camera is drawn even if its own node is inactive. Pointers hit this view; use <see cref="Camera.ScreenToWorld"/> to find the point in
/// the world.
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

    /// <summary>Whether the whole view is partly transparent.</summary>
    internal bool IsFaded => GetShownColor().Alpha < 255;

    protected internal override float Overhang => 0;

    protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        // A camera that sees its own view would otherwise draw itself without end.
        if (!_camera.IsAlive() || _isDrawing) return;
        _isDrawing = true;
        var all = new SKRect(0, 0, size.X, size.Y);
        var place = canvas.TotalMatrix;
        _faded.Color = GetShownColor(alpha);
        int bare = _faded.Color.Alpha == 255 ? canvas.Save() : canvas.SaveLayer(all, _faded);
        // Don't clip again where a mask has already clipped, because two antialiased edges would become too thin.
        if (!SKRectI.Ceiling(place.MapRect(all), outwards: true).Contains(canvas.DeviceClipBounds)) canvas.ClipRect(all, antialias: true);
        if (_camera.Background.Alpha > 0) canvas.DrawColor(_camera.Background);
        canvas.SetMatrix(AlignToPixels(place));
        App.Current.Renderer.Draw(canvas, _camera, size);
        canvas.RestoreToCount(bare);
        _isDrawing = false;
    }

    /// <summary>Moves a view to whole pixels, so that two views of the same picture are equally sharp.</summary>
    internal static SKMatrix AlignToPixels(SKMatrix place)
    {
        if (place is { SkewX: 0, SkewY: 0 }) (place.TransX, place.TransY) = (MathF.Round(place.TransX), MathF.Round(place.TransY));
        return place;
    }

    protected override void OnDestroy() => _faded.Dispose();
}
