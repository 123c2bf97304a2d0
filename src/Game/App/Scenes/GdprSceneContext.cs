namespace Twinsight.Game;

/// <summary>The first scene: the ground behind the question for consent. Nothing else of the game exists yet.</summary>
public sealed class GdprSceneContext : SceneContext
{
    protected override void InitContainer() => throw new NotImplementedException();
}
