namespace Twinsight.Framework.UI.Elements;

/// <summary>A round bar that fills from the left; a new value glides in.</summary>
public sealed class ProgressBar : ThemedDrawing
{
    private const float Seconds = 0.4f;

    private readonly ButtonColors _colors;
    private float _value, _shown;
    private Tween? _roll;

    private ProgressBar(ButtonColors colors, float value)
    {
        _colors = colors;
        _value = _shown = Math.Clamp(value, 0, 1);
        CatchesInput = false;
    }

    /// <summary>0 to 1.</summary>
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (_value == value) return;
            _value = value;
            _roll?.Stop();
            _roll = Tween.Value(_shown, value, Seconds, Fill, this).Ease(Easing.OutCubic);
        }
    }

    /// <summary>Sets the value at once.</summary>
    public void Show(float value)
    {
        _roll?.Stop();
        _value = Math.Clamp(value, 0, 1);
        Fill(_value);
    }

    /// <summary>Teal unless other colours are given; honey is for coins, combos and cups.</summary>
    public static ProgressBar Put(Node parent, float value, ButtonColors? colors = null, float height = 12)
    {
        var node = new Node("Bar", parent) { Size = new Vector2(100, height) };
        node.Add(new LayoutItem { MinHeight = height, PreferredHeight = height, FlexibleWidth = 1 });
        return node.Add(new ProgressBar(colors ?? ButtonColors.Teal, value));
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        float radius = size.Y / 2;
        using var paint = new SKPaint { IsAntialias = true, Color = Tones.Track };
        canvas.DrawRoundRect(0, 0, size.X, size.Y, radius, radius, paint);
        if (_shown <= 0) return;
        using var fill = SKShader.CreateLinearGradient(new(0, 0), new(0, size.Y), [Tones.Of(_colors.Light), Tones.Of(_colors.Face)], null, SKShaderTileMode.Clamp);
        (paint.Shader, paint.Color) = (fill, SKColors.Black);
        // A beginning is at least a dot.
        canvas.DrawRoundRect(0, 0, Math.Max(size.Y, size.X * _shown), size.Y, radius, radius, paint);
        paint.Shader = null;
    }

    private void Fill(float value) => Set(ref _shown, value);
}
