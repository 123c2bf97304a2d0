namespace Twinsight.Framework.UI.Kit;

/// <summary>An on/off switch whose knob slides to the other side.</summary>
/// <param name="on">Covers the look of the off state while the switch is on.</param>
/// <param name="handle">The knob; its offset is positive when on.</param>
public sealed class SimpleToggle(Graphic on, Node handle, float time = 0.2f) : Control, IClickListener
{
    // How far from the middle the knob rests, wherever it is just now.
    private readonly float _reach = MathF.Abs(handle.Offset.X);
    private Action<bool>? _onClick;
    private bool _state, _isMoving;

    /// <summary>Whether it is on. The knob slides to its other side when it has to.</summary>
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

    /// <summary>The one action that hears of the player's changes.</summary>
    public void Subscribe(Action<bool> onClick) => _onClick = onClick;

    public void Unsubscribe() => _onClick = null;

    /// <summary>Shows a state at once, whatever was shown before.</summary>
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

    // Not when the finger comes down: it may want to scroll the settings.
    public void OnClick(Pointer pointer)
    {
        if (!pointer.IsDragging) Press();
    }

    // A switch that is hidden while its knob moves would else refuse every later press.
    protected override void OnDisable()
    {
        base.OnDisable();
        if (_isMoving && !IsDead) SetStartValue(_state);
    }

    private float PlaceOf(bool state) => state ? _reach : -_reach;

    private void Stop()
    {
        App.Current.Tweens.Stop(on);
        App.Current.Tweens.Stop(handle);
    }
}
