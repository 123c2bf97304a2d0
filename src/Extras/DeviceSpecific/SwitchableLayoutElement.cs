namespace Twinsight.Framework.UI.Screens;

/// <summary>Takes its node away where the layout has too little room for it.</summary>
/// <param name="heightForOn">The height that the node needs.</param>
public sealed class SwitchableLayoutElement(float heightForOn) : Component
{
    protected override void OnStart() => Run(Switching());

    private IEnumerator<Wait> Switching()
    {
        yield return Wait.EndOfFrame;
        Node.Active = Node.Height >= heightForOn;
    }
}
