namespace Twinsight.Engine;

/// <summary>A control that does something when it is clicked.</summary>
public sealed class Button : Control, IClickListener
{
    private double _seenAt;
    private bool _isUnmeant;

    /// <summary>
    /// How many seconds must have passed since it appeared before it takes a click or a key: whoever plays on
    /// quickly does not mean what has come in between.
    /// </summary>
    public double Deaf { get; set; }

    /// <summary>
    /// Raised for each click or press of a key. Listeners are called in the order in which they were added, as often as
    /// they were added; who comes or goes during a click matters from the next one on.
    /// </summary>
    public event Action? Clicked;

    /// <summary>Takes all listeners off.</summary>
    public void Forget() => Clicked = null;

    private bool HasBeenSeen => App.Current.Clock.RealNow - _seenAt >= Deaf;

    public override void Press()
    {
        if (IsInteractable && HasBeenSeen) Listeners.Tell(Clicked, Node, static listener => listener());
    }

    public void OnClick(Pointer pointer)
    {
        if (!pointer.IsDragging && !_isUnmeant) Press();
    }

    public override void OnPress(Pointer pointer)
    {
        base.OnPress(pointer);
        _isUnmeant = !HasBeenSeen;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _seenAt = App.Current.Clock.RealNow;
    }
}
