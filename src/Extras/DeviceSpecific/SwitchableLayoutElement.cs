namespace Twinsight.Framework.UI.Screens;

/// <summary>Hides its node if the first layout gives it too little height.</summary>
/// <param name="heightForOn">The minimum height at which the node is shown.</param>
public sealed class SwitchableLayoutElement(float heightForOn) : Component
{
    protected override void OnStart() => Run(HideIfTooLow());

    private IEnumerator<Wait> HideIfTooLow()
    {
        yield return Wait.EndOfFrame;
        Node.Active = Node.Height >= heightForOn;
    }
}
