namespace Twinsight.Framework.UI.Screens;

/// <summary>Shows in an image what a camera of its own sees, as long as it is needed.</summary>
public class RawImageUtils(Image rawImage, Camera targetCamera, Node targetCameraRoot) : Component
{
    private const int LeastSize = 3;

    private CameraPicture? _texture;

    /// <summary>Pixels of the picture for each unit of the image.</summary>
    public float TextureScaleFactor { get; set; } = 1;

    /// <summary>Lets the camera draw once, into a picture that stays for later.</summary>
    public virtual void RenderOneFrame()
    {
        StartRender();
        StopRoutines();
        Run(StopAfterFrame());
    }

    public virtual void StartRender()
    {
        if (!Initialize()) return;
        rawImage.Node.Active = targetCameraRoot.Active = true;
    }

    public virtual void StopRender() => rawImage.Node.Active = targetCameraRoot.Active = false;

    public void RenderForSeconds(float seconds, bool isRealtime)
    {
        StartRender();
        StopRoutines();
        Run(StopLater(seconds, isRealtime));
    }

    /// <summary>Gets the picture ready; false when the image is too small for one.</summary>
    protected virtual bool Initialize()
    {
        var size = rawImage.Node.Size * TextureScaleFactor;
        int width = (int)size.X, height = (int)size.Y;
        if (TextureScaleFactor <= 0 || width <= LeastSize || height <= LeastSize) return false;
        if (_texture == null) rawImage.Picture = targetCamera.Into = _texture = new CameraPicture(width, height);
        else _texture.Resize(width, height);
        targetCamera.Background = targetCamera.Background.WithAlpha(0);
        return true;
    }

    protected override void OnDestroy() => _texture?.Dispose();

    private IEnumerator<Wait> StopAfterFrame()
    {
        yield return Wait.NextFrame;
        StopRender();
    }

    private IEnumerator<Wait> StopLater(float seconds, bool isRealtime)
    {
        yield return isRealtime ? Wait.RealSeconds(seconds) : Wait.Seconds(seconds);
        StopRender();
    }
}
