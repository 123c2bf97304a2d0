namespace Twinsight.Framework.UI.Kit;

/// <summary>Shows some sprites one after the other, again and again.</summary>
/// <param name="animationTime">Seconds that each is seen.</param>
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
