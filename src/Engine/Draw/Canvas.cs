namespace Twinsight.Engine;

/// <summary>The root of an interface. It scales everything below its node to the units of a reference screen.</summary>
/// <remarks>
/// Without a camera, the canvas lies over all worlds and uses pixels of the screen as its world. With a camera, it fills that camera's view and
/// is sorted together with the sprites there. The scale is the smaller ratio of screen and reference size; in the other direction the canvas
/// gets larger than the reference.
/// </remarks>
public sealed class Canvas : Component
{
    // The smallest readable font size, in units of the desktop.
    private const float MinReadableSize = 8.5f;

    private Vector2 _reference = new(1024, 768);
    private Camera? _camera;

    public Vector2 ReferenceSize
    {
        get => _reference;
        set { _reference = value; FitToScreen(); }
    }

    /// <summary>The camera whose view the canvas fills; null when the canvas lies over everything, as it also does once its camera is destroyed.</summary>
    public Camera? Camera
    {
        get => _camera.IsAlive() ? _camera : null;
        set { _camera = value; FitToScreen(); }
    }

    /// <summary>Pixels of the screen for each unit of the canvas.</summary>
    public float PixelScale
    {
        get { var screen = Screen; return Math.Min(screen.X / _reference.X, screen.Y / _reference.Y); }
    }

    private Vector2 Screen => Camera?.TargetSize ?? App.Current.Screen.Size;

    protected override void OnCreate()
    {
        App.Current.Screen.Changed += FitToScreen;
        FitToScreen();
    }

    protected override void OnDestroy() => App.Current.Screen.Changed -= FitToScreen;

    // The canvas follows a camera that moves or zooms.
    protected override void OnLateUpdate()
    {
        if (_camera != null) FitToScreen();
    }

    private void FitToScreen()
    {
        if (Node == null || IsDestroyed) return;
        var screen = Screen;
        float scale = PixelScale;
        Node.Size = screen / scale;
        if (Camera is { } camera)
        {
            Node.Position = camera.Node.Position;
            Node.Scale = new Vector2(camera.Size * 2 / screen.Y * scale);
        }
        else
        {
            Node.Position = screen / 2;
            Node.Scale = new Vector2(scale);
            SetLeastFontSize(MinReadableSize * App.Current.Screen.Density / scale);
        }
    }

    /// <summary>Sets the smallest readable font size for this screen, and requests a new layout for all texts that it affects.</summary>
    private void SetLeastFontSize(float least)
    {
        var screen = App.Current.Screen;
        float before = screen.MinFontSize;
        if (before == least) return;
        screen.MinFontSize = least;
        foreach (var text in Node.AllBelow<Text>())
            if (text.FontSize < Math.Max(least, before)) App.Current.Layout.Request(text.Node);
    }
}
