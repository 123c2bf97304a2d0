namespace Twinsight.Framework.UI.Elements;

/// <summary>Animates a number in a text when it changes. Add it to the same node as the text.</summary>
public sealed class RollingNumber(Text text) : Component
{
    private const float Seconds = 0.4f;

    private int _value;
    private int? _shown;
    private Tween? _roll;
    private LocalizationController? _localization;

    /// <summary>The number. Setting it plays an animation, except for the first time; <see cref="Show"/> never does.</summary>
    public int Value
    {
        get => _value;
        set
        {
            if (_shown is not { } shown)
            {
                Show(value);
                return;
            }
            if (_value == value) return;
            _value = value;
            _roll?.Stop();
            _roll = Tween.Value(shown, value, Seconds, Write, this).Ease(Easing.OutCubic);
        }
    }

    public void Show(int value)
    {
        _roll?.Stop();
        _value = value;
        Write(value);
    }

    protected override void OnStart()
    {
        _localization = LocalizationController.Instance;
        if (_localization != null) _localization.OnLanguageChange += Print;
    }

    protected override void OnDestroy()
    {
        if (_localization != null) _localization.OnLanguageChange -= Print;
    }

    private void Write(float value)
    {
        int whole = (int)MathF.Round(value);
        if (whole == _shown) return;
        _shown = whole;
        Print();
    }

    private void Print()
    {
        if (_shown is { } shown) text.Content = Numbers.Text(shown);
    }
}
