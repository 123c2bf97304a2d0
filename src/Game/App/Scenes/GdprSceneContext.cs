namespace Twinsight.Game;

/// <summary>The first scene: the ground behind the question for consent. Nothing else of the game exists yet.</summary>
public sealed class GdprSceneContext : SceneContext
{
    protected override void InitContainer() => PutGround(Node, new Ground());

    /// <summary>Fills a scene that has no window with a ground.</summary>
    internal static Node PutGround(Node scene, Ground ground)
    {
        var canvas = new Node("Ground", scene);
        canvas.Add(new Canvas { Reference = ScreenUtils.SmallestCanvas });
        // Its hills lie as they do in the windows before and after it.
        PanelLayer.MirroredContent(canvas).Add(ground);
        return canvas;
    }
}
