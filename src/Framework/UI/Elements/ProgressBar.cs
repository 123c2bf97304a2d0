namespace Twinsight.Framework.UI.Elements;

/// <summary>A progress bar with round ends that fills from the left. Changes are animated.</summary>
public sealed class ProgressBar : Graphic, IThemeListener
{
    private const float Seconds = 0.4f;

    private readonly ButtonColors _colors;
    private readonly ThemeColor _trackColor;
    // Kept for reuse, because some bars change in every frame.
    private readonly SKPaint _track = new() { IsAntialias = true }, _fill = new() { IsAntialias = true };
    private float _filledHeight;
    private float _value, _shown;
    private Tween? _roll;

    private ProgressBar(ButtonColors colors, ThemeColor track, float value)
    {
        (_colors, _trackColor) = (colors, track);
        _value = _shown = Math.Clamp(value, 0, 1);
        CatchesInput = false;
    }

    /// <summary>The progress from 0 to 1. Setting it plays an animation.</summary>
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_value == value) return;
            _value = value;
            _roll?.Stop();
            _roll = Tween.Value(_shown, value, Seconds, Move, this).Ease(Easing.OutCubic);
        }
    }

    /// <summary>Sets the progress without an animation.</summary>
    public void Show(float value)
    {
        _roll?.Stop();
        _value = Math.Clamp(value, 0, 1);
        Move(_value);
    }

    /// <summary>Creates a bar, teal by default. Use honey for coins, combos and cups.</summary>
    public static ProgressBar Put(Node parent, float value, ButtonColors? colors = null, float height = 12, ThemeColor? track = null)
    {
        var node = new Node("Bar", parent) { Size = new Vector2(100, height) };
        node.Add(new LayoutItem { MinHeight = height, PreferredHeight = height, FlexibleWidth = 1 });
        return node.Add(new ProgressBar(colors ?? ButtonColors.Teal, track ?? Tone.Track, value));
    }

    protected override float Overhang => 0;

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_filledHeight != size.Y) UpdateFillShader(size.Y);
        float radius = size.Y / 2;
        _track.Color = Fade(Tones.Of(_trackColor), alpha);
        canvas.DrawRoundRect(0, 0, size.X, size.Y, radius, radius, _track);
        if (_shown <= 0) return;
        _fill.Color = Fade(SKColors.White, alpha);
        // Draw at least a dot, so that any progress is visible.
        canvas.DrawRoundRect(0, 0, Math.Max(size.Y, size.X * _shown), size.Y, radius, radius, _fill);
    }

    protected override void OnDestroy()
    {
        _fill.Shader?.Dispose();
        _fill.Dispose();
        _track.Dispose();
    }

    void IThemeListener.OnThemeChanged()
    {
        _filledHeight = 0;
        Changed();
    }

    private void UpdateFillShader(float height)
    {
        _filledHeight = height;
        _fill.Shader?.Dispose();
        _fill.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, height), [Tones.Of(_colors.Light), Tones.Of(_colors.Face)], null,
            SKShaderTileMode.Clamp);
    }

    private void Move(float value) => Set(ref _shown, value);
}
