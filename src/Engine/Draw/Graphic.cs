namespace Twinsight.Engine;

/// <summary>The base class of components that draw something in their node's rectangle. A node has at most one.</summary>
public abstract class Graphic : Component
{
    private SKColor _color = SKColors.White, _shade = SKColors.White;
    private Routine? _fade;

    /// <summary>The colour, or the tint of a graphic that has colours of its own.</summary>
    public SKColor Color
    {
        get => _color;
        set => Set(ref _color, value);
    }

    /// <summary>A second colour that is multiplied with <see cref="Color"/>, used by buttons and fades.</summary>
    public SKColor Shade
    {
        get => _shade;
        set => Set(ref _shade, value);
    }

    /// <summary>A number that changes whenever the graphic's look does.</summary>
    internal int Version { get; private set; }

    /// <summary>Whether the graphic receives pointer input and blocks it for everything behind.</summary>
    public bool CatchesInput { get; set; } = true;

    /// <summary>How far the graphic may draw beyond its node's rectangle. It is skipped when this area isn't visible.</summary>
    protected internal virtual float Overhang => float.PositiveInfinity;

    /// <summary>Whether the graphic fills its rectangle without any transparency. Nothing behind an opaque graphic that fills the screen is drawn.</summary>
    protected internal virtual bool IsOpaque => false;

    /// <summary>Draws the graphic. (0, 0) of the canvas is the node's upper left corner and y points down.</summary>
    /// <param name="alpha">The opacity that results from the groups above, 0 to 1.</param>
    protected internal abstract void Draw(SKCanvas canvas, Vector2 size, float alpha);

    /// <summary>Returns the slow part of the next <see cref="Draw"/> at this place, which may run on any thread before it; null when there is none.</summary>
    protected internal virtual Action? Prepare(in SKMatrix place, Vector2 size) => null;

    /// <summary>Whether a point in the node's own coordinates (pivot at (0, 0), y upwards) hits the graphic.</summary>
    public virtual bool Hits(Vector2 point) => Node.Rect.Contains(point);

    /// <summary>Fades the shade to another colour. This stops a fade that is still running.</summary>
    /// <param name="realTime">Whether the fade also runs while the game's time is paused.</param>
    /// <param name="withAlpha">Whether the transparency changes too; false changes only the colour.</param>
    public virtual void FadeTo(SKColor shade, float seconds, bool realTime = true, bool withAlpha = true)
    {
        _fade?.Stop();
        if (!withAlpha) shade = shade.WithAlpha(_shade.Alpha);
        if (seconds <= 0 || !IsActive) Shade = shade;
        else _fade = Run(RunFade(_shade, shade, seconds, realTime));
    }

    /// <summary>Sets a field and requests a new picture if the value changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    /// <summary>Called whenever a value that affects the look has changed.</summary>
    protected virtual void Changed()
    {
        Version++;
        if (Node != null) App.Current.RedrawChanges();
    }

    /// <summary>Returns colour and shade combined, faded by the opacity of the groups above.</summary>
    protected SKColor GetShownColor(float alpha = 1) => Fade(_color.Multiply(_shade), alpha);

    protected static SKColor Fade(SKColor color, float alpha) => color.WithAlpha((byte)(color.Alpha * alpha + 0.5f));

    private IEnumerator<Wait> RunFade(SKColor from, SKColor to, float seconds, bool realTime)
    {
        var clock = App.Current.Clock;
        for (float passed = 0; passed < seconds;)
        {
            yield return Wait.NextFrame;
            passed += realTime ? clock.RealDelta : clock.Delta;
            Shade = from.Mix(to, Math.Min(1, passed / seconds));
        }
    }
}
