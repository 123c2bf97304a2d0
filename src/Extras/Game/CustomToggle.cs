namespace Twinsight.Game;

/// <summary>A switch in the colours of the picture-pieces game, with an optional label that shows "On" or "Off".</summary>
/// <param name="area">The background on which the knob moves.</param>
public sealed class CustomToggle(Button toggle, Graphic area, Node circle, Text? statusText = null) : Component
{
    private const float Seconds = 0.2f;

    private static readonly SKColor OffColor = new(0xFF, 0xED, 0xED), OnColor = new(0xFF, 0xC3, 0xB7);
    private static readonly Vector2 OffPlace = new(-20, -7), OnPlace = new(20, -7);

    private bool _isOn;

    /// <summary>Raised when the value changes, by a click or by code.</summary>
    public event Action<bool>? OnValueChangeEvent;

    public string OnText { get; init; } = "On";

    public string OffText { get; init; } = "Off";

    public void SetToggleValue(bool value) => Set(value, isAnimated: true);

    /// <summary>Sets the value without moving the knob gradually.</summary>
    public void SetToggleValueFast(bool value) => Set(value, isAnimated: false);

    protected override void OnCreate() => toggle.Clicked += () => SetToggleValue(!_isOn);

    private void Set(bool value, bool isAnimated)
    {
        bool isChanged = value != _isOn;
        _isOn = value;
        statusText?.Content = value ? OnText : OffText;
        App.Current.Tweens.Stop(area);
        App.Current.Tweens.Stop(circle);
        var (color, place) = value ? (OnColor, OnPlace) : (OffColor, OffPlace);
        if (isAnimated)
        {
            area.ColorTo(color, Seconds).Ease(Easing.InOutSine);
            circle.OffsetTo(place, Seconds).Ease(Easing.InOutSine);
        }
        else (area.Color, circle.Offset) = (color, place);
        if (isChanged) OnValueChangeEvent?.Invoke(value);
    }
}
