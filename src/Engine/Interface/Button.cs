namespace Twinsight.Engine;

/// <summary>A control that raises an event when it is clicked.</summary>
public sealed class Button : Control, IClickListener
{
    private bool _isPressIgnored;

    /// <summary>The time at which the button appeared, by the clock's <see cref="Clock.RealNow"/>.</summary>
    internal double SeenAt { get; private set; }

    /// <summary>The number of seconds after appearing in which the button ignores clicks and keys, so that fast players don't press it by accident.</summary>
    public double ActivationDelay { get; set; }

    /// <summary>
    /// Whether a press costs something, such as coins or the level in progress. A series of quick clicks that began before such a button appeared
    /// never presses it.
    /// </summary>
    public bool IsCostly { get; set; }

    /// <summary>
    /// Raised for each click or key press. Listeners are called in the order in which they were added; changes during a click apply from the
    /// next one on.
    /// </summary>
    public event Action? Clicked;

    /// <summary>Removes all listeners.</summary>
    public void ClearListeners() => Clicked = null;

    private bool HasBeenSeen => App.Current.Clock.RealNow - SeenAt >= ActivationDelay;

    public override void Press()
    {
        if (IsInteractable && HasBeenSeen) Listeners.Notify(Clicked, Node, static listener => listener());
    }

    public void OnClick(Pointer pointer)
    {
        if (!pointer.IsDragging && !_isPressIgnored) Press();
    }

    public override void OnPress(Pointer pointer)
    {
        base.OnPress(pointer);
        _isPressIgnored = !HasBeenSeen;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SeenAt = App.Current.Clock.RealNow;
    }
}
