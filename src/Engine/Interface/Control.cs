namespace Twinsight.Engine;

/// <summary>The base class of everything that can be pressed. It keeps track of its state, shows it in its colours and takes the keyboard focus.</summary>
public abstract class Control : Component, IPressListener, IHoverListener
{
    private Graphic? _target;
    private ControlColors _colors = ControlColors.Default;
    private bool _hovered, _pressed;

    /// <summary>Raised when the state changes, for looks that need more than other colours.</summary>
    public event Action<ControlState>? StateChanged;

    /// <summary>Whether the control is enabled. It is also disabled while a <see cref="Group"/> above is.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the control can be used now.</summary>
    public bool IsInteractable
    {
        get
        {
            if (!Interactable || !IsActive) return false;
            for (var node = Node; node != null; node = node.Parent)
                if (node.Group is { IsActive: true, Interactable: false }) return false;
            return true;
        }
    }

    public ControlState State { get; private set; }

    public ControlColors Colors
    {
        get => _colors;
        set
        {
            _colors = value;
            if (IsActive) Show(State, 0);
        }
    }

    /// <summary>The graphic that shows the state and the focus ring; by default the one on the same node.</summary>
    public Graphic? Target
    {
        get => _target ?? Node.Graphic;
        set => _target = value;
    }

    /// <summary>The corner radius of the focus ring; null for that of <see cref="Target"/> if it is a <see cref="Plate"/>, else 0.</summary>
    public float? Corner { get; set; }

    /// <summary>Whether this is the main control of its screen. Enter and Space press it while no focus ring shows.</summary>
    public bool IsMain { get; set; }

    /// <summary>Whether the control closes its window without a decision. The back key presses it.</summary>
    public bool IsCancel { get; set; }

    /// <summary>Whether the keyboard focus skips the control, because the keyboard has another way to do the same, such as scrolling.</summary>
    public bool IsPointerOnly { get; set; }

    /// <summary>Whether the control uses the arrow keys itself. Then only Tab moves the focus away from it.</summary>
    public bool TakesArrows { get; init; }

    /// <summary>Whether the control has the keyboard focus and the focus ring shows.</summary>
    public bool IsInFocus => App.Current.Input.Focus is { IsVisible: true } focus && focus.Control == this;

    /// <summary>Whether Enter or Space is being held down on the control.</summary>
    internal bool IsHeldByKey { get; set; }

    /// <summary>Does the same as a click.</summary>
    public abstract void Press();

    /// <summary>Called when an arrow key is pressed, for controls with <see cref="TakesArrows"/>.</summary>
    /// <returns>Whether the control has used the key; otherwise the focus moves on.</returns>
    public virtual bool OnArrowKey(Vector2 direction) => true;

    /// <summary>Called when Tab is pressed, for controls with several parts: moves to the next part, or back.</summary>
    /// <returns>Whether there was another part; otherwise the focus leaves the control.</returns>
    public virtual bool OnTabKey(int step) => false;

    public virtual void OnPress(Pointer pointer) => _pressed = true;

    public virtual void OnRelease(Pointer pointer) => _pressed = false;

    public void OnHover(Pointer pointer) => _hovered = true;

    public void OnLeave(Pointer pointer) => _hovered = false;

    protected override void OnEnable() => Show(FindState(), 0);

    // The graphic may have been added after the control.
    protected override void OnStart() => Show(State, 0);

    protected override void OnDisable() => _hovered = _pressed = IsHeldByKey = false;

    protected override void OnUpdate()
    {
        var state = FindState();
        if (state != State) Show(state, Colors.Seconds);
    }

    private void Show(ControlState state, float seconds)
    {
        bool changed = State != state;
        State = state;
        if (Target.IsAlive()) Target.FadeTo(Colors.Of(state), seconds);
        if (changed) StateChanged?.Invoke(state);
    }

    private ControlState FindState()
    {
        if (!IsInteractable) return ControlState.Disabled;
        // A pointer that was moved off the control won't press it when released, so the control doesn't look pressed.
        if (IsHeldByKey || _pressed && _hovered) return ControlState.Pressed;
        if (_hovered) return ControlState.Hovered;
        return App.Current.Input.Focus.Control == this ? ControlState.Selected : ControlState.Normal;
    }
}
