namespace Twinsight.Game;

/// <summary>The first scene: the background behind the consent dialog. The rest of the game doesn't exist yet.</summary>
public sealed class GdprSceneContext : SceneContext
{
    protected override void InitContainer() => PutGround(Node, new Ground());

    /// <summary>Adds a background to a scene without windows.</summary>
    internal static Node PutGround(Node scene, Ground ground)
    {
        var canvas = new Node("Ground", scene);
        canvas.Add(new Canvas { ReferenceSize = ScreenUtils.SmallestCanvas });
        // Mirrored like the windows before and after it, so that the hills in the background don't jump.
        PanelLayer.CreateMirroredContent(canvas).Add(ground);
        return canvas;
    }
}
