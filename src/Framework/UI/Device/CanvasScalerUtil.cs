namespace Twinsight.Framework.UI.Screens;

/// <summary>Gives the canvas on the same node the reference size of the device and of how the screen stands.</summary>
public sealed class CanvasScalerUtil : Component
{
    public void ApplyDefaultReferenceResolution()
    {
        if (Node.Get<Canvas>() is { } canvas) canvas.Reference = ScreenUtils.SmallestCanvas;
    }

    protected override void OnCreate() => ApplyDefaultReferenceResolution();
}
