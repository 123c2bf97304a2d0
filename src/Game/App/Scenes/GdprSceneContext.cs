namespace Twinsight.Game;

/// <summary>The first scene: the background behind the consent dialog. The rest of the game doesn't exist yet.</summary>
public sealed class GdprSceneContext : SceneContext
{
    protected override void InitContainer() => AddBackground(Node, new ScreenBackground());

    /// <summary>Adds a background to a scene without windows.</summary>
    internal static Node AddBackground(Node scene, ScreenBackground background)
    {
        var canvas = new Node("Ground", scene);
        canvas.Add(new Canvas { ReferenceSize = ScreenUtils.SmallestCanvas });
        // Mirrored like the windows before and after it, so that the hills in the background don't jump.
        PanelLayer.CreateMirroredContent(canvas).Add(background);
        return canvas;
    }
}
