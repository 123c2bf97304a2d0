using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>Something that a player can press: it knows its state, shows it in its colours and takes the keyboard's focus.</summary>
public abstract class Control : Component, IPressListener, IHoverListener
{
    private Graphic? _target;
    private SKColorF _from, _shown = new(1, 1, 1);
    private double _since = double.NegativeInfinity;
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

    public ControlColors Colors { get; set; } = ControlColors.Default;

    /// <summary>The graphic that takes the colours and the focus ring; the one on the same node unless set.</summary>
    public Graphic? Target
    {
        get => _target ?? Node.Graphic;
        set => _target = value;
    }

    /// <summary>Whether Enter or Space holds it down.</summary>
    internal bool HeldByKey { get; set; }

    /// <summary>Does what a click does.</summary>
    public abstract void Press();

    public virtual void OnPress(Pointer pointer) => _pressed = true;

    public virtual void OnRelease(Pointer pointer) => _pressed = false;

    public void OnHover(Pointer pointer) => _hovered = true;

    public void OnLeave(Pointer pointer) => _hovered = false;

    protected override void OnEnable() => Show(FindState(), atOnce: true);

    protected override void OnDisable() => _hovered = _pressed = HeldByKey = false;

    protected override void OnUpdate()
    {
        var state = FindState();
        if (state != State) Show(state, atOnce: false);
        if (_since == double.NegativeInfinity || Target is not { } target) return;
        float part = Colors.Seconds <= 0 ? 1 : (float)Math.Min(1, (App.Current.Clock.RealNow - _since) / Colors.Seconds);
        float eased = part * (2 - part);
        var to = Colors.Of(State);
        target.Tint = _shown = new SKColorF(Mix(_from.Red, to.Red), Mix(_from.Green, to.Green), Mix(_from.Blue, to.Blue), Mix(_from.Alpha, to.Alpha));
        if (part >= 1) _since = double.NegativeInfinity;

        float Mix(float a, float b) => a + (b - a) * eased;
    }

    private void Show(ControlState state, bool atOnce)
    {
        bool changed = State != state;
        State = state;
        if (atOnce)
        {
            _since = double.NegativeInfinity;
            _shown = Colors.Of(state);
            if (Target is { } target) target.Tint = _shown;
        }
        else
        {
            _from = _shown;
            _since = App.Current.Clock.RealNow;
        }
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
