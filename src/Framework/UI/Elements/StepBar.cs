namespace Twinsight.Framework.UI.Elements;

/// <summary>A progress bar that is divided into steps.</summary>
public sealed class StepBar : ThemedDrawing
{
    private const float MinStepWidth = 14;

    private readonly ButtonColors _colors;
    private readonly ThemeColor _track;
    private readonly float _gap;
    private float _value;
    private int _steps = 1;

    private StepBar(ButtonColors colors, ThemeColor track, float gap) => (_colors, _track, _gap, CatchesInput) = (colors, track, gap, false);

    public int Steps
    {
        get => _steps;
        set => Set(ref _steps, Math.Max(1, value));
    }

    /// <summary>The number of filled steps; the fraction is the progress of the next step.</summary>
    public float Value
    {
        get => _value;
        set => Set(ref _value, value);
    }

    /// <param name="gap">The space between two steps.</param>
    public static StepBar Put(Node parent, ButtonColors colors, float height, float gap, ThemeColor? track = null)
    {
        var node = new Node("Steps", parent) { Size = new Vector2(100, height) };
        node.Add(new LayoutItem { MinHeight = height, PreferredHeight = height, FlexibleWidth = 1 });
        return node.Add(new StepBar(colors, track ?? Tone.Track, gap));
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        // If the steps would be too small, draw a single bar instead.
        int parts = (size.X + _gap) / _steps - _gap < MinStepWidth ? 1 : _steps;
        float width = (size.X + _gap) / parts - _gap, radius = size.Y / 2, filled = _value * parts / _steps;
        using var paint = new SKPaint { IsAntialias = true };
        SKColor[] ends = [Tones.Of(_colors.Light), Tones.Of(_colors.Face)];
        using var colors = SKShader.CreateLinearGradient(new(0, 0), new(0, size.Y), ends, null, SKShaderTileMode.Clamp);
        for (int i = 0; i < parts; i++)
        {
            var all = SKRect.Create(i * (width + _gap), 0, width, size.Y);
            (paint.Shader, paint.Color) = (null, Tones.Of(_track));
            canvas.DrawRoundRect(all, radius, radius, paint);
            float part = Math.Clamp(filled - i, 0, 1);
            if (part <= 0) continue;
            (paint.Shader, paint.Color) = (colors, SKColors.Black);
            // Draw at least a dot, so that any progress is visible.
            canvas.DrawRoundRect(all with { Right = all.Left + Math.Max(size.Y, width * part) }, radius, radius, paint);
        }
    }
}
