namespace Twinsight.Framework.UI.Kit;

/// <summary>An on/off switch with a sliding knob.</summary>
/// <param name="on">The graphic for the on state. It covers the graphic for the off state and is transparent while the switch is off.</param>
/// <param name="handle">The knob. Its horizontal offset is positive when the switch is on.</param>
public sealed class SimpleToggle(Graphic on, Node handle, float time = 0.2f) : Control, IClickListener
{
    // The distance of the knob from the middle in both end positions.
    private readonly float _reach = MathF.Abs(handle.Offset.X);
    private Action<bool>? _onClick;
    private bool _state, _isMoving;

    /// <summary>Whether the switch is on. Setting it animates the knob.</summary>
    public new bool State
    {
        get => _state;
        set
        {
            if (value == _state) return;
            Stop();
            (_state, _isMoving) = (value, true);
            on.AlphaTo(value ? 1 : 0, time);
            handle.OffsetXTo(PlaceOf(value), time).OnEnd(() => _isMoving = false);
        }
    }

    /// <summary>Sets the action for changes by the player. There is only one; a new one replaces it.</summary>
    public void Subscribe(Action<bool> onClick) => _onClick = onClick;

    public void Unsubscribe() => _onClick = null;

    /// <summary>Sets the state without an animation.</summary>
    public void SetStartValue(bool state)
    {
        Stop();
        (_state, _isMoving) = (state, false);
        on.Color = on.Color.WithAlpha((byte)(state ? 255 : 0));
        handle.Offset = handle.Offset with { X = PlaceOf(state) };
    }

    public override void Press()
    {
        if (_isMoving || !IsInteractable) return;
        State = !State;
        if (_onClick == null) return;
        ClickSound.Play();
        _onClick(_state);
    }

    // Don't react to the press itself, because the player may start to scroll there.
    public void OnClick(Pointer pointer)
    {
        if (!pointer.IsDragging) Press();
    }

    // If the switch is hidden during its animation, the animation never ends, and later clicks would be ignored.
    protected override void OnDisable()
    {
        base.OnDisable();
        if (_isMoving && !IsDestroyed) SetStartValue(_state);
    }

    private float PlaceOf(bool state) => state ? _reach : -_reach;

    private void Stop()
    {
        App.Current.Tweens.Stop(on);
        App.Current.Tweens.Stop(handle);
    }
}
