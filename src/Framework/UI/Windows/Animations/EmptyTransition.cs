namespace Twinsight.Framework.UI.Animations;

/// <summary>Puts the new window in the place of the old one at once.</summary>
public sealed class EmptyTransition : IWindowTransition
{
    public void Transition(Node oldWindow, Node newWindow, Action onComplete) => onComplete();
}
