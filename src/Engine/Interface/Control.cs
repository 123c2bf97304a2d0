namespace Twinsight.Engine;

/// <summary>Something that a player can press: it knows its state, shows it in its colours and takes the keyboard's focus.</summary>
public abstract class Control : Component, IPressListener, IHoverListener
{
    private Graphic? _target;
    private ControlColors _colors = ControlColors.Default;
    private bool _hovered, _pressed;

    /// <summary>Raised when the control looks different from now on, for what colours alone can't show.</summary>
    public event Action<ControlState>? StateChanged;

    /// <summary>The control's own switch; the groups above have theirs.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether it can be used now.</summary>
    public bool IsInteractable
    {
        get
        {
            if (!Interactable || !IsWorking) return false;
            for (var node = Node; node != null; node = node.Parent)
                if (node.Group is { IsWorking: true, Interactable: false }) return false;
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
            if (IsWorking) Show(State, 0);
        }
    }

    /// <summary>The graphic that takes the colours and the focus ring; the one on the same node unless set.</summary>
    public Graphic? Target
    {
        get => _target ?? Node.Graphic;
        set => _target = value;
    }

    /// <summary>The radius of the corners that the focus ring follows; a plate's own unless set.</summary>
    public float? Corner { get; set; }

    /// <summary>Whether this is what to do next: Enter and Space press it as long as the keyboard is nowhere else.</summary>
    public bool IsMain { get; set; }

    /// <summary>Whether it leads out of its window without deciding anything: the back key presses it.</summary>
    public bool IsWayOut { get; set; }

    /// <summary>Whether only a pointer needs it: the keyboard passes it by, since it brings into view by itself what this leads to.</summary>
    public bool IsForPointers { get; set; }

    /// <summary>Whether it has a use of its own for the arrows: they don't lead away from it then, only Tab does.</summary>
    public bool TakesArrows { get; init; }

    /// <summary>Whether the keyboard acts on it, and the player sees so.</summary>
    public bool IsInFocus => App.Current.Input.Focus is { IsVisible: true } focus && focus.Control == this;

    /// <summary>Whether Enter or Space holds it down.</summary>
    internal bool HeldByKey { get; set; }

    /// <summary>Does what a click does.</summary>
    public abstract void Press();

    /// <summary>An arrow was pressed, for a control that takes them.</summary>
    /// <returns>Whether it has a use for this one; else the focus leaves it.</returns>
    public virtual bool Go(Vector2 direction) => true;

    /// <summary>Tab goes on to the next thing, or back to the one before.</summary>
    /// <returns>Whether there was one inside this control; else the focus leaves it.</returns>
    public virtual bool Walk(int step) => false;

    public virtual void OnPress(Pointer pointer) => _pressed = true;

    public virtual void OnRelease(Pointer pointer) => _pressed = false;

    public void OnHover(Pointer pointer) => _hovered = true;

    public void OnLeave(Pointer pointer) => _hovered = false;

    protected override void OnEnable() => Show(FindState(), 0);

    // The graphic may have come after the control.
    protected override void OnStart() => Show(State, 0);

    protected override void OnDisable() => _hovered = _pressed = HeldByKey = false;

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
        // A press that slid off the control does nothing when it ends, and shows so.
        if (HeldByKey || _pressed && _hovered) return ControlState.Pressed;
        if (_hovered) return ControlState.Hovered;
        return App.Current.Input.Focus.Control == this ? ControlState.Selected : ControlState.Normal;
    }
}
