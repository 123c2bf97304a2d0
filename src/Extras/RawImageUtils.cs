namespace Twinsight.Framework.UI.Screens;

/// <summary>Shows the view of a separate camera in an image while rendering is on.</summary>
public class RawImageUtils(Image rawImage, Camera targetCamera, Node targetCameraRoot) : Component
{
    private const int MinSize = 3;

    private CameraPicture? _texture;

    /// <summary>The number of the picture's pixels per unit of the image.</summary>
    public float TextureScaleFactor { get; set; } = 1;

    /// <summary>Renders a single frame, which stays available afterwards.</summary>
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

    /// <summary>Prepares the picture. Returns false if the image is too small.</summary>
    protected virtual bool Initialize()
    {
        var size = rawImage.Node.Size * TextureScaleFactor;
        int width = (int)size.X, height = (int)size.Y;
        if (TextureScaleFactor <= 0 || width <= MinSize || height <= MinSize) return false;
        if (_texture == null) rawImage.Picture = targetCamera.TargetPicture = _texture = new CameraPicture(width, height);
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

/// <summary>Keeps its node halfway between an upper and a lower border, which have the same parent.</summary>
public sealed class CenterRectNode : Component
{
    private (float Top, float Bottom, float Height) _previous = (float.NaN, float.NaN, float.NaN);

    public Node? TopBorder { get; set; }

    public Node? BottomBorder { get; set; }

    protected override void OnCreate() => Place();

    protected override void OnLateUpdate() => Place();

    private void Place()
    {
        if (TopBorder == null || BottomBorder == null || Node.Parent is not { } parent) return;
        float height = parent.Height;
        var now = (TopBorder.Offset.Y, BottomBorder.Offset.Y, height);
        if (Near(now.Item1, _previous.Top) && Near(now.Item2, _previous.Bottom) && height == _previous.Height) return;
        _previous = now;
        float bottom = now.Item2 + height * BottomBorder.AnchorMin.Y + BottomBorder.Height * (1 - BottomBorder.Pivot.Y);
        float top = now.Item1 + height * TopBorder.AnchorMax.Y - TopBorder.Height * (1 - TopBorder.Pivot.Y);
        Node.Offset = Node.Offset with { Y = (bottom + top) / 2 - height * Node.AnchorMin.Y };
    }

    private static bool Near(float a, float b) => MathF.Abs(a - b) < 0.01f;
}

/// <summary>An invisible graphic that catches input in its area.</summary>
public class EmptyGraphic : InputCatcher;
