namespace Twinsight.Framework.UI.Kit;

/// <summary>Shows a list of sprites one after another, in a loop.</summary>
/// <param name="animationTime">The number of seconds for which each sprite is shown.</param>
public sealed class TutorialStepTwoComponent(IReadOnlyList<Sprite> animationObjects, float animationTime) : Component
{
    protected override void OnEnable()
    {
        foreach (var sprite in animationObjects) sprite.Node.Active = false;
        if (animationObjects.Count > 0) Run(Playing());
    }

    protected override void OnDisable() => StopRoutines();

    private IEnumerator<Wait> Playing()
    {
        for (int i = 0; ; i = (i + 1) % animationObjects.Count)
        {
            animationObjects[i].Node.Active = true;
            yield return Wait.Seconds(animationTime);
            animationObjects[i].Node.Active = false;
        }
    }
}
