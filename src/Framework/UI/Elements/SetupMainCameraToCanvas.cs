namespace Twinsight.Framework.UI.Elements;

/// <summary>Keeps the canvas on its node in the view of the camera that draws on the screen, also in the next scene.</summary>
public sealed class SetupMainCameraToCanvas : Component
{
    protected override void OnCreate() => Bind();

    protected override void OnSceneLoaded(Scene scene) => Bind();

    private void Bind()
    {
        if (Node.Get<Canvas>() is { } canvas) canvas.Camera = Camera.Main;
    }
}
