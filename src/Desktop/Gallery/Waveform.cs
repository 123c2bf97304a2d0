namespace Twinsight.Desktop;

/// <summary>Shows a sound as a row of bars; those that have been played are more opaque.</summary>
internal sealed class Waveform(Tone tone) : ThemedDrawing
{
    /// <summary>The distance between the middles of two bars.</summary>
    public const float Step = 5;

    private const float Bar = 3;

    private IReadOnlyList<(float Low, float High)> _peaks = [];
    private float _progress;

    /// <summary>The lowest and highest sample for each bar.</summary>
    public IReadOnlyList<(float Low, float High)> Peaks
    {
        get => _peaks;
        set => Set(ref _peaks, value);
    }

    /// <summary>The part that has been played, 0 to 1.</summary>
    public float Progress
    {
        get => _progress;
        set => Set(ref _progress, value);
    }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true };
        float middle = size.Y / 2, loudest = 0.01f;
        foreach (var (low, high) in _peaks) loudest = Math.Max(loudest, Math.Max(high, -low));
        for (int i = 0; i < _peaks.Count; i++)
        {
            // Scale the bars to the loudest sample, so that quiet music is visible too. Silence shows as dots.
            float up = Math.Max(Bar / 2, _peaks[i].High / loudest * middle), down = Math.Max(Bar / 2, -_peaks[i].Low / loudest * middle);
            paint.Color = (i + 0.5f) / _peaks.Count < _progress ? Tones.Of(tone) : Tones.Of(tone).WithAlpha(130);
            canvas.DrawRoundRect(i * Step + (Step - Bar) / 2, middle - up, Bar, up + down, Bar / 2, Bar / 2, paint);
        }
    }
}
