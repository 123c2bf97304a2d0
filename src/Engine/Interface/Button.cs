namespace Twinsight.Engine;

/// <summary>A control that does something when it is clicked.</summary>
public sealed class Button : Control, IClickListener
{
    /// <summary>
    /// Raised for each click or press of a key. Listeners are called in the order in which they were added, as often as
    /// they were added; who comes or goes during a click matters from the next one on.
    /// </summary>
    public event Action? Clicked;

    /// <summary>Takes all listeners off.</summary>
    public void Forget() => Clicked = null;

    public override void Press()
    {
        if (IsInteractable) Listeners.Tell(Clicked, Node, static listener => listener());
    }

    public void OnClick(Pointer pointer)
    {
        if (!pointer.IsDragging) Press();
    }
}
