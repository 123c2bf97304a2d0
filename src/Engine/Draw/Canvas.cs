namespace Twinsight.Engine;

/// <summary>The root of an interface: gives everything below it a size in units of a reference screen.</summary>
/// <remarks>
/// Without a camera the canvas lies over all worlds and its world is the screen in pixels; with one it fills that
/// camera's view and is drawn in one order with the sprites there. The scale is the smaller ratio of screen and
/// reference, and the spare side of the canvas grows.
/// </remarks>
public sealed class Canvas : Component
{
    // Smaller letters are only guessed.
    private const float LeastLetters = 8.5f;

    private Vector2 _reference = new(1024, 768);
    private Camera? _camera;

    public Vector2 Reference
    {
        get => _reference;
        set { _reference = value; Fit(); }
    }

    /// <summary>Once its camera is gone, the canvas lies over everything again.</summary>
    public Camera? Camera
    {
        get => _camera.IsAlive() ? _camera : null;
        set { _camera = value; Fit(); }
    }

    /// <summary>Pixels of the screen for each unit of the canvas.</summary>
    public float PixelScale
    {
        get { var screen = Screen; return Math.Min(screen.X / _reference.X, screen.Y / _reference.Y); }
    }

    private Vector2 Screen => Camera?.Pixels ?? App.Current.Screen.Size;

    protected override void OnCreate()
    {
        App.Current.Screen.Changed += Fit;
        Fit();
    }

    protected override void OnDestroy() => App.Current.Screen.Changed -= Fit;

    // A camera that moves or zooms takes its canvas along.
    protected override void OnLateUpdate()
    {
        if (_camera != null) Fit();
    }

    private void Fit()
    {
        if (Node == null || IsDead) return;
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
            KeepLegible(LeastLetters * App.Current.Screen.Density / scale);
        }
    }

    /// <summary>On a small screen the smallest letters stay larger than all else, and what holds them has to make room.</summary>
    private void KeepLegible(float least)
    {
        var screen = App.Current.Screen;
        float before = screen.LeastFontSize;
        if (before == least) return;
        screen.LeastFontSize = least;
        foreach (var text in Node.AllBelow<Text>())
            if (text.FontSize < Math.Max(least, before)) App.Current.Layout.Request(text.Node);
    }
}
